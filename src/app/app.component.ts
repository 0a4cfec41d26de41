import { Component } from '@angular/core';
import { IonApp, IonNav } from '@ionic/angular';
import { PageStack } from '@services/foundation/navigation';

@Component({
  selector: 'app-root',
  imports: [IonApp, IonNav, PageStack],
  template: `<ion-app><ion-nav pageStack="TiendaV4Page" /></ion-app>`,
})
export class AppComponent {}
