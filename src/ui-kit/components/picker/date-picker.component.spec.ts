/*
 * Drives the date picker through its wheels' change events and checks the date that its accept
 * button passes to dismiss. The choices build on each other, so their order matters.
 */
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@services/foundation/overlays';
import { DatePickerComponent } from './date-picker.component';

it('offers only days that exist and are allowed, and returns the date in view', async () => {
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  const dismiss = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: ModalController, useValue: { dismiss } }] });
  const fixture = TestBed.createComponent(DatePickerComponent);
  const options = { title: '', accept: '', cancel: '', date: '2003-01-31', latest: '2006-05-17', years: 4 };
  fixture.componentRef.setInput('options', options);
  const element = fixture.nativeElement as HTMLElement;
  const choose = async (label: string, value: string) => {
    const wheel = element.querySelector(`[aria-label=${label}]`)!;
    wheel.dispatchEvent(new CustomEvent('ionChange', { detail: { value } }));
    await fixture.whenStable();
    // The first button is the one that accepts.
    element.querySelector('button')!.click();
    return dismiss.mock.lastCall;
  };
  await fixture.whenStable();
  // The 31st of the starting date is cut to 28 here, but stays remembered: it gives 29 in the leap
  // year 2004 and 31 again in December.
  expect(await choose('Mes', '02')).toEqual(['2003-02-28']);
  expect(await choose('Año', '2004')).toEqual(['2004-02-29']);
  expect(await choose('Mes', '12')).toEqual(['2004-12-31']);
  // The latest date cuts December to May, and day 31 to 17.
  expect(await choose('Año', '2006')).toEqual(['2006-05-17']);
  expect(element.querySelectorAll('[aria-label=Mes] > *')).toHaveLength(5);
});
