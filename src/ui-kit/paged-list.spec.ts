import { TestBed } from '@angular/core/testing';
import { of, Subject, throwError } from 'rxjs';
import { type ListPage, PagedList } from './paged-list';

const page = (...items: string[]): ListPage<string> => ({ items, last: !items.length });
const listOf = (load: ConstructorParameters<typeof PagedList<string>>[0]) =>
  TestBed.runInInjectionContext(() => new PagedList(load));

it('has all its rows after a page that failed was asked for again', async () => {
  let broken = true;
  const asked: number[] = [];
  const list = listOf((number) => {
    asked.push(number);
    if (number === 2 && broken) return throwError(() => 'down');
    return of([page('a', 'b'), page('c', 'd'), page()][number - 1]);
  });
  await list.restart();
  await list.next();
  expect([list.state(), list.items()]).toEqual(['failed', ['a', 'b']]);
  broken = false;
  for (const _ of [1, 2, 3]) await list.next();
  expect([list.state(), list.items(), asked]).toEqual(['end', ['a', 'b', 'c', 'd'], [1, 2, 2, 3]]);
});

it('drops what an earlier start has asked for', async () => {
  const answers = [new Subject<ListPage<string>>(), new Subject<ListPage<string>>()];
  let start = 0;
  const list = listOf(() => answers[start++]);
  void list.restart();
  void list.restart();
  answers[1].next(page('new'));
  answers[0].next(page('old'));
  expect(list.items()).toEqual(['new']);
});

it('takes a fresh answer in the place of the kept one, also below later pages', async () => {
  const first = new Subject<ListPage<string>>();
  const list = listOf((number) => (number === 1 ? first : of(page('c'))));
  void list.restart();
  first.next(page('a'));
  await list.next();
  first.next(page('A'));
  first.error('down');
  expect([list.state(), list.items()]).toEqual(['more', ['A', 'c']]);
});
