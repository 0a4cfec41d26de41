import { Injectable } from '@angular/core';
import { settings } from '../../settings';

const { hosts, broker } = settings;

/** The build configuration. It doesn't change while the app runs. Services inject it as `AppConfigProvider`. */
export const environment = {
  /** Shown beside the version when it isn't "PROD". */
  mode: 'PROD',
  miscellaneous: {
    debug: false,
    /** Delete the phone's cookies after every request. */
    clearCookies: true,
    /** Don't send the log to the server. */
    disabledLogAjax: false,
  },
  ecommerce: {
    urlWcs: `${hosts.commerce}wcs/resources/store/`,
    urlSearch: `${hosts.search}search/resources/store/`,
    urlEcommerce: hosts.commerce,
    langId: '-5',
  },
  resources: {
    imgQa: false,
    urlImgCatalog: hosts.images,
  },
  facebook: { urlApi: `${hosts.socialGraph}/v13.0/me` },
  versiones: { menu: 'v3.7.0', webAppApi: 'v1/', webAppApiPasarela: 'v1/' },
  onesignal: { appId: settings.pushAppId },
  kzQr: { urlApi: `${hosts.qr}/index.php/api/` },
  webapp: {
    urlApi: `${hosts.webServices}/api/`,
    urlApiPasarela: `${hosts.webServices}/pasarela/pagos/`,
    urlConfigLog: `${hosts.webServices}/api/v1/config_log.json`,
    urlLog: `${hosts.webServices}/api/v1/log`,
  },
  microservicios: { vantrel: hosts.microservices },
  mqtt: {
    broker: broker.host,
    port: broker.port,
    ssl: broker.ssl,
    username: broker.username,
    password: broker.password,
    /** Seconds. */
    timeout: '10',
  },
  /** Milliseconds. */
  time: { outRequest: 30_000 },
  paypal: { paymentExecute: `${hosts.paypal}/v1/payments/payment/{paymentId}/execute` },
};
export type Environment = typeof environment;

@Injectable({ providedIn: 'root' })
export class AppConfigProvider {
  readonly env: Environment = environment;
}
