import { Component, inject, input } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import type { LogonCredentials } from '@services/api/records/person';
import { ApiResourcesProvider } from '@services/api/resources';
import { LocationTrackerProvider } from '@services/engagement/location-tracker';
import { mainChain } from '@services/foundation/chains';
import { thisPage } from '@services/foundation/this-page';
import { ValidationProvider } from '@services/foundation/validation';
import { Failures } from '@services/shop/failures';
import { NewCredentials } from '@services/shop/new-credentials';
import { Servers } from '@services/shop/servers';
import { SignInProvider } from '@services/shop/sign-in';
import { FormFieldComponent } from '@ui-kit/components/form-field/form-field.component';
import { NewPasswordComponent } from '@ui-kit/components/new-password/new-password.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { PasswordEyeComponent } from '@ui-kit/components/password-eye/password-eye.component';
import { EnterLeadsOnDirective } from '@ui-kit/directives/enter-leads-on.directive';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { of } from 'rxjs';

export interface ConfirmarNuevaContrasenaNavParams {
  /** The credentials of the log-in that failed because the password has expired. */
  usuarioInicioSesion: LogonCredentials;
  /** Whether the customer asked there to be kept signed in. */
  remember: boolean;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    ConfirmarNuevaContrasenaPage: ConfirmarNuevaContrasenaNavParams;
  }
}

/** Lets a customer whose password has expired choose a new one, and signs them in with it. */
@Component({
  selector: 'page-confirmar-nueva-contrasena',
  imports: [
    EnterLeadsOnDirective,
    FormFieldComponent,
    IonContent,
    NewPasswordComponent,
    PageHeaderComponent,
    PasswordEyeComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  providers: [NewCredentials],
  templateUrl: './confirmar-nueva-contrasena.page.html',
})
export class ConfirmarNuevaContrasenaPage {
  readonly params = input.required<ConfirmarNuevaContrasenaNavParams>();

  private readonly api = inject(ApiResourcesProvider);
  private readonly failures = inject(Failures);
  private readonly location = inject(LocationTrackerProvider);
  private readonly newCredentials = inject(NewCredentials);
  private readonly page = thisPage();
  private readonly rules = inject(ValidationProvider);
  private readonly servers = inject(Servers);
  private readonly signIn = inject(SignInProvider);

  protected readonly form = new FormGroup(
    {
      logonPassword: new FormControl('', { nonNullable: true, validators: Validators.required }),
      logonPasswordNew: new FormControl('', { nonNullable: true, validators: this.rules.newPassword }),
      logonPasswordVerify: new FormControl('', { nonNullable: true }),
    },
    this.rules.matchingPasswords('logonPasswordNew', 'logonPasswordVerify'),
  );

  protected async cambiarContrasenaSubmit(): Promise<void> {
    if (this.form.invalid) return;
    const { remember, usuarioInicioSesion } = this.params();
    const { logonId } = usuarioInicioSesion;
    const passwords = this.form.getRawValue();
    const credentials = { logonId, logonPassword: passwords.logonPasswordNew };
    const person = await this.servers.ask(
      async () => {
        const change = this.api.login({ logonId, ...passwords }, mainChain.storeId);
        const identity = await this.newCredentials.set(change, credentials);
        const person = await this.signIn.begin(of(identity), { credentials, remember });
        await this.signIn.renewPassword(credentials.logonPassword);
        return person;
      },
      { explain: (failure) => this.failures.alertUnexpected(failure) },
    );
    if (!person) return;
    void this.location.updateTracking();
    await this.page.close();
  }
}
