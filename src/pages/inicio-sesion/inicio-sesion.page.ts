import { Component, computed, inject } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { KeyValueStorage } from '@platform/key-value-storage';
import { commerceErrors } from '@services/api/errors';
import type { LogonCredentials } from '@services/api/records/person';
import { ApiResourcesProvider } from '@services/api/resources';
import { LocationTrackerProvider } from '@services/engagement/location-tracker';
import { AppConfigProvider } from '@services/foundation/config';
import { AppConstants } from '@services/foundation/constants';
import { PageNames } from '@services/foundation/page-names';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { thisPage } from '@services/foundation/this-page';
import { Toasts } from '@services/foundation/toasts';
import { TranslateProvider } from '@services/foundation/translate';
import { ValidationProvider } from '@services/foundation/validation';
import { HelperProvider } from '@services/shop/helper';
import { Servers } from '@services/shop/servers';
import { SignInProvider } from '@services/shop/sign-in';
import { FormFieldComponent } from '@ui-kit/components/form-field/form-field.component';
import { PasswordEyeComponent } from '@ui-kit/components/password-eye/password-eye.component';
import { EnterLeadsOnDirective } from '@ui-kit/directives/enter-leads-on.directive';
import { TrimValueDirective } from '@ui-kit/directives/trim-value.directive';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { LogInEvents } from '../tabs-inicio-registro/log-in-events';
import { Attempts } from './attempts';

const REFUSALS: number[] = [AppConstants.HTTP_BAD_REQUEST, AppConstants.HTTP_UNAUTHORIZED];

/** The log-in by e-mail and password. */
@Component({
  selector: 'page-inicio-sesion',
  imports: [
    EnterLeadsOnDirective,
    FormFieldComponent,
    PasswordEyeComponent,
    ReactiveFormsModule,
    TranslatePipe,
    TrimValueDirective,
  ],
  templateUrl: './inicio-sesion.page.html',
})
export class InicioSesionPage {
  private readonly api = inject(ApiResourcesProvider);
  private readonly events = inject(LogInEvents);
  private readonly helper = inject(HelperProvider);
  private readonly location = inject(LocationTrackerProvider);
  private readonly page = thisPage();
  private readonly secureStorage = inject(SecureStorageProvider);
  private readonly servers = inject(Servers);
  private readonly signIn = inject(SignInProvider);
  private readonly storage = inject(KeyValueStorage);
  private readonly toasts = inject(Toasts);
  private readonly translate = inject(TranslateProvider);
  private readonly mainChain = inject(AppConfigProvider).env.ecommerce.storeIdQuenforta;
  private readonly attempts = new Attempts();

  protected readonly form = new FormGroup({
    username: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, inject(ValidationProvider).validEmail],
    }),
    'current-password': new FormControl('', { nonNullable: true, validators: [Validators.required] }),
    recordar: new FormControl(false, { nonNullable: true }),
  });
  protected readonly canRemember = computed(
    () => this.translate.isActive('activo-recordar-usuario') && this.secureStorage.secureStorageSuccess,
  );

  protected crearCuenta(): void {
    this.events.openPage(PageNames.UsuarioRegistroPage);
  }
  protected olvideContrasena(): void {
    this.events.openPage(PageNames.RecuperarContrasenaPage);
  }

  protected async submitIniciarSesion(): Promise<void> {
    if (this.form.invalid) return;
    const { username: logonId, 'current-password': logonPassword, recordar: remember } = this.form.getRawValue();
    const credentials = { logonId, logonPassword };
    const person = await this.servers.ask(
      () => this.signIn.begin(this.api.login(credentials, this.mainChain), { credentials, remember }),
      undefined,
      (failure) => this.explain(failure, credentials),
    );
    if (!person) return;
    void this.storage.set('recordarUsuario', remember);
    void this.location.updateTracking();
    await this.page.close();
  }

  /** Only what the server itself refuses counts as a wrong password. */
  private explain(failure: unknown, credentials: LogonCredentials): void {
    const refused = REFUSALS.includes((failure as { status?: number }).status ?? 0);
    const [refusal] = refused ? commerceErrors(failure) : [];
    const text = this.helper.getErrorMsg(failure, 'message');
    const say = (message: string) => this.toasts.show(message, AppConstants.TOAST_DURATION_LOGIN);

    if (refusal?.errorKey === '_ERR_PASSWORD_EXPIRED') {
      return this.events.openPage(PageNames.ConfirmarNuevaContrasenaPage, { usuarioInicioSesion: credentials });
    }
    if (!refusal) return say(text);
    if (text === this.translate.instant('mensaje-usuario-bloqueado')) {
      return say(this.translate.instant('mensaje-usuario-bloqueado-esp'));
    }
    if (text.includes('You have to wait')) return say(this.translate.instant('mensaje-espera-login'));
    const left = this.attempts.failed(credentials.logonId);
    say(
      left === null
        ? this.translate.instant('mensaje-error-login')
        : `${this.translate.instant('mensaje-error-login-reiterado')}${left}.`,
    );
  }
}
