import { Component, computed, inject, input, type OnInit, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { failIfEmpty } from '@services/api/errors';
import type { ScenarioAnswer } from '@services/api/records/loyalty';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { LoaderProvider } from '@services/foundation/loader';
import { OpenLinkProvider } from '@services/foundation/open-link';
import { thisPage } from '@services/foundation/this-page';
import { StoredPerson } from '@services/foundation/stored-person';
import { TranslateProvider } from '@services/foundation/translate';
import { ValidationProvider } from '@services/foundation/validation';
import {
  type ClubCard,
  ClubCards,
  type ClubkzMessageType,
  type ClubMessageNavParams,
  type ClubMessageResult,
  type ClubMessageRole,
  refusalOf,
} from '@services/shop/club-cards';
import { Servers } from '@services/shop/servers';
import { FormFieldComponent } from '@ui-kit/components/form-field/form-field.component';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { InputTarjetaComponent } from '@ui-kit/components/input-tarjeta/input-tarjeta.component';
import { PasswordEyeComponent } from '@ui-kit/components/password-eye/password-eye.component';
import { TrimValueDirective } from '@ui-kit/directives/trim-value.directive';
import { SafeHtmlPipe } from '@ui-kit/pipes/safe-html.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { firstValueFrom, type Observable } from 'rxjs';
import { LockTime } from './lock-time';

declare module '@services/foundation/navigation' {
  interface PageParams {
    ModalMensajeClubkzPuntosPage: ClubMessageNavParams;
  }
  interface PageAnswers {
    ModalMensajeClubkzPuntosPage: ClubMessageResult;
  }
}

interface Message {
  title: string;
  message?: string;
  /** The text of the main button. */
  action: string;
  /** True when the main button is the only one, because there is nothing to choose. */
  onlyTold?: boolean;
  asks?: 'password' | 'card and password';
}

const MESSAGES: Record<ClubkzMessageType, Message> = {
  registrarme: {
    title: 'tarjeta-clubkz-puntos',
    message: 'liga-tu-tarjeta-clubkz-puntos',
    action: 'registrarme',
  },
  registrarmeClubkzpuntos: {
    title: 'tarjeta-registrada-clukzpuntos-title',
    action: 'continuar',
    asks: 'card and password',
  },
  tarjetaRegistrada: { title: 'tarjeta-registrada-title', action: 'continuar', asks: 'password' },
  tarjetaVinculada: {
    title: 'tarjeta-ya-vinculada-title',
    message: 'tarjeta-ya-vinculada-message',
    action: 'continuar',
    onlyTold: true,
  },
  tarjetaNoEncontrada: {
    title: 'tarjeta-no-encontrada-title',
    message: 'tarjeta-no-encontrada-message',
    action: 'continuar',
    onlyTold: true,
  },
  completarInformacion: {
    title: 'completar-informacion-clubkz-puntos-title',
    message: 'completar-informacion-clubkz-puntos-message',
    action: 'actualizar',
  },
  completarInformacionKzPuntos: {
    title: 'completar-informacion-clubkz-puntos-title-kz-puntos',
    message: 'completar-informacion-clubkz-puntos-message-kz-puntos',
    action: 'actualizar',
  },
  desvincularTarjeta: {
    title: 'ingresa-correo-contrasena-cuenta-clubkz-title',
    action: 'continuar',
    asks: 'password',
  },
  desvincularTarjetaKzPuntos: {
    title: 'ingresa-correo-contrasena-cuenta-clubkz-title-kz-puntos',
    action: 'continuar',
    asks: 'password',
  },
  tarjetaBloqueda: { title: 'ingresar-cuenta-title', action: 'continuar', onlyTold: true },
};

/** The answer when a card was linked or unlinked. */
const DONE: ScenarioAnswer = { backendResponse: { escenario: 4 } };

/** A dialog about a club card: to link it, to unlink it, or to explain why that isn't possible. */
@Component({
  selector: 'page-modal-mensaje-clubkz-puntos',
  imports: [
    FormFieldComponent,
    IconComponent,
    InputTarjetaComponent,
    PasswordEyeComponent,
    ReactiveFormsModule,
    SafeHtmlPipe,
    TranslatePipe,
    TrimValueDirective,
  ],
  providers: [LockTime],
  templateUrl: './modal-mensaje-clubkz-puntos.page.html',
  styleUrl: './modal-mensaje-clubkz-puntos.page.css',
})
export class ModalMensajeClubkzPuntosPage implements OnInit {
  readonly params = input.required<ClubMessageNavParams>();

  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cards = inject(ClubCards);
  private readonly loader = inject(LoaderProvider);
  private readonly openLink = inject(OpenLinkProvider);
  private readonly page = thisPage<'ModalMensajeClubkzPuntosPage'>();
  private readonly servers = inject(Servers);
  private readonly storedPerson = inject(StoredPerson);
  private readonly translate = inject(TranslateProvider);
  protected readonly lockTime = inject(LockTime);

  protected readonly type = computed(() => this.params().type);
  protected readonly shown = computed(() => MESSAGES[this.type()]);
  protected readonly form = new FormGroup({
    card: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.minLength(16)] }),
    email: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, inject(ValidationProvider).validEmail],
    }),
    password: new FormControl('', { nonNullable: true, validators: [Validators.required] }),
  });
  /** Why the club has refused the e-mail and the password. */
  protected readonly messageErrorBalanceWeb = signal('');

  ngOnInit(): void {
    if (this.shown().asks !== 'card and password') this.form.controls.card.disable();
    if (this.type() === 'tarjetaBloqueda') this.lockTime.begin(this.params().diffTimeInSeconds);
  }

  protected close(role?: ClubMessageRole, response?: ScenarioAnswer): Promise<void> {
    return this.page.close({ response }, role);
  }

  protected async act(): Promise<void> {
    switch (this.type()) {
      case 'registrarme':
        return this.close('register');
      case 'tarjetaBloqueda':
        return this.close('continueBlocked');
      case 'completarInformacion':
        return this.openLink.toUrl(this.translate.setting('clubkz-mx-register-session-url'));
      case 'completarInformacionKzPuntos':
        return this.openLink.toUrl(this.translate.setting('kzcardpuntos-com-actualizar-datos-url'));
      case 'tarjetaVinculada':
      case 'tarjetaNoEncontrada':
        return this.close();
    }
    this.form.markAllAsTouched();
    if (this.form.invalid) return;
    this.messageErrorBalanceWeb.set('');
    if (this.type() === 'registrarmeClubkzpuntos') return this.linkPointsCard();
    if (this.type() === 'tarjetaRegistrada') return this.link();
    return this.unlink();
  }

  private async link(): Promise<void> {
    const answer = await this.servers.ask(() => this.sendLink(this.params().cardId ?? '', 'clubkzBalance'));
    if (answer && this.succeeded(answer)) await this.close('profile');
  }

  /** Checks the card number and links the card. */
  private async linkPointsCard(): Promise<void> {
    const { card } = this.form.getRawValue();
    let refusal: ClubkzMessageType | undefined;
    const answer = await this.servers.ask(
      async () => {
        const check = await firstValueFrom(this.api.clubkzPuntosRegistrateCard(card));
        refusal = refusalOf(check, 'completarInformacionKzPuntos');
        // The card may be linked to this customer: on another phone, or by a request whose response got lost.
        if (refusal === 'tarjetaVinculada' && (await this.cards.isDoneAnyway('clubkzPuntosBalance', 1))) {
          refusal = undefined;
          return DONE;
        }
        if (refusal) return null;
        if (check?.backendResponse?.escenario !== 5) return check ?? {};
        this.loader.setContent(this.translate.instant('vinculando-tarjeta-kz-puntos'));
        return this.sendLink(card, 'clubkzPuntosBalance');
      },
      { content: this.translate.instant('validando-informacion-kz-puntos') },
    );
    if (refusal) await this.cards.showMessage({ type: refusal });
    else if (answer && this.succeeded(answer)) await this.close('profile');
  }

  /** Links the card. Then reads the customer's data again, which now includes it. */
  private async sendLink(cardId: string, card: ClubCard): Promise<ScenarioAnswer> {
    const { email, password } = this.form.getRawValue();
    const answer = await this.change(this.api.clubkzPuntosGetBalanceWeb(email, password, cardId), card, 1);
    if (answer.backendResponse?.escenario === 4) {
      this.storedPerson.changed();
      // The card is linked, even if its points can't be read now.
      const linked = { backendResponse: { escenario: 1 }, blueServiceResponse: { CardID: cardId } };
      await this.cards.readPerson().catch(() => this.storedPerson.keep({ [card]: linked }));
    }
    return answer;
  }
  private change(request: Observable<ScenarioAnswer>, card: ClubCard, scenario: 0 | 1): Promise<ScenarioAnswer> {
    return firstValueFrom(request.pipe(failIfEmpty())).catch(async (failure) => {
      if (await this.cards.isDoneAnyway(card, scenario)) return DONE;
      throw failure;
    });
  }

  private async unlink(): Promise<void> {
    const { email, password } = this.form.getRawValue();
    const [card, cardType] =
      this.type() === 'desvincularTarjetaKzPuntos'
        ? (['clubkzPuntosBalance', 2] as const)
        : (['clubkzBalance', 1] as const);
    const answer = await this.servers.ask(() =>
      this.change(this.api.clubkzPuntosDeleteCard(email, password, cardType), card, 0),
    );
    if (!answer || !this.succeeded(answer)) return;
    this.storedPerson.changed();
    await this.storedPerson.keep({ [card]: { backendResponse: { escenario: 0 } } });
    await this.close('logout');
  }

  /** Returns whether the club has accepted the request. If not, tells the user why. */
  private succeeded(answer: ScenarioAnswer): boolean {
    const { escenario, descEscenario = '', reintentos = 0 } = answer.backendResponse ?? {};
    switch (escenario) {
      case 4:
        return true;
      case 1:
        this.messageErrorBalanceWeb.set(`${descEscenario}.\nIntentos fallidos: ${reintentos}`);
        return false;
      case 2:
      case 3:
        void this.close('continueBlocked', answer);
        return false;
      default:
        void this.alerts.accept('', this.translate.instant('ha-ocurrido-algo-inesperado'));
        return false;
    }
  }
}
