import { Injectable } from '@angular/core';
import type { PersonContact } from '@services/api/records/address';
import type { CatalogGroupView } from '@services/api/records/catalogue';
import type { LogonCredentials, Person, PersonWebApp } from '@services/api/records/person';
import type { PhysicalStore, Position, StoreId } from '@services/api/records/store';
import type { PageStack } from './navigation';
import type { PageName } from './page-names';
import { reactive } from './reactive';

export type { PersonWebApp };

/** A page that the store home opens as soon as it stands. */
export interface PushNavigationRequest {
  /** Null for the home itself. */
  goTo: 'DetalleProductoV4Page' | 'NoticiaV4Page' | 'ProductosV4Page' | null;
  data: { storeId?: StoreId; id?: string; noticia?: unknown; searchTerm?: string };
}

/**
 * What the whole app knows while it runs. Nothing here is stored: who changes a field also keeps its stored copy.
 * Every field is a plain property that templates may read. Fields without a value yet are set to
 * `undefined` on purpose, as only fields that exist are watched.
 */
@Injectable({ providedIn: 'root' })
export class GlobalVarsProvider {
  // The chain in use; `ChainProvider` switches it
  storeId: StoreId | undefined = undefined;
  catalogId = '';
  /** "1" shows what sells online. */
  ventaEnLinea: string | null = null;

  // The session
  /** A registered user is signed in. */
  logged = false;
  /** The signed-in customer; for a guest only his `userId`. */
  person: Person | null | undefined = undefined;
  personWebApp: PersonWebApp | null = {};
  direcciones: PersonContact[] | null | undefined = undefined;
  /** What was typed at the last sign-in, for the biometric one that may follow. */
  usuarioInicioSesion: Partial<LogonCredentials> = {};
  enabledPuntos = reactive({ puntosKzVale: false, payment: false, rewards: false });

  // The installation and its connection
  /** The end of every versioned dictionary key. */
  versionApp = '';
  firstLaunch: Date | undefined = undefined;
  isConnectNetwork = false;
  connectedMqtt = false;
  habilitarCache = true;
  currentCoords: Position | null = null;

  // Copies from the dictionary
  errorGenerico = 'Ha ocurrido algo inesperado';
  /** The script of extra product content: "0" while unknown, empty for none. */
  syndigoSrc = '0';
  qrActivo = false;
  optionsSexo: { selectedValue: string; items: { text: string; value: string }[] } | undefined = undefined;

  // Forms
  readonly maxLengthForms = {
    firstName: 30,
    firstLastName: 40,
    secondLastName: 40,
    phone1: 10,
    logonId: 241,
    calle: 35,
    numExt: 10,
    colonia: 40,
    numInt: 10,
    zipCode: 5,
    rfc: 16,
    nickName: 128,
  };

  // Stacks of pages, and views to return to
  /** The stack of the tab on show. */
  navCtrlInTabs: PageStack | undefined = undefined;
  /** The store tab's stack. */
  navCtrlTabs: PageStack | undefined = undefined;
  /** The stack that the chain chooser stands on. */
  navCtrlTiendaPrincipal: PageStack | undefined = undefined;
  viewCtrlPop: unknown = undefined;
  viewCtrlMiCuenta: unknown = null;
  viewCtrlEstadoCuentaClubkz: unknown = null;
  viewCtrlOrdenPage: unknown = null;

  // What screens leave for each other
  /** The store home loads its content anew when it is next entered. */
  reloadContent = true;
  propParamsPush: PushNavigationRequest | null = null;
  /** False while a gateway takes a payment: nothing may then leave the order summary. */
  returnToRoot = true;
  /** The page that opened the product list. */
  origenPage: PageName | null = null;
  /** The category that the category list shows when the product list returns to it. */
  returnCategoria: CatalogGroupView | null = null;
  /** The way down to the category on show, top category first. */
  categorias: CatalogGroupView[] = [];
  /** The levels of the side menu's category list. */
  slidesCategories: CatalogGroupView[] = [];
  /** The store that the customer stands in. */
  physicalStore: PhysicalStore | undefined = undefined;
  showBadgeNotification = false;

  // The start, and a measured height in pixels
  /** The start-up content is on show. */
  hideAnimateContent = false;
  heightTabs = 0;

  constructor() {
    reactive(this);
  }
}
