import { Component, computed, inject } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { IonNav } from '@ionic/angular/ion-nav';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { PageStack } from '@services/foundation/navigation';
import { ClickStopPropagationDirective } from '@ui-kit/directives/click-stop-propagation.directive';
import { ChatButtonComponent } from './chat-button.component';
import { MainMenuComponent } from './side-menu/main-menu.component';
import { StartUp } from './start-up';

@Component({
  selector: 'app-root',
  imports: [IonApp, IonNav, PageStack, ChatButtonComponent, ClickStopPropagationDirective, MainMenuComponent],
  templateUrl: './app.component.html',
  styleUrl: './app.component.css',
})
export class AppComponent {
  private readonly globalVars = inject(GlobalVarsProvider);
  protected readonly rootPage = inject(StartUp).rootPage;
  protected readonly inStore = computed(() => !!this.globalVars.navCtrlTabs);
}
