import { Component, inject, model } from '@angular/core';
import { LegalNotices } from '@services/shop/legal-notices';
import { TranslatePipe } from '../../pipes/translate.pipe';

/** The box by which a person accepts the privacy notice and the terms. Reading them doesn't tick it. */
@Component({
  selector: 'terms-acceptance',
  imports: [TranslatePipe],
  template: `<div class="check">
    <input type="checkbox" id="acepto" [checked]="accepted()" (change)="accepted.set(box.checked)" #box />
    <p>
      <label for="acepto">{{ 'he-leido-consentido-el' | translate }}</label>&ngsp;<button
        type="button"
        class="link in-text"
        (click)="legal.openPrivacy()"
      >
        <u>{{ 'aviso-de-privacidad' | translate }}</u></button
      >&ngsp;<label for="acepto">{{ 'asi-como-los' | translate }}</label
      >&ngsp;<button type="button" class="link in-text" (click)="legal.openTerms()">
        <u>{{ 'terminos-y-condiciones' | translate }}</u>
      </button>
    </p>
  </div>`,
})
export class TermsAcceptanceComponent {
  readonly accepted = model.required<boolean>();
  protected readonly legal = inject(LegalNotices);
}
