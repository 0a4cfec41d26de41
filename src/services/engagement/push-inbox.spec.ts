/*
 * Tests how the inbox loads, stores, sorts and deletes push messages and when it shows the badge.
 * Each test gets a fresh inbox whose HTTP client is replaced by a fake. Only the first test goes
 * through the fake server. The others add messages directly and read them back through the inbox
 * or its storage.
 */
import { TestBed } from '@angular/core/testing';
import { KeyValueStorage } from '@platform/key-value-storage';
import { NativeHttp } from '@platform/native-http';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { firstValueFrom, lastValueFrom } from 'rxjs';
import { failure, FakeHttp, type SentRequest } from '../../testing/fake-http';
import { type InboxNotification, PushNotificationsProvider } from './push-inbox';

describe('the inbox of push messages', () => {
  const FIRST_LAUNCH = 1_700_000_000;
  let http: FakeHttp;
  let inbox: PushNotificationsProvider;
  let storage: KeyValueStorage;

  beforeEach(() => {
    http = new FakeHttp();
    TestBed.configureTestingModule({ providers: [{ provide: NativeHttp, useValue: http }] });
    // `FIRST_LAUNCH` is in Unix seconds like `send_after`, but Date takes milliseconds.
    TestBed.inject(GlobalVarsProvider).firstLaunch = new Date(FIRST_LAUNCH * 1000);
    inbox = TestBed.inject(PushNotificationsProvider);
    storage = TestBed.inject(KeyValueStorage);
  });

  // By default a message passes the device filter: it is for everyone and was sent one second
  // after the first launch.
  const sent = (id: string, more: Partial<InboxNotification> = {}): InboxNotification => ({
    id,
    included_segments: ['All'],
    send_after: FIRST_LAUNCH + 1,
    ...more,
  });
  const badge = () => firstValueFrom(inbox.hasShowBadgeNotification());

  it('loads all pages, and returns the messages for this device since the first launch', async () => {
    // The keys are offsets, not page numbers. Three messages at 0 lead to offset 3, two more lead
    // to 5, and the missing entry there ends the loading.
    const pages: Record<string, InboxNotification[]> = {
      0: [
        sent('everyone'),
        sent('before', { send_after: FIRST_LAUNCH }),
        sent('testers', { included_segments: ['all_tester'] }),
      ],
      3: [
        sent('mine', { included_segments: [], include_player_ids: ['other', 'me'] }),
        sent('not mine', { included_segments: undefined, include_player_ids: ['other'] }),
      ],
    };
    http.on('GET', '/notifications', ({ parameters }: SentRequest) => ({ notifications: pages[parameters['offset']] }));
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    let found: string[] | undefined;
    inbox.getNotificationsByPlayerId('me').subscribe((list) => (found = list.map(({ id }) => id)));
    // The responses for offsets 3 and 5 are each followed by a pause of 1000 ms, so the list
    // arrives at 2000 ms and not before.
    await vi.advanceTimersByTimeAsync(1999);
    expect(found).toBeUndefined();
    await vi.advanceTimersByTimeAsync(1);
    expect(found).toEqual(['everyone', 'mine']);
    expect(http.requests.map(({ parameters }) => parameters['offset'])).toEqual(['0', '3', '5']);
    expect(http.requests[0].headers).toEqual({});

    // A failed page completes the stream without a value, so the default is returned.
    http.on('GET', '/notifications', failure(500));
    expect(await lastValueFrom(inbox.getNotificationsByPlayerId('me'), { defaultValue: 'nothing' })).toBe('nothing');
  });

  it('stores each message once, even if it is added twice at the same time', async () => {
    // Both calls start before either has stored anything. Unless changes are queued, both could
    // read an empty list and the later write would lose a message.
    await Promise.all([inbox.addNotifications([sent('a')]), inbox.addNotifications([sent('b'), sent('a')])]);
    const stored = await storage.get<InboxNotification[]>('all-notifications');
    expect(stored!.map(({ id }) => id)).toEqual(['a', 'b']);

    await storage.set('notifications-delete', ['a']);
    expect(await firstValueFrom(inbox.removeNotificationsDeleted(stored!))).toEqual([sent('b')]);
  });

  it('lists messages without a date first, then the newest, and no deleted ones', async () => {
    // An undefined `send_after` replaces the default date, because the spread copies it too.
    const at = (id: string, send_after?: number) => sent(id, { send_after });
    await inbox.addNotifications([at('old', 1), at('live'), at('gone', 5), at('new', 3), at('live 2'), at('gone too')]);
    await Promise.all([['gone'], ['gone too', 'gone']].map((ids) => inbox.setNotificationsDeleted(ids)));
    // A deleted message that arrives again stays hidden, because its id is kept in a separate
    // list.
    await inbox.addNotifications([at('gone', 5)]);
    expect((await inbox.list()).map(({ id }) => id)).toEqual(['live', 'live 2', 'new', 'old']);
    expect(await inbox.opened()).toEqual(['gone', 'gone too']);
    // The push service knows when they were sent.
    await inbox.addNotifications([at('live', 2), at('live 2', 4)]);
    expect((await inbox.list()).map(({ id }) => id)).toEqual(['live 2', 'new', 'live', 'old']);
  });

  it('shows the badge while there are unread messages', async () => {
    await inbox.addNotifications([]);
    expect(await badge()).toBe(false);
    await inbox.addNotifications([sent('a'), sent('b')]);
    expect(await badge()).toBe(true);
    // The badge compares the number of read ids with the number of messages, so reading "a" twice
    // must count once.
    await Promise.all(['a', 'b', 'a'].map((id) => inbox.setNotificationOpened(id)));
    expect(await badge()).toBe(false);
    await inbox.addNotifications([sent('c')]);
    expect(await badge()).toBe(true);
  });
});
