import { Component, computed, inject, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { Device } from '@platform/device';
import { commerceErrors, isRefusal } from '@services/api/errors';
import type { LogonCredentials } from '@services/api/records/person';
import { ApiResourcesProvider } from '@services/api/resources';
import { LocationTrackerProvider } from '@services/engagement/location-tracker';
import { mainChain } from '@services/foundation/chains';
import { BiometricAccess } from '@services/foundation/biometric-access';
import { AppConstants, FeatureFlags } from '@services/foundation/constants';
import { NavigationProvider } from '@services/foundation/navigation';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { thisPage } from '@services/foundation/this-page';
import { Toasts } from '@services/foundation/toasts';
import { TranslateProvider } from '@services/foundation/translate';
import { ValidationProvider } from '@services/foundation/validation';
import { Failures } from '@services/shop/failures';
import { Servers } from '@services/shop/servers';
import { SignInProvider } from '@services/shop/sign-in';
import { FormFieldComponent } from '@ui-kit/components/form-field/form-field.component';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import type { IconName } from '@ui-kit/components/icon/icons';
import { PasswordEyeComponent } from '@ui-kit/components/password-eye/password-eye.component';
import { EnterLeadsOnDirective } from '@ui-kit/directives/enter-leads-on.directive';
import { TrimValueDirective } from '@ui-kit/directives/trim-value.directive';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { take } from 'rxjs';
import { LogInEvents } from '../tabs-inicio-registro/log-in-events';
import { Attempts } from './attempts';

/** Android and iOS have different names for signing in with fingerprint or face. */
const QUICK_TEXTS: Record<string, string> = {
  'android-Face': 'reconocimiento-facial',
  'android-Touch': 'tu-huella-digital',
  'ios-Face': 'face-id',
  'ios-Touch': 'touch-id',
};

/** Signs the user in with e-mail and password, or with fingerprint or face. */
@Component({
  selector: 'page-inicio-sesion',
  imports: [
    EnterLeadsOnDirective,
    FormFieldComponent,
    IconComponent,
    PasswordEyeComponent,
    ReactiveFormsModule,
    TranslatePipe,
    TrimValueDirective,
  ],
  templateUrl: './inicio-sesion.page.html',
  styles: `
    .ends {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      gap: 0 var(--s3);
      margin: calc(-1 * var(--s2)) 0;
      font-size: var(--text-s);
      font-weight: var(--bold);
    }
    .quick {
      display: grid;
      justify-items: center;
      gap: var(--s2);
      padding: var(--s2) 0;
      font-size: var(--text-s);
      font-weight: var(--medium);
    }
  `,
})
export class InicioSesionPage {
  private readonly access = inject(BiometricAccess);
  private readonly api = inject(ApiResourcesProvider);
  private readonly device = inject(Device);
  private readonly events = inject(LogInEvents);
  private readonly failures = inject(Failures);
  private readonly location = inject(LocationTrackerProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly page = thisPage();
  private readonly secureStorage = inject(SecureStorageProvider);
  private readonly servers = inject(Servers);
  private readonly signIn = inject(SignInProvider);
  private readonly toasts = inject(Toasts);
  private readonly translate = inject(TranslateProvider);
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

  /** The button to sign in with fingerprint or face. Null when no user has set that up. */
  protected readonly quick = signal<{ icon: IconName; text: string } | null>(null);
  /** The customer is signed in. Until the next page covers the form, another tap must not sign them in again. */
  protected readonly isDone = signal(false);

  constructor() {
    if (FeatureFlags.faceId) void this.prepareQuick();
  }

  private async prepareQuick(): Promise<void> {
    this.navigation.prepare('ActivaTouchIdPage');
    const type = await this.access.type();
    if (!type || !(await this.access.isActivated())) return;
    const text = QUICK_TEXTS[`${this.device.osName}-${type}`];
    this.quick.set({ icon: type === 'Face' ? 'face' : 'finger', text: `presiona-aqui-para-iniciar-con-${text}` });
  }

  protected crearCuenta(): void {
    this.events.openPage('UsuarioRegistroPage');
  }
  protected olvideContrasena(): void {
    this.events.openPage('RecuperarContrasenaPage');
  }

  protected async onClickTouchId(): Promise<void> {
    if (!(await this.access.recognise())) return;
    const credentials = await this.access.credentials();
    if (credentials) await this.submitIniciarSesion(credentials, true);
  }

  protected async submitIniciarSesion(given: LogonCredentials | null = null, biometric = false): Promise<void> {
    if (!given && this.form.invalid) return;
    const { username, 'current-password': logonPassword, recordar: remember } = this.form.getRawValue();
    const credentials = given ?? { logonId: username, logonPassword };
    const person = await this.servers.ask(
      () => this.signIn.begin(this.api.login(credentials, mainChain.storeId), { credentials, remember }),
      { explain: (failure) => this.explain(failure, credentials, biometric) },
    );
    if (!person) return;
    this.isDone.set(true);
    void this.location.updateTracking();
    if (!biometric && !(await this.access.isOthers())) {
      await this.access.suspend();
      if (FeatureFlags.faceId && (await this.access.type())) await this.offerQuick();
    }
    await this.page.close();
  }

  /**
   * Offers to sign in with fingerprint or face from now on. After the answer, this modal closes while the modal with
   * the offer still covers it.
   */
  private async offerQuick(): Promise<void> {
    const answered = this.events.offerAnswered.pipe(take(1)).subscribe(() => void this.page.close());
    await this.navigation.openModal('ActivaTouchIdPage');
    answered.unsubscribe();
  }

  /** Shows why the log-in has failed. Only a refusal by the server counts as a wrong password. */
  private explain(failure: unknown, credentials: LogonCredentials, biometric: boolean): void {
    const [refusal] = commerceErrors(failure);
    const refused = isRefusal(failure) && !!refusal;
    const text = this.failures.getErrorMsg(failure, 'message');
    const say = (message: string) => this.toasts.show(message, AppConstants.TOAST_DURATION_LOGIN);

    if (refusal?.errorKey === '_ERR_PASSWORD_EXPIRED') {
      const remember = this.form.getRawValue().recordar;
      return this.events.openPage('ConfirmarNuevaContrasenaPage', { usuarioInicioSesion: credentials, remember });
    }
    if (biometric) {
      const again = refused ? ` ${this.translate.instant('error-msj-repetir-proceso-biometrico')}` : '';
      return void this.failures.alertUnexpected(text + again);
    }
    if (text === this.translate.setting('mensaje-usuario-bloqueado')) {
      return say(this.translate.instant('mensaje-usuario-bloqueado-esp'));
    }
    if (text.includes('You have to wait')) return say(this.translate.instant('mensaje-espera-login'));
    if (!refused) return say(text);
    const left = this.attempts.failed(credentials.logonId);
    say(
      left === null
        ? this.translate.instant('mensaje-error-login')
        : `${this.translate.instant('mensaje-error-login-reiterado')}${left}.`,
    );
  }
}
