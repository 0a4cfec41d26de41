import { Component, inject } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { KeyValueStorage } from '@platform/key-value-storage';
import { ApiCommerceProvider } from '@services/api/commerce';
import { mainChain } from '@services/foundation/chains';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { ValidationProvider } from '@services/foundation/validation';
import { Failures } from '@services/shop/failures';
import { Servers } from '@services/shop/servers';
import { FormFieldComponent } from '@ui-kit/components/form-field/form-field.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { TrimValueDirective } from '@ui-kit/directives/trim-value.directive';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

/** Sends an e-mail with which the customer can choose a new password. */
@Component({
  selector: 'page-recuperar-contrasena',
  imports: [
    FormFieldComponent,
    IonContent,
    PageHeaderComponent,
    ReactiveFormsModule,
    TranslatePipe,
    TrimValueDirective,
  ],
  templateUrl: './recuperar-contrasena.page.html',
})
export class RecuperarContrasenaPage {
  private readonly commerce = inject(ApiCommerceProvider);
  private readonly failures = inject(Failures);
  private readonly servers = inject(Servers);
  private readonly stack = inject(PageStack);
  private readonly storage = inject(KeyValueStorage);
  private readonly translate = inject(TranslateProvider);

  protected readonly form = new FormGroup({
    email: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, inject(ValidationProvider).validEmail],
    }),
  });

  constructor() {
    inject(NavigationProvider).prepare('MensajeExitoPage');
  }

  protected async submitRecuperar(): Promise<void> {
    if (this.form.invalid) return;
    const answer = await this.servers.ask(
      () => this.commerce.resetPassword(this.form.getRawValue().email, mainChain.storeId),
      { explain: (failure) => this.failures.alertUnexpected(failure) },
    );
    if (answer === undefined) return;
    await this.storage.set('user_id_recuperar', answer?.userId);
    await this.stack.push('MensajeExitoPage', {
      mensajeExitoTitlePage: this.translate.instant('recuperar-contrasena-title'),
      mensajeExitoTitle: this.translate.instant('mensaje-exito-title-recuperar-contrasena'),
      mensajeExito: this.translate.instant('mensaje-exito-recuperar-contrasena'),
      accion: 'recuperarContrasenaSubmit',
    });
  }
}
