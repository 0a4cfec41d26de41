import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LegalNotices } from '@services/shop/legal-notices';
import { TermsAcceptanceComponent } from './terms-acceptance.component';

@Component({
  imports: [TermsAcceptanceComponent],
  template: `<terms-acceptance [(accepted)]="below" /><terms-acceptance [(accepted)]="above" />`,
})
class TwoPages {
  readonly below = signal(false);
  readonly above = signal(false);
}

it('a tap on the text ticks the box on the same page only, and opening the notice ticks none', async () => {
  const openPrivacy = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: LegalNotices, useValue: { openPrivacy } }] });
  const fixture = TestBed.createComponent(TwoPages);
  // A checkbox fires its change event only when it is in the document
  document.body.replaceChildren(fixture.nativeElement);
  await fixture.whenStable();
  const { below, above } = fixture.componentInstance;
  const second = (fixture.nativeElement as HTMLElement).querySelectorAll('terms-acceptance')[1];
  second.querySelector('button')!.click();
  expect(openPrivacy).toHaveBeenCalled();
  expect(above()).toBe(false);
  second.querySelector('span')!.click();
  expect([below(), above()]).toEqual([false, true]);
});
