import { Component, inject } from '@angular/core';
import { APPLE_CANCELLED } from '@platform/apple-sign-in';
import { FACEBOOK_CANCELLED } from '@platform/facebook';
import { getErrorKeyCommerce } from '@services/api/errors';
import type { SocialNetwork, SocialProfile } from '@services/api/records/person';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { ValidationProvider } from '@services/foundation/validation';
import { Failures } from '@services/shop/failures';
import { Servers } from '@services/shop/servers';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { LogInEvents } from '../tabs-inicio-registro/log-in-events';
import { SignInAppleProvider } from './sign-in-apple';
import { SocialSignIn } from './social-sign-in';

/** Lets the user register, or sign in with the account of a social network. */
@Component({
  selector: 'page-pre-registro',
  imports: [IconComponent, TranslatePipe],
  templateUrl: './pre-registro.page.html',
  styles: `
    /* The picture shrinks on small phones, so that the buttons stay visible. */
    .art {
      width: 100%;
      height: clamp(0px, 100vh - 650px, 230px);
      margin-top: var(--s3);
      object-fit: contain;
    }
  `,
})
export class PreRegistroPage {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly apple = inject(SignInAppleProvider);
  private readonly events = inject(LogInEvents);
  private readonly failures = inject(Failures);
  private readonly page = thisPage();
  private readonly servers = inject(Servers);
  private readonly social = inject(SocialSignIn);
  private readonly translate = inject(TranslateProvider);

  protected readonly hasApple = this.apple.isAvailable();

  protected registrateConTuCorreo(): void {
    this.events.openPage('UsuarioRegistroPage');
  }
  protected irInicioSesion(): void {
    this.events.showTab(1);
  }

  protected async iniciarFacebook(): Promise<void> {
    const profile = await this.ask(
      () => this.social.facebookProfile(),
      (failure) => {
        const { errorCode, errorMessage } = FACEBOOK_CANCELLED;
        const isCancelled = failure === errorMessage || (failure as { errorCode?: string }).errorCode === errorCode;
        if (!isCancelled) void this.failures.alertUnexpected(failure);
      },
    );
    const email = profile && (profile.email || (await this.askForEmail()));
    if (email) await this.checkLogin({ ...profile, email }, 'facebook');
  }

  protected async iniciarApple(): Promise<void> {
    const profile = await this.ask(
      () => this.apple.login(),
      (failure) => {
        if ((failure as { code?: string }).code === APPLE_CANCELLED.code) return;
        void this.alerts.accept('', this.translate.instant('no-se-ha-podido-completar-la-operacion-appleid'));
      },
    );
    if (profile) await this.checkLogin(profile, 'appleid');
  }

  /** An account needs an e-mail, but some Facebook accounts have none. */
  private async askForEmail(): Promise<string | null> {
    const words = ['correo-electronico-de-facebook-no-detectado', 'correo-electronico', 'favor-de-agregar-uno'];
    const [title, placeholder, message] = words.map((key) => this.translate.instant(key));
    const email = (await this.alerts.ask(title, placeholder, 'iniciar', { message, type: 'email' }))?.trim();
    if (email && ValidationProvider.validEmailString(email)) return email;
    void this.failures.alertUnexpected(this.translate.instant('el-campo-no-es-un-correo-valido'));
    return null;
  }

  private async checkLogin(profile: SocialProfile, network: SocialNetwork): Promise<void> {
    const person = await this.ask(
      () => this.social.begin(profile, network),
      (failure) => {
        if (getErrorKeyCommerce(failure)?.[0] !== '_ERR_AUTHENTICATION_ERROR')
          return void this.failures.alertUnexpected(failure);
        this.events.openPage('UsuarioRegistroPage', { facebookLogin: profile, loginType: network });
      },
    );
    if (person) await this.page.close();
  }

  private ask<T>(request: () => Promise<T>, explain: (failure: unknown) => void): Promise<T | undefined> {
    return this.servers.ask(request, { content: this.translate.instant('iniciando'), explain });
  }
}
