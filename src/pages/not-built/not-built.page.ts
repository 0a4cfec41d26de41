import { Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular';
import { PageStack } from '@services/foundation/navigation';

/** Stands in for every screen that isn't built yet. */
@Component({
  selector: 'page-not-built',
  imports: [IonContent],
  template: `<ion-content
    ><h1 class="title">Esta pantalla aún no está lista</h1>
    <button class="main" (click)="nav?.pop()">Volver</button></ion-content
  >`,
})
export class NotBuiltPage {
  readonly params = input<object>({});
  protected readonly nav = inject(PageStack, { optional: true });
}
