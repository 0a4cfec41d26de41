/*
 * Lets a customer link an existing club card by its number, or go to the registration form for a
 * new one. `validarTarjeta` sends the number, turns the response into a message type and lets
 * `ClubCards` show that message; the choice made there decides which page comes next.
 * `registrateAhora` opens the form as a modal and leaves this page only after a finished
 * registration.
 */
import { Component, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { ClubCards, isLinked, refusalOf } from '@services/shop/club-cards';
import { Servers } from '@services/shop/servers';
import { FormFieldComponent } from '@ui-kit/components/form-field/form-field.component';
import { InputTarjetaComponent } from '@ui-kit/components/input-tarjeta/input-tarjeta.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { BlockCopyPasteDirective } from '@ui-kit/directives/block-copy-paste.directive';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

/** Adds a club card to the account, or opens the form for a new card. */
@Component({
  selector: 'page-agregar-tarjeta-club-kz',
  imports: [
    IonContent,
    BlockCopyPasteDirective,
    FormFieldComponent,
    InputTarjetaComponent,
    PageHeaderComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  template: `<page-header [title]="'tus-datos-clubkz-rewards' | translate" />
    <ion-content>
      <div class="under-bar holder">
        <p>Sigue acumulando puntos con tus compras para subir de nivel y obtén más beneficios exclusivos para ti.</p>
        <img [src]="'imagen-tarjeta-clubkz-puntos' | translate" alt="" />
      </div>
      <div class="page">
        <section class="card">
          <h2 class="label">Ingresa el número de tu tarjeta para agregarla a tu cuenta</h2>
          <form class="form" (submit)="validarTarjeta($event)">
            <form-field label="tarjeta-clubkz-rewards" [reasons]="{ minlength: 'numero-tarjeta-invalida' }">
              <input-tarjeta
                block-copy-paste
                [formControl]="card"
                labelKeyTranslate="tarjeta-clubkz-rewards"
                placeholderEnabled
                placeholder="XXXX&nbsp;&nbsp;XXXX&nbsp;&nbsp;XXXX&nbsp;&nbsp;XXXX"
              />
            </form-field>
            <button class="btn wide" [disabled]="card.invalid">{{ 'validar-tarjeta' | translate }}</button>
          </form>
        </section>
        <section class="card">
          <p>¿Aún no cuentas con una? Regístrate y comienza a obtener beneficios exclusivos por tus compras</p>
          <div class="form">
            <button class="btn wide soft" (click)="registrateAhora()">{{ 'registrate-ahora' | translate }}</button>
          </div>
        </section>
      </div>
    </ion-content>`,
})
export class AgregarTarjetaClubKzPage {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cards = inject(ClubCards);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly servers = inject(Servers);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);

  /**
   * Both validators are needed, because `minLength` accepts an empty value. With 15 characters the
   * control is invalid and the button stays disabled; with 16 it is enabled.
   */
  protected readonly card = new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, Validators.minLength(16)],
  });

  protected async validarTarjeta(event: Event): Promise<void> {
    // Without this, the browser would submit the form itself and reload the app.
    event.preventDefault();
    if (this.card.invalid) return;
    const cardId = this.card.value;
    const answer = await this.servers.ask(() => this.api.clubkzPuntosRegistrateCard(cardId));
    // Without an answer there is nothing to interpret, so the page stays as it is, with the number
    // still in the field.
    if (answer === undefined) return;
    // Scenario 5 is tested first and takes priority: such an answer gives 'tarjetaRegistrada'
    // whatever `refusalOf` would make of it.
    const type =
      answer?.backendResponse?.escenario === 5 ? 'tarjetaRegistrada' : refusalOf(answer, 'completarInformacion');
    // An answer that fits no known type gets the general message, and the customer can try again
    // on the same page.
    if (!type) return void this.alerts.accept('', this.translate.instant('ha-ocurrido-algo-inesperado'));
    // The card may be linked to this customer: on another phone, or by a request whose response got lost.
    const isOwn = () => this.servers.ask(() => this.cards.isDoneAnyway('clubkzBalance', 1));
    // The extra request is made only for 'tarjetaVinculada', since `&&` stops earlier for other
    // types. If it confirms the link, the card's page opens instead of a refusal. If it gives no
    // answer, the result is undefined and the message is shown as for a card that isn't theirs.
    if (type === 'tarjetaVinculada' && (await isOwn())) return void this.stack.push('DatosClubkzRewardsPage');
    // Any other way of closing the message leaves this page open. After 'profile', the balance of
    // the person decides: a linked one opens the card's page, otherwise the customer goes back one
    // page.
    if ((await this.cards.showMessage({ type, cardId })) !== 'profile') return;
    // The number may be that of a points card, which the account shows.
    if (isLinked(this.globalVars.person?.clubkzBalance)) await this.stack.push('DatosClubkzRewardsPage');
    else await this.stack.pop();
  }

  protected async registrateAhora(): Promise<void> {
    // `data` can be absent, for example when the form is closed without a result. Only the mark
    // 'registroClubkzRewards' takes the customer back; otherwise this page stays, and a card
    // number can still be entered.
    const { data } = await this.navigation.openModal('FormularioRegistroClubkzRewardsPage');
    if (data?.from === 'registroClubkzRewards') await this.stack.pop();
  }
}
