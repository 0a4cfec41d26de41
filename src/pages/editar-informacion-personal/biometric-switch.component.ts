import { Component, computed, inject, type OnInit, signal } from '@angular/core';
import { Device } from '@platform/device';
import { SIMPLE_ALERT_OK, SimpleAlertProvider } from '@services/foundation/alerts';
import { BiometricAccess, type BiometricType } from '@services/foundation/biometric-access';
import { NavigationProvider } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

/** Android and iOS have different names for signing in with fingerprint or face. */
const TEXTS = {
  android: {
    Face: {
      label: 'iniciar-con-reconocimiento-facial',
      off: 'desactivar-el-reconocimiento-facial',
      question: 'el-registro-del-reconocimiento-facial-para-iniciar-sera-eliminado-deseas-continuar',
    },
    Touch: {
      label: 'iniciar-con-tu-huella-digital',
      off: 'desactivar-el-escaner-de-huella-digital',
      question: 'el-registro-de-la-huella-digital-para-iniciar-sera-eliminado-deseas-continuar',
    },
  },
  ios: {
    Face: {
      label: 'iniciar-con-face-id',
      off: 'desactivar-el-face-id',
      question: 'el-registro-del-face-id-para-iniciar-sera-eliminado-deseas-continuar',
    },
    Touch: {
      label: 'iniciar-con-touch-id',
      off: 'desactivar-el-touch-id',
      question: 'el-registro-del-touch-id-para-iniciar-sera-eliminado-deseas-continuar',
    },
  },
};

/**
 * A switch to sign in with fingerprint or face. Hidden when the phone can't do that, or when it is set up for another
 * user.
 */
@Component({
  selector: 'biometric-switch',
  imports: [TranslatePipe],
  template: `@if (texts(); as texts) {
    <label>
      {{ texts.label | translate }}
      <input
        type="checkbox"
        role="switch"
        [checked]="on()"
        [disabled]="asking()"
        (change)="onChangeToggleTouch(!on())"
      />
    </label>
  }`,
  styles: `
    :host {
      display: contents;
    }
    label {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--s4);
      min-height: 60px;
      padding: var(--s2) var(--s4);
      border-radius: var(--r-s);
      background: var(--card);
      box-shadow: inset 0 0 0 1.5px var(--line);
      font-weight: var(--medium);
      overflow-wrap: anywhere;
      hyphens: auto;
    }
  `,
})
export class BiometricSwitchComponent implements OnInit {
  private readonly access = inject(BiometricAccess);
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly system = inject(Device).isIos ? 'ios' : 'android';
  private readonly translate = inject(TranslateProvider);

  private readonly type = signal<BiometricType | null>(null);
  protected readonly texts = computed(() => this.type() && TEXTS[this.system][this.type()!]);
  protected readonly on = signal(false);
  protected readonly asking = signal(false);

  ngOnInit(): void {
    void this.load();
  }

  async load(): Promise<void> {
    const { access } = this;
    const [type, active, others] = await Promise.all([access.type(), access.isActivated(), access.isOthers()]);
    this.on.set(active);
    this.type.set(others ? null : type);
  }

  /** The switch stays where the user has put it while they answer the question. */
  protected async onChangeToggleTouch(on: boolean): Promise<void> {
    this.on.set(on);
    this.asking.set(true);
    this.on.set(await (on ? this.activate() : this.keep()));
    this.asking.set(false);
  }

  private async activate(): Promise<boolean> {
    if (!this.access.ownCredentials()) {
      await this.alerts.accept('', this.translate.instant('error-msj-repetir-proceso-biometrico'));
      return false;
    }
    const { data } = await this.navigation.openModal('ActivaTouchIdPage');
    return !!data?.activated;
  }

  private async keep(): Promise<boolean> {
    const { off, question } = this.texts()!;
    const answer = await this.alerts.cancelOk(this.translate.instant(off), this.translate.instant(question));
    if (answer !== SIMPLE_ALERT_OK) return true;
    await this.access.forget();
    return false;
  }
}
