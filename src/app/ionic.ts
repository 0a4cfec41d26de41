import { type EnvironmentProviders, makeEnvironmentProviders, provideAppInitializer } from '@angular/core';
import { AngularDelegate, ConfigToken } from '@ionic/angular/common';
import type { AnimationBuilder } from '@ionic/core';
import { initialize, iosTransitionAnimation, mdTransitionAnimation } from '@ionic/core/components';

/**
 * Sets up Ionic without its router, which this app doesn't use. Ionic's own `provideIonicAngular` does the same, but
 * includes the router, and that would be a tenth of the first load.
 */
export function provideIonic(): EnvironmentProviders {
  const config = {
    useSetInputAPI: true,
    backButtonText: '',
    hardwareBackButton: true,
    animated: !matchMedia('(prefers-reduced-motion: reduce)').matches,
    // Loads the animations between pages at the start. By default the first change of page would wait for them.
    navAnimation: ((element, options) =>
      (options.mode === 'ios' ? iosTransitionAnimation : mdTransitionAnimation)(element, options)) as AnimationBuilder,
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
 * While an overlay is open, Ionic prevents scrolling and hides the pages from screen readers. When two overlays close
 * at the same moment, Ionic forgets to undo this, so it is done here.
 */
function unlockWhenAllIsClosed(): void {
  const unlock = () => {
    if (document.querySelector('ion-alert, ion-loading, ion-modal, ion-popover, ion-menu.show-menu')) return;
    document.body.classList.remove('backdrop-no-scroll');
    document.getElementById('ion-view-container-root')?.removeAttribute('aria-hidden');
  };
  for (const kind of ['Alert', 'Loading', 'Modal', 'Popover']) {
    // The element is removed from the page just after the event.
    document.addEventListener(`ion${kind}DidDismiss`, () => setTimeout(unlock));
  }
}
