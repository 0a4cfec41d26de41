import { Injectable } from '@angular/core';

type Handler = () => unknown;

/**
 * The phone's own back button. Open alerts, modals and the side menu take it first;
 * then the screen that asked for it last, else the app's own way back.
 */
@Injectable({ providedIn: 'root' })
export class BackButton {
  private handlers: Handler[] = [];

  constructor() {
    document.addEventListener('ionBackButton', (event) => {
      const { register } = (event as CustomEvent<{ register(priority: number, handler: Handler): void }>).detail;
      const handler = this.handlers.at(-1);
      if (handler) register(10, handler);
    });
  }

  /** Gives the button to the handler until the answered function is called. */
  take(handler: Handler): () => void {
    this.handlers.push(handler);
    return () => (this.handlers = this.handlers.filter((other) => other !== handler));
  }
}
