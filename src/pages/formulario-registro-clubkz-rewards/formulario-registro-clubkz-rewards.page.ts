import { Component, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TapticEngineProvider } from '@services/foundation/haptics';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { thisPage } from '@services/foundation/this-page';
import { Servers } from '@services/shop/servers';
import { tooLong, wrongPhone, wrongZipCode } from '@ui-kit/components/address-fields/reasons';
import { FormFieldComponent } from '@ui-kit/components/form-field/form-field.component';
import { NewPasswordComponent } from '@ui-kit/components/new-password/new-password.component';
import { PickComponent } from '@ui-kit/components/pick/pick.component';
import { TermsAcceptanceComponent } from '@ui-kit/components/terms-acceptance/terms-acceptance.component';
import { PhoneNumberDirective } from '@ui-kit/directives/phone-number.directive';
import { TrimValueDirective } from '@ui-kit/directives/trim-value.directive';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { firstValueFrom } from 'rxjs';
import { latestBirthday, registrationForm } from './registration-form';

export interface ClubRegistrationResult {
  /** Set when the user has joined the club. */
  from: 'registroClubkzRewards';
}

declare module '@services/foundation/navigation' {
  interface PageAnswers {
    FormularioRegistroClubkzRewardsPage: ClubRegistrationResult;
  }
}

/** The form to join the club. The next page confirms the phone number with a code. */
@Component({
  selector: 'page-formulario-registro-clubkz-rewards',
  imports: [
    IonContent,
    FormFieldComponent,
    NewPasswordComponent,
    PhoneNumberDirective,
    PickComponent,
    ReactiveFormsModule,
    TermsAcceptanceComponent,
    TranslatePipe,
    TrimValueDirective,
  ],
  templateUrl: './formulario-registro-clubkz-rewards.page.html',
  styles: `
    .next-step .answers {
      margin-top: 0;
    }
    /* the header of a form that has a logo in place of a title bar */
    .hello {
      padding-top: calc(var(--safe-top) + var(--s3));
    }
    .hello img {
      height: 26px;
    }
  `,
})
export class FormularioRegistroClubkzRewardsPage {
  private readonly api = inject(ApiResourcesProvider);
  private readonly page = thisPage();
  private readonly servers = inject(Servers);
  private readonly stack = inject(PageStack);

  protected readonly haptics = inject(TapticEngineProvider);
  protected readonly form = registrationForm(inject(GlobalVarsProvider).person ?? {});
  protected readonly maxDate = latestBirthday();
  protected readonly tooLong = tooLong;
  protected readonly wrongPhone = wrongPhone;
  protected readonly wrongZipCode = wrongZipCode;
  private sending?: Promise<void>;

  constructor() {
    inject(NavigationProvider).prepare('PageModalOneTimePasswordPage');
  }

  /** Enter only closes the keyboard: the form is long, and its button sends a message. */
  protected leave(field: EventTarget | null): void {
    if (field instanceof HTMLInputElement) field.blur();
  }

  protected onClickCancelar(): Promise<void> {
    return this.page.close();
  }

  /** Until the next page is open, another tap sends no second code. */
  protected onClickRegistrame(): Promise<void> {
    return (this.sending ??= this.sendCode().finally(() => (this.sending = undefined)));
  }
  private async sendCode(): Promise<void> {
    if (this.form.invalid) return;
    const { terms: _, ...person } = this.form.getRawValue();
    const sent = await this.servers.ask(async () => {
      await firstValueFrom(this.api.sendOTPClubkzRewards(person.phone1));
      return true;
    });
    if (!sent) return;
    await this.stack.push('PageModalOneTimePasswordPage', { tipoAccion: 'registroClubkzRewards', person });
  }
}
