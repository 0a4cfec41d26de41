import { Component, computed, DestroyRef, inject, input, type OnInit, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { ClubCards } from '@services/shop/club-cards';
import { Failures } from '@services/shop/failures';
import { Servers } from '@services/shop/servers';
import { SessionEnd } from '@services/shop/session-end';
import { FieldErrorComponent } from '@ui-kit/components/field-error/field-error.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { SafeHtmlPipe } from '@ui-kit/pipes/safe-html.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { firstValueFrom } from 'rxjs';
import type { ClubRegistrationData } from '../formulario-registro-clubkz-rewards/registration-form';

export interface OtpNavParams {
  /** What the code is for. The dictionary has a waiting time for each value. */
  tipoAccion: 'registroClubkzRewards';
  person: ClubRegistrationData;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    PageModalOneTimePasswordPage: OtpNavParams;
  }
}

const SIZE = 6;

/** Asks for the code that was sent to the customer's phone, and registers them as a member of the club with it. */
@Component({
  selector: 'page-page-modal-one-time-password',
  imports: [FieldErrorComponent, IonContent, PageHeaderComponent, SafeHtmlPipe, TranslatePipe],
  template: `<page-header [title]="'validacion-celular' | translate" />
    <ion-content>
      <p class="intro" id="enviamos">{{ 'hemos-enviado-codigo-celular' | translate }}</p>
      <div class="form">
        <div class="field" [class.wrong]="refusal()">
          <span class="digits">
            <input
              type="text"
              inputmode="text"
              autocomplete="one-time-code"
              autocapitalize="characters"
              aria-labelledby="enviamos"
              [value]="code()"
              (input)="otp(field)"
              (focus)="selectRefused(field)"
              (click)="selectRefused(field)"
              #field
            />
            @for (place of places(); track $index) {
              <i [class.now]="place.now">{{ place.sign }}</i>
            }
          </span>
          @if (refusal(); as text) {
            <em field-error role="alert">{{ text }}</em>
          }
        </div>
        <p class="sub wait" [innerHTML]="waitText() | safeHtml"></p>
        <button class="btn mid soft" [disabled]="tiempoReenvio() > 0" (click)="onClickReenviarMensaje()">
          {{ 'reenviar-codigo' | translate }}
        </button>
      </div>
      <div class="next-step last">
        <button class="btn wide" [disabled]="code().length !== size" (click)="onClickOTP()">
          {{ 'confirmar' | translate }}
        </button>
      </div>
    </ion-content>`,
  styleUrl: './page-modal-one-time-password.page.css',
})
export class PageModalOneTimePasswordPage implements OnInit {
  readonly params = input.required<OtpNavParams>();

  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cards = inject(ClubCards);
  private readonly failures = inject(Failures);
  private readonly lifetime = inject(DestroyRef);
  private readonly page = thisPage<'FormularioRegistroClubkzRewardsPage'>();
  private readonly servers = inject(Servers);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly translate = inject(TranslateProvider);

  protected readonly size = SIZE;
  protected readonly code = signal('');
  /** Why the last code was refused. */
  protected readonly refusal = signal('');
  /** Seconds until the customer can ask for another code. */
  protected readonly tiempoReenvio = signal(Infinity);
  protected readonly waitText = computed(() =>
    this.translate
      .instant('afiliacion-deberas-considerar-un-tiempo')
      .replace('{tiempo}', `<span class="segundos">${this.tiempoReenvio()}</span>`),
  );
  protected readonly places = computed(() =>
    Array.from({ length: SIZE }, (_, index) => ({
      sign: this.code()[index] ?? '',
      now: index === Math.min(this.code().length, SIZE - 1),
    })),
  );

  ngOnInit(): void {
    this.tiempoReenvio.set(Number(this.translate.instant(`tiempo-reenviar-opt-${this.params().tipoAccion}`)) || 0);
    const timer = setInterval(() => this.tiempoReenvio.update((seconds) => Math.max(0, seconds - 1)), 1000);
    this.lifetime.onDestroy(() => clearInterval(timer));
  }

  /** Sends the code as soon as it is complete. */
  protected otp(field: HTMLInputElement): void {
    const code = field.value
      .replace(/[^a-z\d]/gi, '')
      .toUpperCase()
      .slice(0, SIZE);
    field.value = code;
    if (code === this.code()) return;
    this.code.set(code);
    this.refusal.set('');
    if (code.length === SIZE) void this.onClickOTP();
  }

  /** Without this, nothing could be typed until the refused code is deleted. */
  protected selectRefused(field: HTMLInputElement): void {
    if (this.refusal()) field.select();
  }

  protected async onClickOTP(): Promise<void> {
    const { person } = this.params();
    const activated = await this.servers.ask(
      async () => {
        await firstValueFrom(
          this.api.registroClubkzRewards({
            email: person.email1,
            password: person.logonPassword,
            firstName: person.firstName,
            lastName: person.firstLastName,
            lastName2: person.secondLastName,
            phone: person.phone1,
            code: this.code(),
            gender: person.gender,
            birthdate: person.dateOfBirth,
            zipCode: person.zipCode,
          }),
        ).catch(async (failure) => {
          if (!(await this.cards.isDoneAnyway('clubkzBalance', 1))) throw failure;
        });
        return true;
      },
      {
        explain: async (failure) => {
          if (await this.sessionEnd.handle(failure)) return;
          const text = this.failures.getErrorMsg(failure);
          this.refusal.set(text);
          void this.alerts.accept('', text);
        },
      },
    );
    if (!activated) return;
    // The customer is a member now, even if the new data can't be read.
    await this.servers.ask(() => this.cards.readPerson());
    await this.page.close({ from: 'registroClubkzRewards' });
  }

  protected async onClickReenviarMensaje(): Promise<void> {
    await this.servers.ask(async () => {
      await firstValueFrom(this.api.sendOTPClubkzRewards(this.params().person.phone1));
      this.code.set('');
      this.refusal.set('');
    });
  }
}
