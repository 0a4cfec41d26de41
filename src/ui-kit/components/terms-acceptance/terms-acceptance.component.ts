import { Component, inject, model } from '@angular/core';
import { LegalNotices } from '@services/shop/legal-notices';
import { TranslatePipe } from '../../pipes/translate.pipe';

/** The checkbox to accept the privacy notice and the terms. Opening them doesn't tick it. */
@Component({
  selector: 'terms-acceptance',
  imports: [TranslatePipe],
  template: `<label class="check">
    <input type="checkbox" [checked]="accepted()" (change)="accepted.set(box.checked)" #box />
    <span>
      {{ 'he-leido-consentido-el' | translate }}
      <button type="button" class="link in-text" (click)="legal.openPrivacy()">
        <u>{{ 'aviso-de-privacidad' | translate }}</u>
      </button>
      {{ 'asi-como-los' | translate }}
      <button type="button" class="link in-text" (click)="legal.openTerms()">
        <u>{{ 'terminos-y-condiciones' | translate }}</u>
      </button>
    </span>
  </label>`,
})
export class TermsAcceptanceComponent {
  readonly accepted = model.required<boolean>();
  protected readonly legal = inject(LegalNotices);
}
