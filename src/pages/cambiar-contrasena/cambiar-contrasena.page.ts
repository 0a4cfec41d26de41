import { Component, inject } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { ApiCommerceProvider } from '@services/api/commerce';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { ValidationProvider } from '@services/foundation/validation';
import { NewCredentials } from '@services/shop/new-credentials';
import { Servers } from '@services/shop/servers';
import { SignInProvider } from '@services/shop/sign-in';
import { NewPasswordComponent } from '@ui-kit/components/new-password/new-password.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { EnterLeadsOnDirective } from '@ui-kit/directives/enter-leads-on.directive';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { map } from 'rxjs';

/** Lets a signed-in customer change the password. */
@Component({
  selector: 'page-cambiar-contrasena',
  imports: [
    EnterLeadsOnDirective,
    IonContent,
    NewPasswordComponent,
    PageHeaderComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  providers: [NewCredentials],
  templateUrl: './cambiar-contrasena.page.html',
})
export class CambiarContrasenaPage {
  private readonly commerce = inject(ApiCommerceProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly newCredentials = inject(NewCredentials);
  private readonly servers = inject(Servers);
  private readonly signIn = inject(SignInProvider);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);
  private readonly rules = inject(ValidationProvider);

  protected readonly form = new FormGroup(
    {
      logonPassword: new FormControl('', { nonNullable: true, validators: this.rules.newPassword }),
      logonPasswordVerify: new FormControl('', { nonNullable: true }),
    },
    this.rules.matchingPasswords('logonPassword', 'logonPasswordVerify'),
  );

  protected async cambiarContrasenaSubmit(): Promise<void> {
    if (this.form.invalid) return;
    const passwords = this.form.getRawValue();
    const { logonPassword } = passwords;
    const changed = await this.servers.ask(async () => {
      const change = this.commerce.updatePerson(passwords).pipe(map(() => null));
      const logonId = this.globalVars.person?.logonId ?? '';
      const session = await this.newCredentials.set(change, { logonId, logonPassword });
      await this.signIn.renewPassword(logonPassword, session);
      return true;
    });
    if (!changed) return;
    await this.stack.push('MensajeExitoPage', {
      mensajeExitoTitlePage: this.translate.instant('cambiar-contrasena-title'),
      mensajeExitoTitle: this.translate.instant('mensaje-exito-title-cambio-contrasena'),
      mensajeExito: this.translate.instant('mensaje-exito-cambio-contrasena'),
      accion: 'cambiarContrasenaSubmit',
    });
  }
}
