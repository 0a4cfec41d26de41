import { favouriteNews } from '../data/favourites.ts';

/** What the web services store about each user. */
export class WebUsers {
  private readonly credentials = new Map<string, string>();
  private readonly photos = new Map<string, string>();
  /** The key is "<user> <kind>", with the kind "producto" or "noticia". */
  private readonly favourites = new Map<string, { item_id: number | string; store_id?: string }[]>();

  register(userId: string, { credential, photo }: { credential?: string; photo?: string }): void {
    if (credential) this.credentials.set(userId, credential);
    if (photo) this.photos.set(userId, photo);
  }

  photo = (userId: string): string | undefined => this.photos.get(userId);

  /**
   * Whether the credential in the header belongs to the user. A user without one gets the first that is sent, unless it
   * belongs to another user.
   */
  owns(userId: string, authorization = ''): boolean {
    const [, credential] = /^Basic (.+)$/.exec(authorization) ?? [];
    if (!credential) return false;
    const taken = [...this.credentials.values()].includes(credential);
    if (!taken && !this.credentials.has(userId)) this.credentials.set(userId, credential);
    return this.credentials.get(userId) === credential;
  }

  favouritesOf(userId: string, kind: string) {
    const key = `${userId} ${kind}`;
    const sample = kind === 'noticia' ? (favouriteNews[userId] ?? []) : [];
    if (!this.favourites.has(key))
      this.favourites.set(
        key,
        sample.map((item_id) => ({ item_id })),
      );
    return this.favourites.get(key)!;
  }
}
