/*
 * Tests the feed with a fake graph server that answers per account, and the conversion of captions
 * to HTML. The requests are told apart by their `fields` parameter, which holds the username, the
 * cursor and the limit.
 */
import { TestBed } from '@angular/core/testing';
import { facadeWith } from '../../testing/facade';
import type { SentRequest } from '../../testing/fake-http';
import { captionMarkup, InstagramProvider, NOT_SET_UP } from './instagram';

const SETTINGS = {
  'instagram-graph-access-token': 'token',
  'instagram-business-id': '17',
  'instagram-graph-hashtags': '#run,#fit',
  'instagram-graph-usernames': 'uno,dos',
};

it('returns posts with a hashtag from all accounts, newest first, and continues from the cursors', async () => {
  const { http } = facadeWith(SETTINGS);
  const post = (day: number, caption?: string) => ({ timestamp: `2026-01-0${day}T00:00:00+0000`, caption });
  // Of these posts, day 3 is dropped because "# run" doesn't contain "#run", and day 4 because it
  // has no caption. "#RUN" matches, since case is ignored.
  const accounts: Record<string, unknown> = {
    uno: { media: { data: [post(1, 'a #RUN'), post(3, '# run'), post(4)], paging: { cursors: { after: 'x9' } } } },
    dos: { media: { data: [post(2, 'b #fit')] } },
  };
  http.on('GET', '/graph/17', ({ parameters }: SentRequest) => ({
    business_discovery: accounts[/username\((\w+)\)/.exec(parameters['fields'])![1]],
  }));
  const instagram = TestBed.inject(InstagramProvider);

  const { posts, older } = await instagram.read();
  expect(posts.map(({ caption }) => caption)).toEqual(['b #fit', 'a #RUN']);
  // Only uno has a cursor, so the second call asks for one account and makes three requests in
  // total.
  expect(older).toEqual([{ username: 'uno', after: 'x9' }]);
  await instagram.read(older);
  const asked = http.requests.map(({ parameters }) => /media.*?\{/.exec(parameters['fields'])![0]);
  expect(asked).toEqual(['media.limit(30){', 'media.limit(30){', 'media.after(x9).limit(30){']);
});

// The settings are checked before a request is built, and the constant itself is thrown, which is
// why `toBe` fits.
it('sends no request when a setting is missing', async () => {
  const { http } = facadeWith({ ...SETTINGS, 'instagram-business-id': '' });
  await expect(TestBed.inject(InstagramProvider).read()).rejects.toBe(NOT_SET_UP);
  expect(http.requests).toEqual([]);
});

// The full stop after an address stays outside the link. An address of more than 25 characters is
// shown as its first 24 and three dots, while `data-link` keeps all of it.
it.each([
  ['Hola <b>\nadiós', 'Hola &lt;b&gt;<br>adiós'],
  ['Ve a www.kz.mx. Ya', 'Ve a <a class="twtr-hyperlink" data-link="http://www.kz.mx">www.kz.mx</a>. Ya'],
  [
    'https://kz.mx/azotea-mid-2026?a=1&b=2\n#kz',
    '<a class="twtr-hyperlink" data-link="https://kz.mx/azotea-mid-2026?a=1&amp;b=2">https://kz.mx/azotea-mid...</a><br>#kz',
  ],
])('converts the caption %j to HTML with links and line breaks', (text, markup) => {
  expect(captionMarkup(text)).toBe(markup);
});
