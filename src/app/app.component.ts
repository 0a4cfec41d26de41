import { Component, computed, inject } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { IonMenu } from '@ionic/angular/ion-menu';
import { IonNav } from '@ionic/angular/ion-nav';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { PageStack } from '@services/foundation/navigation';
import { ClickStopPropagationDirective } from '@ui-kit/directives/click-stop-propagation.directive';
import { ChatButtonComponent } from './chat-button.component';
import { SideMenuComponent } from './side-menu/side-menu.component';
import { StartUp } from './start-up';

@Component({
  selector: 'app-root',
  imports: [IonApp, IonMenu, IonNav, PageStack, ChatButtonComponent, ClickStopPropagationDirective, SideMenuComponent],
  templateUrl: './app.component.html',
  styleUrl: './app.component.css',
})
export class AppComponent {
  private readonly startUp = inject(StartUp);
  private readonly globalVars = inject(GlobalVarsProvider);
  protected readonly rootPage = this.startUp.rootPage;
  /** Before a store is chosen the menu has nowhere to lead, and no swipe opens it. */
  protected readonly inStore = computed(() => !!this.globalVars.navCtrlTabs);

  constructor() {
    void this.startUp.begin();
  }
}
