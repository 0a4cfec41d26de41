/*
 * Runs `PagedList` against page sources made by hand, and checks the rows, the state and the page
 * numbers it asked for. Sources that answer at once cover retries; subjects let a test choose
 * when, and in which order, responses arrive.
 */
import { TestBed } from '@angular/core/testing';
import { of, Subject, throwError } from 'rxjs';
import { type ListPage, PagedList } from './paged-list';

const page = (...items: string[]): ListPage<string> => ({ items, last: !items.length });
/**
 * The constructor injects `DestroyRef`, which works only inside an injection context.
 */
const listOf = (load: ConstructorParameters<typeof PagedList<string>>[0]) =>
  TestBed.runInInjectionContext(() => new PagedList(load));

it('has all rows after a failed page was loaded again', async () => {
  let broken = true;
  const requested: number[] = [];
  const list = listOf((number) => {
    requested.push(number);
    if (number === 2 && broken) return throwError(() => 'down');
    return of([page('a', 'b'), page('c', 'd'), page()][number - 1]);
  });
  await list.restart();
  await list.next();
  expect([list.state(), list.items()]).toEqual(['failed', ['a', 'b']]);
  broken = false;
  // The first call repeats page 2, the second gets the empty page 3 and ends the list, and the
  // third requests nothing.
  for (const _ of [1, 2, 3]) await list.next();
  expect([list.state(), list.items(), requested]).toEqual(['end', ['a', 'b', 'c', 'd'], [1, 2, 2, 3]]);
});

it('loads the first page again after a failed refresh', async () => {
  const answers = [of(page('a')), of(page('b')), throwError(() => 'down'), of(page('A'))];
  const requested: number[] = [];
  const list = listOf((number) => (requested.push(number), answers.shift()!));
  await list.restart();
  await list.next();
  await list.restart({ keep: true });
  expect([list.state(), list.items()]).toEqual(['failed', ['a', 'b']]);
  // Retries page 1, the latest request, although two pages are still held. Its answer replaces
  // both of them.
  await list.next();
  expect([list.state(), list.items(), requested]).toEqual(['more', ['A'], [1, 2, 1, 1]]);
});

it('ignores the response to a request from before the restart', async () => {
  const responses = [new Subject<ListPage<string>>(), new Subject<ListPage<string>>()];
  let start = 0;
  const list = listOf(() => responses[start++]);
  void list.restart();
  void list.restart();
  responses[1].next(page('new'));
  responses[0].next(page('old'));
  expect(list.items()).toEqual(['new']);
});

it('replaces cached rows with fresh ones, even when later pages have loaded', async () => {
  const first = new Subject<ListPage<string>>();
  const list = listOf((number) => (number === 1 ? first : of(page('c'))));
  void list.restart();
  first.next(page('a'));
  await list.next();
  // Page 1 is still subscribed, so its second answer replaces only its own rows. The error after
  // it leaves the state alone.
  first.next(page('A'));
  first.error('down');
  expect([list.state(), list.items()]).toEqual(['more', ['A', 'c']]);
});
