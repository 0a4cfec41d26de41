import { Injectable } from '@angular/core';
import type { PersonContact } from '@services/api/records/address';
import type { CatalogGroupView } from '@services/api/records/catalogue';
import type { LogonCredentials, Person, PersonWebApp } from '@services/api/records/person';
import type { PhysicalStore, Position, StoreId } from '@services/api/records/store';
import type { PageStack } from './navigation';
import type { PageName } from './page-names';
import { reactive } from './reactive';

/** A page that the store home opens as soon as it is visible. */
export interface PushNavigationRequest {
  /** Null to stay on the store home. */
  goTo: 'DetalleProductoV4Page' | 'NoticiaV4Page' | 'ProductosV4Page' | null;
  data: { storeId?: StoreId; id?: string; searchTerm?: string };
}

/**
 * State that the whole app shares while it runs. Nothing here is stored on the phone: code that changes a field must
 * also update its stored copy, if there is one. Templates can read every field like a normal property. Fields without
 * an initial value are set to `undefined` explicitly, because only existing fields become reactive.
 */
@Injectable({ providedIn: 'root' })
export class GlobalVarsProvider {
  // The chain in use; `ChainProvider` switches it
  storeId: StoreId | undefined = undefined;
  catalogId = '';
  /** "1" if online sale is on. Only then does the app show prices and the cart button. */
  ventaEnLinea: string | null = null;

  // The session
  /** Whether a registered customer is signed in. */
  logged = false;
  /** The signed-in customer. For a guest, it holds only the `userId`. */
  person: Person | null | undefined = undefined;
  personWebApp: PersonWebApp | null = {};
  direcciones: PersonContact[] | null | undefined = undefined;
  /** The credentials that were entered at the last sign-in. Needed to set up biometric sign-in. */
  usuarioInicioSesion: Partial<LogonCredentials> = {};
  enabledPuntos = reactive({ puntosKzVale: false, payment: false, rewards: false });

  // The installation and its connection
  /** The version of the app. Dictionary keys that differ between versions end with it. */
  versionApp = '';
  firstLaunch: Date | undefined = undefined;
  isConnectNetwork = false;
  connectedMqtt = false;
  habilitarCache = true;
  currentCoords: Position | null = null;

  // Copies from the dictionary
  errorGenerico = 'Ha ocurrido algo inesperado';
  /** The URL of the script that shows extra product content. "0" until it is known, empty if there is none. */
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
    numInt: 10,
    zipCode: 5,
    rfc: 16,
    nickName: 128,
  };

  // Page stacks, and earlier pages to return to
  /** The stack with the page on which the customer chooses a chain. */
  navCtrlTiendaPrincipal: PageStack | undefined = undefined;
  viewCtrlPop: unknown = undefined;
  viewCtrlMiCuenta: unknown = null;
  viewCtrlEstadoCuentaClubkz: unknown = null;

  // Values that pages leave for each other
  /** If true, the store home loads its content again the next time it is shown. */
  reloadContent = true;
  propParamsPush: PushNavigationRequest | null = null;
  /** The page that opened the product list. */
  origenPage: PageName | null = null;
  /** The category that the category list shows when the user returns from the product list. */
  returnCategoria: CatalogGroupView | null = null;
  /** The path to the current category, from the top category down. */
  categorias: CatalogGroupView[] = [];
  /** The store that the customer is in, if their position was found to be close to one. */
  physicalStore: PhysicalStore | undefined = undefined;
  showBadgeNotification = false;

  // Start and layout
  /** True when the content of the first page is ready. Links that open the app wait for this. */
  hideAnimateContent = false;
  /** Height of the tab bar in pixels. */
  heightTabs = 0;

  constructor() {
    reactive(this);
  }
}
