import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { KeyValueStorage } from '@platform/key-value-storage';
import { ApiResourcesProvider } from '@services/api/resources';
import type { CategoriesAnswer } from '@services/api/records/catalogue';
import type { NewsList } from '@services/api/records/content';
import { ChainProvider } from '@services/shop/chain';
import { Departments } from '@services/shop/departments';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import { type Observable, of, Subject, throwError } from 'rxjs';
import { HomeContent } from './home-content';

const top = (...ids: string[]): CategoriesAnswer => ({
  catalogGroupView: ids.map((uniqueID) => ({ uniqueID, name: `D${uniqueID}`, catalogGroupView: [] })),
});
const failure = throwError(() => ({ status: 500, error: '' }));

interface Answers {
  departments?: Observable<CategoriesAnswer>;
  news?: Observable<NewsList>;
  excluded?: string;
}

function home(answers: Answers = {}) {
  TestBed.configureTestingModule({
    providers: [HomeContent, { provide: ElementRef, useValue: new ElementRef(document.body) }],
  });
  const api = TestBed.inject(ApiResourcesProvider);
  vi.spyOn(api, 'findTopCategories').mockReturnValue(answers.departments ?? of(top('10', '20')));
  vi.spyOn(api, 'getCart').mockReturnValue(failure);
  vi.spyOn(api, 'getBannerData').mockReturnValue(failure);
  vi.spyOn(api, 'getNoticiasData').mockReturnValue(answers.news ?? failure);
  TestBed.inject(GlobalVarsProvider).isConnectNetwork = true;
  vi.spyOn(TestBed.inject(TranslateProvider), 'setting').mockImplementation((key) =>
    key === 'excludes-categoria-id-1' ? (answers.excluded ?? null) : null,
  );
  const alert = vi.spyOn(TestBed.inject(SimpleAlertProvider), 'accept').mockResolvedValue();
  const chain = TestBed.inject(ChainProvider);
  chain.switchTo('1');
  const content = TestBed.inject(HomeContent);
  const shown = () => {
    const section = content.departments();
    return section.state === 'shown' ? section.list.map(({ uniqueID }) => uniqueID) : section.state;
  };
  return { content, chain, alert, shown, storage: TestBed.inject(KeyValueStorage) };
}

it('leaves out the excluded departments, also in the side menu', async () => {
  const { content, shown } = home({ departments: of(top('10', '20', '30')), excluded: '20, 30' });
  await content.load();
  expect(shown()).toEqual(['10', '30']);
  const [menu] = TestBed.inject(Departments).slidesCategories();
  expect(menu.catalogGroupView?.map(({ uniqueID }) => uniqueID)).toEqual(['10', '30']);
});

it('shows the stored departments when the server fails, and an alert when there are none', async () => {
  const { content, alert, shown, storage } = home({ departments: failure, news: of({ data: { noticias: [] } }) });
  await content.load();
  expect([shown(), content.outdated()]).toEqual(['failed', true]);
  expect(alert).toHaveBeenCalledOnce();

  await storage.set('categories-1', top('7'));
  await content.load();
  expect(shown()).toEqual(['7']);
});

it('shows one alert when loading takes too long, and still shows what arrives later', async () => {
  vi.useFakeTimers();
  const late = new Subject<CategoriesAnswer>();
  const { content, alert, shown } = home({ departments: late, news: of({ data: { noticias: [] } }) });
  const loading = content.load();
  await vi.advanceTimersByTimeAsync(30_000);
  await loading;
  expect([shown(), alert.mock.calls.length]).toEqual(['failed', 1]);
  late.next(top('10'));
  expect(shown()).toEqual(['10']);
});

it('shows no alert when nothing could be loaded, because the page says so', async () => {
  const { content, alert } = home({ departments: failure });
  await content.load();
  expect([content.down(), alert.mock.calls.length]).toEqual([true, 0]);
});

it('stores a late response for the chain that it was requested for', async () => {
  const late = new Subject<CategoriesAnswer>();
  const { content, chain, shown, storage } = home({ departments: late });
  const loading = content.load();
  chain.switchTo('715839934');
  late.next(top('10'));
  await loading;
  expect(shown()).toBe('loading');
  expect(await storage.get('categories-1')).toEqual(top('10'));
  expect(await storage.get('categories-715839934')).toBeNull();
});
