import { type EnvironmentProviders, makeEnvironmentProviders, provideAppInitializer } from '@angular/core';
import { AngularDelegate, ConfigToken } from '@ionic/angular/common';
import { initialize } from '@ionic/core/components';

/**
 * The screen framework without its router, which this app doesn't use: the framework's own
 * `provideIonicAngular` does the same but brings the router along, a tenth of the first load.
 */
export function provideIonic(): EnvironmentProviders {
  const config = {
    useSetInputAPI: true,
    backButtonText: '',
    hardwareBackButton: true,
    animated: !matchMedia('(prefers-reduced-motion: reduce)').matches,
  };
  return makeEnvironmentProviders([
    { provide: ConfigToken, useValue: config },
    provideAppInitializer(() => {
      document.documentElement.classList.add('ion-ce');
      initialize(config);
      unlockWhenAllIsClosed();
    }),
    AngularDelegate,
  ]);
}

/**
 * What lies over the pages locks them: no scrolling, nothing for screen readers. When two such things close
 * at the same moment, the framework forgets to take the lock off.
 */
function unlockWhenAllIsClosed(): void {
  const unlock = () => {
    if (document.querySelector('ion-alert, ion-loading, ion-modal, ion-popover, ion-menu.show-menu')) return;
    document.body.classList.remove('backdrop-no-scroll');
    document.getElementById('ion-view-container-root')?.removeAttribute('aria-hidden');
  };
  for (const kind of ['Alert', 'Loading', 'Modal', 'Popover']) {
    // The element itself leaves the page just after its event.
    document.addEventListener(`ion${kind}DidDismiss`, () => setTimeout(unlock));
  }
}
