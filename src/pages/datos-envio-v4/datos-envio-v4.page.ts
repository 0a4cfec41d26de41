import { Component, DestroyRef, inject, input, type OnInit } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import type { PersonContact } from '@services/api/records/address';
import { thisPage } from '@services/foundation/this-page';
import { AddressBook } from '@services/shop/address-book';
import { addressForm, contactOf, fillIn } from '@services/shop/address-form';
import { AddressFieldsComponent } from '@ui-kit/components/address-fields/address-fields.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

export interface ContactFormNavParams {
  /** The address to edit. Leave it out to add a new one. */
  contacto?: PersonContact | null;
  /** Runs when the address is saved. The form stays open until it is done. */
  saved?: () => Promise<unknown>;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    DatosEnvioV4Page: ContactFormNavParams;
  }
  interface PageAnswers {
    /** `close` is false only when the address was saved. */
    DatosEnvioV4Page: { close: boolean };
  }
}

/** A modal to add or edit a delivery address. */
@Component({
  selector: 'page-datos-envio-v4',
  imports: [IonContent, AddressFieldsComponent, PageHeaderComponent, TranslatePipe],
  template: `<page-header [title]="(params().contacto ? 'editar-direccion' : 'agregar-direccion') | translate" />
    <ion-content>
      <address-fields [form]="form" [edited]="params().contacto" />
      <div class="next-step last">
        <p class="sub">{{ 'campos-oblitarios' | translate }}*</p>
        <button class="btn wide caps" [disabled]="status() !== 'VALID'" (click)="enviarContacto()">
          {{ 'enviar' | translate }}
        </button>
      </div>
    </ion-content>`,
})
export class DatosEnvioV4Page implements OnInit {
  readonly params = input<ContactFormNavParams>({});

  private readonly addresses = inject(AddressBook);
  private readonly lifetime = inject(DestroyRef);
  private readonly page = thisPage<'DatosEnvioV4Page'>();

  protected readonly form = addressForm();
  protected readonly status = toSignal(this.form.statusChanges, { initialValue: this.form.status });
  private sending?: Promise<void>;

  constructor() {
    this.page.onBack(() => this.page.close({ close: true }));
  }

  ngOnInit(): void {
    const { contacto } = this.params();
    if (contacto) fillIn(this.form, contacto);
    else this.addresses.keepTyped(this.form, this.lifetime);
  }

  /** The form stays in view until the next page has opened below it. Until then, another tap does nothing. */
  protected enviarContacto(): Promise<void> {
    return (this.sending ??= this.send().finally(() => (this.sending = undefined)));
  }
  private async send(): Promise<void> {
    const { contacto, saved } = this.params();
    if (!(await this.addresses.save((now) => contactOf(this.form, now), contacto))) return;
    this.form.markAsUntouched();
    await saved?.();
    await this.page.close({ close: false });
  }
}
