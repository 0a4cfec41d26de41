/*
 * Checks the rules by the classes they leave on a paragraph. It starts with `no-display` and
 * `tada-effect`, so a test can tell a class that was removed from one that was never touched. The
 * host's signals feed the directive, whose effect has run once the fixture is stable.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import { HideHtmlDirective, type HideOptions } from './hide-html.directive';

@Component({
  imports: [HideHtmlDirective],
  template: `<p class="no-display tada-effect" hide-html [item]="item()" [options]="options()"></p>`,
})
class Host {
  item = signal<unknown>(null);
  options = signal<HideOptions>({ case: '' });
}

async function classesFor(options: HideOptions, item: unknown): Promise<string> {
  const fixture = TestBed.createComponent(Host);
  fixture.componentInstance.options.set(options);
  fixture.componentInstance.item.set(item);
  await fixture.whenStable();
  return fixture.nativeElement.querySelector('p').className;
}

const line = { orderItemInventoryStatus: 'Available', catalogEntryView: {} };
// The last column says whether the paragraph is shown. A coupon for the whole order stays hidden
// because its rule leaves the starting class in place.
it.each<[HideOptions['case'], unknown, boolean]>([
  ['hide-coupon', { displayLevel: 'OrderItem' }, true],
  ['hide-coupon', { displayLevel: 'Order' }, false],
  ['hide-disponibilidad', line, true],
  ['hide-disponibilidad', { ...line, catalogEntryView: undefined }, false],
  ['hide-precio-disponible', [{ value: '10' }, { value: '8' }], true],
  ['hide-precio-disponible', [{ value: '10' }, { value: '' }], false],
  ['hide-precio-disponible', undefined, false],
  ['hide-kzvale', null, false],
])('%s of %j is shown: %s', async (rule, item, shown) => {
  expect((await classesFor({ case: rule }, item)).includes('no-display')).toBe(!shown);
});

it('shows a badge with a count only', async () => {
  // The badge rule never touches `no-display`, so that class stays in both cases. The text '0'
  // counts as zero: it adds `no-opacity` and takes the movement away.
  expect(await classesFor({ case: 'hide-badge-count' }, '0')).toBe('no-display no-opacity');
  expect(await classesFor({ case: 'hide-badge-count' }, 3)).toBe('no-display tada-effect');
});

it('follows a switch that belongs to the version', async () => {
  const globalVars = TestBed.inject(GlobalVarsProvider);
  const fixture = TestBed.createComponent(Host);
  fixture.componentInstance.options.set({ case: 'hide-kzvale' });
  await fixture.whenStable();
  const { classList } = fixture.nativeElement.querySelector('p') as HTMLElement;
  expect(classList).toContain('no-display');
  vi.spyOn(TestBed.inject(TranslateProvider), 'instant').mockImplementation((key) =>
    key === 'activo-kzvale-4.2.0' ? '1' : key,
  );
  // Replacing `instant` alone doesn't run the effect again. The new version does, and the key
  // ending in 4.2.0 then answers '1'.
  globalVars.versionApp = '4.2.0';
  await fixture.whenStable();
  expect(classList).not.toContain('no-display');
});
