import { Component, computed, inject, model } from '@angular/core';
import { Device } from '@platform/device';
import { Permissions } from '@platform/permissions';
import { Pictures } from '@platform/pictures';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TapticEngineProvider } from '@services/foundation/haptics';
import { SettingsPrompt } from '@services/foundation/settings-prompt';
import { TranslateProvider } from '@services/foundation/translate';
import { imageOperations } from '@services/shop/images';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { ImageViewerController } from '@ui-kit/components/image-viewer/image-viewer';
import { Pickers } from '@ui-kit/components/picker/pickers';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

/** Shows the user's photo and lets them choose another one. */
@Component({
  selector: 'profile-photo',
  imports: [IconComponent, TranslatePipe],
  template: `<button class="portrait" aria-label="Ver foto" [disabled]="!isOwn()" (click)="verFotoPerfil(image)">
      <img class="foto-perfil-editar" [src]="picture()" alt="" #image />
      @if (isOwn()) {
        <span><app-icon name="camera" small /></span>
      }
    </button>
    <button class="act" (click)="editarFoto()">{{ 'cambiar-foto' | translate }}</button>`,
  host: { class: 'under-bar person' },
})
export class ProfilePhotoComponent {
  /** The new photo, which is sent when the form is saved. Empty when none is chosen. */
  readonly photo = model('');

  private readonly alerts = inject(SimpleAlertProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly haptics = inject(TapticEngineProvider);
  private readonly images = imageOperations();
  private readonly isAndroid = inject(Device).isAndroid;
  private readonly permissions = inject(Permissions);
  private readonly pickers = inject(Pickers);
  private readonly pictures = inject(Pictures);
  private readonly settingsPrompt = inject(SettingsPrompt);
  private readonly translate = inject(TranslateProvider);
  private readonly viewer = inject(ImageViewerController);

  protected readonly picture = computed(() => this.photo() || this.images.getImgPerfil(this.globalVars.personWebApp));
  protected readonly isOwn = computed(() => this.picture() !== this.images.getImgPerfil());

  private busy = false;

  protected verFotoPerfil(image: HTMLImageElement): Promise<void> {
    return this.once(() => this.viewer.create(image).present());
  }
  protected editarFoto(): Promise<void> {
    return this.once(() => this.choosePhoto());
  }

  /** Ignores further taps until `open` has finished. */
  private async once(open: () => Promise<void>): Promise<void> {
    if (this.busy) return;
    this.busy = true;
    await open().finally(() => (this.busy = false));
  }

  private async choosePhoto(): Promise<void> {
    this.haptics.impact();
    const text = (key: string) => this.translate.instant(key);
    const source = await this.pickers.fromList({
      title: text('selecciona-donde-obtener-foto'),
      cancel: text('cancelar'),
      items: ['galeria-de-fotos', 'usar-camara'].map((key) => ({ text: text(key), value: key })),
    });
    if (!source) return;
    try {
      const photo = await (source.value === 'usar-camara' ? this.takePhoto() : this.pictures.fromLibrary());
      if (photo) this.photo.set(photo);
    } catch {
      // An iPhone shows a message of its own.
      if (this.isAndroid) void this.alerts.accept(text('ha-ocurrido-algo-inesperado'), '');
    }
  }

  private async takePhoto(): Promise<string | null> {
    if (await this.permissions.mayUseCamera()) return this.pictures.fromCamera();
    if (this.isAndroid) {
      await this.settingsPrompt.show(
        this.translate.instant('app-kz-ha-sido-denegada-para-acceder-tu-almacenamiento-o-camara'),
        this.translate.instant('te-gustaria-ir-a-la-configuracion-de-app-kz-para-permitir-acceso'),
        'app',
      );
    }
    return null;
  }
}
