import { Component, computed, inject } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { IonNav } from '@ionic/angular/ion-nav';
import { PageStack } from '@services/foundation/navigation';
import { StoreTabsProvider } from '@services/foundation/store-tabs';
import { ClickStopPropagationDirective } from '@ui-kit/directives/click-stop-propagation.directive';
import { StartUp } from './start-up';
import { StoreFrameComponent } from './store-frame.component';

@Component({
  selector: 'app-root',
  imports: [IonApp, IonNav, PageStack, ClickStopPropagationDirective, StoreFrameComponent],
  templateUrl: './app.component.html',
  styleUrl: './app.component.css',
})
export class AppComponent {
  private readonly storeTabs = inject(StoreTabsProvider);
  protected readonly rootPage = inject(StartUp).rootPage;
  /** The page that was opened by its URL can have the menu too. */
  protected readonly inStore = computed(
    () => this.storeTabs.entered() || this.rootPage()?.page !== this.rootPage()?.instead,
  );
}
