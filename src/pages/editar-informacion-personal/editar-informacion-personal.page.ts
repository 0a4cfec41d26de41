import { Component, computed, inject, type OnInit, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { SIMPLE_ALERT_OK, SimpleAlertProvider } from '@services/foundation/alerts';
import { BiometricAccess } from '@services/foundation/biometric-access';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { Latest } from '@services/foundation/latest';
import { PageStack } from '@services/foundation/navigation';
import { thisPage } from '@services/foundation/this-page';
import { Toasts } from '@services/foundation/toasts';
import { TranslateProvider } from '@services/foundation/translate';
import { Failures } from '@services/shop/failures';
import { Servers } from '@services/shop/servers';
import { SessionEnd } from '@services/shop/session-end';
import { PlaceFieldsComponent } from '@ui-kit/components/address-fields/place-fields.component';
import { tooLong, wrongPhone } from '@ui-kit/components/address-fields/reasons';
import { CustomerNumberFieldsComponent } from '@ui-kit/components/customer-number-fields/customer-number-fields.component';
import { FormFieldComponent } from '@ui-kit/components/form-field/form-field.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { PickComponent } from '@ui-kit/components/pick/pick.component';
import { PullRefreshComponent } from '@ui-kit/components/pull-refresh/pull-refresh.component';
import { PhoneNumberDirective } from '@ui-kit/directives/phone-number.directive';
import { TrimValueDirective } from '@ui-kit/directives/trim-value.directive';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { map } from 'rxjs';
import { BiometricSwitchComponent } from './biometric-switch.component';
import { InterestsComponent } from './interests.component';
import { fillIn, missingIn, personalForm } from './personal-form';
import { PersonalRecord } from './personal-record';
import { ProfilePhotoComponent } from './profile-photo.component';

/** Shows the personal data of a signed-in customer, and lets them change it. */
@Component({
  selector: 'page-editar-informacion-personal',
  imports: [
    BiometricSwitchComponent,
    CustomerNumberFieldsComponent,
    FormFieldComponent,
    InterestsComponent,
    IonContent,
    LoadStateComponent,
    PageHeaderComponent,
    PhoneNumberDirective,
    PickComponent,
    PlaceFieldsComponent,
    ProfilePhotoComponent,
    PullRefreshComponent,
    ReactiveFormsModule,
    TranslatePipe,
    TrimValueDirective,
  ],
  providers: [PersonalRecord],
  templateUrl: './editar-informacion-personal.page.html',
  styles: `
    form,
    load-state .form {
      padding-top: var(--gutter);
    }
    /* Leaves room for the chat button at the end of the page. */
    form + .form {
      padding-bottom: calc(46px + 2 * var(--s4));
    }
  `,
})
export class EditarInformacionPersonalPage implements OnInit {
  private readonly access = inject(BiometricAccess);
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly failures = inject(Failures);
  protected readonly globalVars = inject(GlobalVarsProvider);
  private readonly page = thisPage();
  private readonly record = inject(PersonalRecord);
  private readonly servers = inject(Servers);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly stack = inject(PageStack);
  private readonly toasts = inject(Toasts);
  private readonly translate = inject(TranslateProvider);

  protected readonly state = signal<'loading' | 'shown' | 'failed'>('loading');
  private readonly latest = new Latest();
  protected readonly form = personalForm();
  protected readonly status = toSignal(this.form.statusChanges, { initialValue: this.form.status });
  protected readonly missing = toSignal(
    this.form.events.pipe(
      map(() =>
        missingIn(this.form)
          .map((label) => this.translate.instant(label).toLowerCase())
          .join(', '),
      ),
    ),
  );
  protected readonly photo = signal('');
  protected readonly sizes = computed(() => this.translate.list('tallas-seleccionar-hombre-calzado'));
  protected readonly tooLong = tooLong;
  protected readonly wrongPhone = wrongPhone;

  private readonly place = viewChild(PlaceFieldsComponent);
  private readonly biometrics = viewChild(BiometricSwitchComponent);
  private readonly interests = viewChild(InterestsComponent);

  ngOnInit(): void {
    void this.load();
  }

  async ionViewDidEnter(): Promise<void> {
    this.globalVars.viewCtrlPop = await this.page.view();
  }

  protected async load(): Promise<void> {
    this.state.set('loading');
    const counts = this.latest.ask();
    try {
      const person = await this.record.read();
      if (!counts()) return;
      fillIn(this.form, person);
      this.state.set('shown');
    } catch (failure) {
      if (!counts()) return;
      this.state.set('failed');
      await this.sessionEnd.handle(failure, { any401: true });
    }
  }

  /** Doesn't load a form again that is already shown, so that the user's changes stay. */
  protected readonly doRefreshContent = () =>
    this.state() === 'shown'
      ? Promise.all([this.place()?.loadCountry(), this.biometrics()?.load(), this.interests()?.load()])
      : this.load();

  protected sayNoCountry(): void {
    void this.alerts.accept(
      this.translate.instant('ha-ocurrido-algo-inesperado'),
      this.translate.instant('no-fue-posible-cargar-paises-favor-de-actualizar'),
    );
  }

  protected async informacionPersonalGroupSubmit(): Promise<void> {
    if (this.form.invalid) return;
    const person = await this.servers.ask(() => this.record.save(this.form, this.photo()), {
      explain: (failure) => this.explain(failure),
    });
    if (!person) return;
    const saved = this.translate.instant('mensaje-exito-editar-informacion-personal');
    const { logonId } = person;
    const isOtherEmail = this.form.controls.email1.dirty && logonId && person.email1 !== logonId;
    fillIn(this.form, person);
    await this.stack.push('MensajeExitoPage', {
      mensajeExitoTitlePage: this.translate.instant('editar-informacion-personal-title'),
      mensajeExitoTitle: this.translate.instant('mensaje-exito-title-editar-informacion-personal'),
      mensajeExito: isOtherEmail ? `${saved.replace(/\.?$/, '.')} Para entrar, sigue usando ${logonId}.` : saved,
      accion: 'editarInformacionPersonalSubmit',
    });
  }
  private async explain(failure: unknown): Promise<void> {
    if (await this.sessionEnd.handle(failure)) return;
    await this.failures.alertUnexpected(failure);
  }

  protected cambiarContrasena(): void {
    void this.stack.push('CambiarContrasenaPage');
  }

  protected async onClickEliminarCuenta(): Promise<void> {
    const answer = await this.alerts.cancelOk(
      this.translate.instant('eliminar-cuenta-title'),
      this.translate.instant('eliminar-cuenta-message'),
      'aceptar-eliminacion-cuenta',
      'cancelar-eliminacion-cuenta',
    );
    if (answer !== SIMPLE_ALERT_OK) return;
    if (!(await this.servers.ask(() => this.record.delete()))) return;
    if (await this.access.isOwn()) await this.access.forget();
    await this.sessionEnd.cerrarSesion();
    this.toasts.show('Tu cuenta está eliminada');
  }
}
