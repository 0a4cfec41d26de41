import { Component } from '@angular/core';
import { IonMenu } from '@ionic/angular/ion-menu';
import { ChatButtonComponent } from './chat-button.component';
import { SideMenuComponent } from './side-menu/side-menu.component';

/** The side menu and the chat button. They are loaded with the first store page. */
@Component({
  selector: 'store-frame',
  imports: [ChatButtonComponent, IonMenu, SideMenuComponent],
  template: ` <ion-menu menuId="menu-principal" contentId="ion-view-container-root" type="overlay" aria-label="Menú">
      <side-menu />
    </ion-menu>
    <chat-button />`,
  styles: `
    ion-menu {
      --background: var(--card);
    }
    ion-menu::part(container) {
      --width: calc(12rem + 94px);
      --max-width: min(100% - 36px, 360px);
      border-radius: 0 var(--r-l) var(--r-l) 0;
      box-shadow: var(--float);
    }
    ion-menu::part(backdrop) {
      background: var(--scrim);
    }
  `,
})
export class StoreFrameComponent {}
