import { Component, inject, input, type OnInit } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import type { PersonContact } from '@services/api/records/address';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { addressTypes } from '@services/shop/address';
import { AddressBook } from '@services/shop/address-book';
import { addressForm, contactOf, fillIn } from '@services/shop/address-form';
import { AddressFieldsComponent } from '@ui-kit/components/address-fields/address-fields.component';
import { FormFieldComponent } from '@ui-kit/components/form-field/form-field.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { PickComponent } from '@ui-kit/components/pick/pick.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

export interface DireccionEnvioNavParams {
  add?: boolean;
  /** The address to edit. */
  contact?: PersonContact;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    DireccionEnvioFormPage: DireccionEnvioNavParams;
  }
}

/** A form to add or edit an address of the account. */
@Component({
  selector: 'page-direccion-envio-form',
  imports: [
    IonContent,
    AddressFieldsComponent,
    FormFieldComponent,
    PageHeaderComponent,
    PickComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  template: `<page-header [title]="(params().add ? 'agregar-direccion' : 'editar-mi-direccion') | translate" />
    <ion-content>
      <form [formGroup]="form" (ngSubmit)="saveData()">
        <div class="form">
          <form-field label="direccion-envio-o-facturacion">
            <pick [formControl]="type" title="direccion-envio-o-facturacion" [items]="types" />
          </form-field>
        </div>
        <address-fields [form]="form" [edited]="params().contact" />
        <div class="next-step">
          <p class="sub">{{ 'campos-oblitarios' | translate }}*</p>
          <button class="btn wide caps" [disabled]="status() !== 'VALID'">
            {{ (params().add ? 'agregar-direccion' : 'editar-direccion') | translate }}
          </button>
        </div>
      </form>
    </ion-content>`,
  styles: `
    .form {
      padding-top: var(--gutter);
    }
    .form + .form {
      padding-top: var(--s3);
    }
  `,
})
export class DireccionEnvioFormPage implements OnInit {
  readonly params = input<DireccionEnvioNavParams>({});

  private readonly alerts = inject(SimpleAlertProvider);
  private readonly book = inject(AddressBook);
  private readonly page = thisPage();
  private readonly translate = inject(TranslateProvider);

  protected readonly types = Object.entries(addressTypes).map(([value, text]) => ({
    value,
    text: this.translate.instant(text),
  }));
  protected readonly type = new FormControl('Shipping', { nonNullable: true });
  protected readonly form = addressForm();
  protected readonly status = toSignal(this.form.statusChanges, { initialValue: this.form.status });

  ngOnInit(): void {
    const { contact } = this.params();
    if (!contact) return;
    fillIn(this.form, contact);
    if (contact.addressType && contact.addressType in addressTypes) this.type.setValue(contact.addressType);
  }

  /** Saves the address. After a new one the form stays open, so that the user can add another. */
  protected async saveData(): Promise<void> {
    const { add, contact } = this.params();
    const write = (now?: PersonContact) => ({
      ...contactOf(this.form, now),
      addressType: (this.type.pristine && now?.addressType) || this.type.value,
    });
    if (!(await this.book.save(write, contact, { any401: true }))) return;
    const text = (key: string) => this.translate.instant(key);
    if (add) return this.alerts.accept(text('registro-agregado'), text('se-agrego-correctamente'));
    await this.alerts.accept(text('registro-modificado'), text('se-edito-correctamente'));
    await this.page.back();
  }
}
