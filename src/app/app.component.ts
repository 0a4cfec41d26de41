import { Component, inject } from '@angular/core';
import { IonApp, IonMenu, IonNav } from '@ionic/angular';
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
  protected readonly rootPage = this.startUp.rootPage;

  constructor() {
    void this.startUp.begin();
  }
}
