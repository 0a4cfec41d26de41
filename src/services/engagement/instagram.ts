import { inject, Injectable } from '@angular/core';
import { ApiCommerceProvider } from '@services/api/commerce';
import { TranslateProvider } from '@services/foundation/translate';
import { firstValueFrom } from 'rxjs';
import { settings } from '../../settings';

export interface InstagramPost {
  timestamp: string;
  like_count?: number;
  media_url: string;
  media_type: 'IMAGE' | 'CAROUSEL_ALBUM' | 'VIDEO' | (string & {});
  /** HTML made from the plain text, with links and line breaks. Everything else is escaped. */
  caption: string;
  username: string;
  profile_picture_url?: string;
}

interface Account {
  profile_picture_url?: string;
  media?: {
    data: (Omit<InstagramPost, 'caption'> & { caption?: string })[];
    paging?: { cursors?: { after?: string } };
  };
}

/** Marks the position in an account where its older posts start. */
export interface InstagramCursor {
  username: string;
  after: string;
}

export interface InstagramFeed {
  /** Newest first. */
  posts: InstagramPost[];
  /** One cursor for each account that has older posts. */
  older: InstagramCursor[];
}

/** The error when a setting for the feed is missing in the dictionary. */
export const NOT_SET_UP = 'Error en access token, business id instagram, hashtags, usernames';

const POSTS = 30;
const fieldsOf = (username: string, after?: string) =>
  `business_discovery.username(${username}){biography,profile_picture_url,name,media` +
  `${after ? `.after(${after})` : ''}.limit(${POSTS})` +
  '{timestamp,like_count,comments_count,media_url,media_type,caption,owner,username}}';

/** Loads the Instagram posts that contain one of the hashtags in the dictionary. */
@Injectable({ providedIn: 'root' })
export class InstagramProvider {
  private readonly commerce = inject(ApiCommerceProvider);
  private readonly translate = inject(TranslateProvider);

  /** Returns the latest posts of all accounts or, with `cursors`, older ones. Fails if one account can't be loaded. */
  async read(cursors?: InstagramCursor[]): Promise<InstagramFeed> {
    const token = this.translate.setting('instagram-graph-access-token');
    const business = this.translate.setting('instagram-business-id');
    const [hashtags, usernames] = ['hashtags', 'usernames'].map((key) => this.translate.list(`instagram-graph-${key}`));
    if (!token || !business || !hashtags.length || !usernames.length) {
      throw NOT_SET_UP;
    }

    const asked = cursors ?? usernames.map((username) => ({ username, after: '' }));
    const accounts = await Promise.all(
      asked.map(async ({ username, after }) => {
        const url = `${settings.hosts.socialGraph}/${encodeURIComponent(business)}`;
        const parameters = { fields: fieldsOf(username, after), access_token: token };
        const answer = await firstValueFrom(
          this.commerce._get<{ business_discovery?: Account }>({ url, useBase: false }, { parameters }),
        );
        return { username, ...answer?.business_discovery };
      }),
    );

    const wanted = hashtags.map((hashtag) => hashtag.toLowerCase());
    const posts = accounts.flatMap(({ media, profile_picture_url }) =>
      (media?.data ?? [])
        .filter(({ caption = '' }) => wanted.some((hashtag) => caption.toLowerCase().includes(hashtag)))
        .map((post) => ({ ...post, profile_picture_url, caption: captionMarkup(post.caption!) })),
    );
    const timeOf = ({ timestamp }: InstagramPost) => new Date(timestamp).getTime();
    return {
      posts: posts.sort((one, other) => timeOf(other) - timeOf(one)),
      older: accounts.flatMap(({ username, media }) => {
        const after = media?.paging?.cursors?.after;
        return after ? { username, after } : [];
      }),
    };
  }
}

const ADDRESS = /\b(?:https?:\/\/|www\.)[^\s"']+/g;
const MAX_LINK_TEXT = 25;

/** Converts a caption to HTML, with links for web addresses and `<br>` for line breaks. */
export function captionMarkup(text: string): string {
  const escaped = (plain: string) => {
    const element = document.createElement('i');
    element.textContent = plain;
    return element.innerHTML.replace(/"/g, '&quot;').replace(/\r?\n|↵/g, '<br>');
  };
  let markup = '';
  let rest = 0;
  for (const { 0: found, index } of text.matchAll(ADDRESS)) {
    const address = found.replace(/[!?,.)]+$/, '');
    const target = address.startsWith('www.') ? `http://${address}` : address;
    const shown = address.length > MAX_LINK_TEXT ? `${address.slice(0, MAX_LINK_TEXT - 1)}...` : address;
    markup += `${escaped(text.slice(rest, index))}<a class="twtr-hyperlink" data-link="${escaped(target)}">${escaped(shown)}</a>`;
    rest = index + address.length;
  }
  return markup + escaped(text.slice(rest));
}
