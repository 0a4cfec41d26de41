import { inject, Injectable } from '@angular/core';
import { Analytics } from '@platform/analytics';
import { AppConfigProvider } from './config';
import { GlobalVarsProvider } from './global-vars';
import { TranslateProvider } from './translate';

type Fields = Record<string, unknown>;

const LONGEST_NAME = 40;
const LONGEST_VALUE = 100;

/**
 * Base class of the analytics events. Sends only events that the analytics service accepts, and only if they are
 * switched on.
 */
@Injectable()
export class GtmProvider {
  private readonly analytics = inject(Analytics);
  private readonly config = inject(AppConfigProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly translate = inject(TranslateProvider);
  /** Fields that are added to every event of this instance. */
  private payload: Fields = {};

  setPayload(fields: Fields): void {
    this.payload = { ...this.payload, ...fields };
  }

  /** Returns the name of the current chain. */
  getNameUne(): string {
    return this.translate.instant(`une-nombre-${this.globalVars.storeId}`);
  }

  logEvent(name: string, payload: Fields = {}, clearAfter = false): void {
    if (!this.translate.isActive('activo-tag-gtm')) return this.trace('Taggeo con Gtm inactivo');
    if (!this.isValidNameEvent(name)) return this.trace('invalidNameEvent', name);
    if (!this.isValidPayload(payload)) return this.trace('invalidPayload', payload);
    const sent = { ...this.payload, ...payload };
    this.analytics.logEvent(name, sent);
    this.trace('logEvent', name, sent);
    if (clearAfter) this.payload = {};
  }

  isValidNameEvent(name: string): boolean {
    return !name.includes('.') && name.length > 1 && name.length <= LONGEST_NAME;
  }

  isValidPayload(payload: Fields): boolean {
    return Object.entries(payload).every(([key, value]) => {
      const length = String(value ?? '').length;
      return key.length >= 1 && key.length <= LONGEST_NAME && length >= 1 && length <= LONGEST_VALUE;
    });
  }

  private trace(...values: unknown[]): void {
    if (this.config.env.miscellaneous.debug) console.info('GtmProvider', ...values);
  }
}

/** An event with a fixed name. It always includes the name of the chain. */
abstract class ChainEvent extends GtmProvider {
  protected abstract readonly event: string;

  log(fields: Fields = {}): void {
    fields['nombre_une'] = this.getNameUne();
    this.logEvent(this.event, fields);
  }
}

/** The app found out that the customer is inside a store. */
@Injectable({ providedIn: 'root' })
export class EventViewComponentUseCase extends ChainEvent {
  protected readonly event = 'view_component_qr';
}

/** The customer tapped the button for scanning codes in a store. */
@Injectable({ providedIn: 'root' })
export class EventClickComponentQRUseCase extends ChainEvent {
  protected readonly event = 'click_component_qr';
}

/** The customer opened a product by scanning its code in a store. */
@Injectable({ providedIn: 'root' })
export class EventActionScanProductQRUseCase extends ChainEvent {
  protected readonly event = 'action_scan_product_qr';
}
