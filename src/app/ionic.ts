import { type EnvironmentProviders, makeEnvironmentProviders, provideAppInitializer } from '@angular/core';
import { ModalController, PopoverController } from '@ionic/angular';
import { AngularDelegate, ConfigToken } from '@ionic/angular/common';
import { initialize } from '@ionic/core/components';

/**
 * The screen framework without its router, which this app doesn't use: the framework's own
 * `provideIonicAngular` does the same but brings the router along, a tenth of the first load.
 */
export function provideIonic(): EnvironmentProviders {
  const config = { useSetInputAPI: true, backButtonText: '', hardwareBackButton: true };
  return makeEnvironmentProviders([
    { provide: ConfigToken, useValue: config },
    provideAppInitializer(() => {
      document.documentElement.classList.add('ion-ce');
      initialize(config);
    }),
    AngularDelegate,
    ModalController,
    PopoverController,
  ]);
}
