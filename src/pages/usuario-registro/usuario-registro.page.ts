import { Component, computed, inject, input, type OnInit, signal } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { getErrorKeyCommerce } from '@services/api/errors';
import type { SocialNetwork, SocialProfile } from '@services/api/records/person';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { PageStack } from '@services/foundation/navigation';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { ValidationProvider } from '@services/foundation/validation';
import { Failures } from '@services/shop/failures';
import { homeCountry } from '@services/shop/address';
import { LegalNotices } from '@services/shop/legal-notices';
import { NewCredentials } from '@services/shop/new-credentials';
import { Servers } from '@services/shop/servers';
import { tooLong, wrongPhone } from '@ui-kit/components/address-fields/reasons';
import { CustomerNumberFieldsComponent } from '@ui-kit/components/customer-number-fields/customer-number-fields.component';
import { FormFieldComponent } from '@ui-kit/components/form-field/form-field.component';
import { NewPasswordComponent } from '@ui-kit/components/new-password/new-password.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { PickComponent } from '@ui-kit/components/pick/pick.component';
import { PullRefreshComponent } from '@ui-kit/components/pull-refresh/pull-refresh.component';
import { EnterLeadsOnDirective } from '@ui-kit/directives/enter-leads-on.directive';
import { PhoneNumberDirective } from '@ui-kit/directives/phone-number.directive';
import { TrimValueDirective } from '@ui-kit/directives/trim-value.directive';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { firstValueFrom } from 'rxjs';
import { LogInEvents } from '../tabs-inicio-registro/log-in-events';
import { AccountCreation } from './account-creation';
import { signUpForm } from './sign-up-form';

export interface UsuarioRegistroNavParams {
  /** The user's profile, if they come from a social network and have no account here yet. */
  facebookLogin?: SocialProfile;
  loginType?: SocialNetwork;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    UsuarioRegistroPage: UsuarioRegistroNavParams;
  }
}

/** The page to create an account. */
@Component({
  selector: 'page-usuario-registro',
  imports: [
    CustomerNumberFieldsComponent,
    EnterLeadsOnDirective,
    FormFieldComponent,
    IonContent,
    NewPasswordComponent,
    PageHeaderComponent,
    PhoneNumberDirective,
    PickComponent,
    PullRefreshComponent,
    ReactiveFormsModule,
    TranslatePipe,
    TrimValueDirective,
  ],
  providers: [AccountCreation, NewCredentials],
  templateUrl: './usuario-registro.page.html',
  styles: `
    form[inert] {
      opacity: 0.5;
    }
  `,
})
export class UsuarioRegistroPage implements OnInit {
  readonly params = input<UsuarioRegistroNavParams>({});

  private readonly accounts = inject(AccountCreation);
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly events = inject(LogInEvents);
  private readonly failures = inject(Failures);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly page = thisPage();
  private readonly rules = inject(ValidationProvider);
  private readonly secureStorage = inject(SecureStorageProvider);
  private readonly servers = inject(Servers);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);
  protected readonly legal = inject(LegalNotices);

  protected readonly form = computed(() =>
    signUpForm(this.rules, this.globalVars.maxLengthForms, this.params().facebookLogin),
  );
  protected readonly sizes = computed(() => this.translate.list('tallas-seleccionar-hombre-calzado'));
  protected readonly canRemember = computed(
    () => this.translate.isActive('activo-recordar-usuario') && this.secureStorage.secureStorageSuccess,
  );
  protected readonly tooLong = tooLong;
  protected readonly wrongPhone = wrongPhone;
  /** The account exists, but the customer isn't signed in yet. Changes in the form would be ignored from now on. */
  protected readonly isCreated = signal(false);
  private country?: string;

  ngOnInit(): void {
    void this.loadCountry();
  }

  protected readonly loadCountry = async (): Promise<void> => {
    if (await this.readCountry()) return;
    void this.alerts.accept(
      this.translate.instant('ha-ocurrido-algo-inesperado'),
      this.translate.instant('no-fue-posible-cargar-paises-favor-de-actualizar'),
    );
  };
  private async readCountry(): Promise<string | undefined> {
    return (this.country ??= await firstValueFrom(this.api.findTopGeoNodes()).then(homeCountry, () => undefined));
  }

  protected async saveData(): Promise<void> {
    if (this.form().invalid) return;
    const { facebookLogin: social, loginType: network } = this.params();
    const person = await this.servers.ask(
      async () =>
        this.accounts.create(this.form().getRawValue(), { social, network, country: await this.readCountry() }),
      { explain: (failure) => this.explain(failure) },
    );
    if (!person) return;
    await this.stack.push('MensajeExitoPage', {
      mensajeExitoTitlePage: this.translate.instant('usuario-registrado-title'),
      mensajeExitoTitle: this.translate.instant('mensaje-exito-title-usuario-registrado'),
      mensajeExito: this.translate.instant('mensaje-exito-usuario-registrado'),
      accion: 'usuarioRegistradoSubmit',
    });
  }

  private async explain(failure: unknown): Promise<void> {
    if (this.accounts.made) {
      this.isCreated.set(true);
      return this.alerts.accept('Tu cuenta está creada, pero no pudimos entrar', this.failures.getErrorMsg(failure));
    }
    const isTaken = getErrorKeyCommerce(failure)?.includes('_ERR_LOGONID_ALREDY_EXIST');
    if (!isTaken || !this.params().facebookLogin) return this.failures.alertUnexpected(failure);
    // The social network can't open an account whose password the customer has chosen.
    const { logonId } = this.form().getRawValue();
    await this.alerts.accept('Ya tienes una cuenta', `Entra con tu correo ${logonId} y tu contraseña`);
    await this.logIn();
  }

  /** Leads to the log-in with e-mail and password. */
  protected async logIn(): Promise<void> {
    await this.page.back();
    this.events.showTab(1);
  }
}
