import { inject, Injectable } from '@angular/core';
import { Analytics } from '@platform/analytics';
import type { KeyValueStorage } from '@platform/key-value-storage';
import { AppConfigProvider } from './config';
import { AppConstants } from './constants';

export const PERFORMANCE_LOG_KEY = 'logs-perfomance';

/** Names of the measurements. Each dot starts a nested record in the stored log. */
export const PerformanceMeasures = {
  CARGA_APP: {
    TOTAL: 'CARGA_APP.TOTAL',
    DICC: 'CARGA_APP.DICC',
    CSS: 'CARGA_APP.CSS',
    CONTENIDO_DINAMICO: 'CARGA_APP.CONTENIDO_DINAMICO',
    MQTT: 'CARGA_APP.MQTT',
    GET_DICC: 'CARGA_APP.GET_DICC',
  },
  EDITAR_PRODUCTO: {
    EDITAR: 'EDITAR_PRODUCTO.EDITAR',
    ELIMINAR: 'EDITAR_PRODUCTO.ELIMINAR',
    INTERFAZ: 'EDITAR_PRODUCTO.INTERFAZ',
  },
  PRODUCTOS: {
    DE_FILTROS: { INTERFAZ: 'PRODUCTOS.DE_FILTROS.INTERFAZ', CONTENIDO: 'PRODUCTOS.DE_FILTROS.CONTENIDO' },
  },
  FILTROS: { INTERFAZ: 'FILTROS.INTERFAZ' },
  METODO_PAGO: { PAYPAL: { SET_EXPRESSCHECKOUT: 'METODO_PAGO.PAYPAL.SET_EXPRESSCHECKOUT' } },
} as const;

interface Durations {
  [part: string]: number | Durations;
}

/**
 * Measures how long parts of the app take, if the build has this switched on. Stores the first duration of each
 * measurement.
 */
export class MPerformanceProvider {
  static measures: Record<string, number> = {};
  /** Set when the app starts. Without it, durations are only written to the console. */
  static storage: KeyValueStorage | null = null;
  /** Store the latest duration of each measurement instead of the first. */
  static replaceLog = false;

  static start(name: string): void {
    if (AppConstants.M_PERFORMANCE_ENABLED) this.measures[name] = performance.now();
  }

  static measure(name: string): void {
    if (!AppConstants.M_PERFORMANCE_ENABLED) return;
    const start = this.measures[name];
    if (start === undefined) return console.info('MPerformanceProvider.startT', name, 'no está definido');
    delete this.measures[name];
    const elapsed = performance.now() - start;
    console.info('MPerformanceProvider', name, elapsed, 'ms');
    void this.keep(name, elapsed);
  }

  private static async keep(name: string, elapsed: number): Promise<void> {
    if (!this.storage) return console.info('Storage no está defino, no fue posible guardar los logs');
    try {
      const log = (await this.storage.get<Durations>(PERFORMANCE_LOG_KEY)) ?? {};
      const parts = name.split('.');
      const last = parts.pop()!;
      const place = parts.reduce((record, part) => (record[part] ??= {}) as Durations, log);
      if (this.replaceLog || place[last] === undefined) place[last] = elapsed;
      await this.storage.set(PERFORMANCE_LOG_KEY, log);
    } catch {
      console.info('Ha ocurrido un error en storage');
    }
  }
}

/** Starts and stops traces. The analytics service measures how long they take. */
@Injectable({ providedIn: 'root' })
export class LogPerfomanceProvider {
  private readonly analytics = inject(Analytics);
  private readonly prefix = inject(AppConfigProvider).env.miscellaneous.debug ? 'debug_' : '';

  startTrace(name: string): void {
    this.analytics.startTrace(this.prefix + name).catch(console.info);
  }
  stopTrace(name: string): void {
    this.analytics.stopTrace(this.prefix + name).catch(console.info);
  }
}
