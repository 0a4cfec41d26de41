import { Injectable } from '@angular/core';
import { reactive } from '@services/foundation/reactive';

type Style = Readonly<Record<string, string>>;

/** Inline styles of placeholders and of a few screens. A record that one screen replaces changes for all. */
@Injectable({ providedIn: 'root' })
export class StylesProvider {
  readonly ionListItemValeActivo: Style = { color: 'transparent', height: '1.8rem' };
  readonly onListItemValeActivoH2: Style = { color: 'transparent', height: '1.8rem', width: '55%' };

  readonly h2BlockNotiicia: Style = { height: '1.7rem', width: '100%' };
  readonly pBLockNoticia: Style = { height: '1.7rem', width: '35%' };
  readonly imgBlockNoticia: Style = { height: '52px', width: '52px' };
  readonly descriptionBlockCupon: Style = { 'white-space': 'normal' };

  readonly blocksItemsScroll: Style = { height: '32px', width: '100%', position: 'relative', 'z-index': '2' };

  favoritosLoadingTitle: Style = {
    'background-color': 'var(--line)',
    float: 'left',
    'margin-left': '15px',
    'margin-bottom': '8px',
    height: '1.7rem',
    width: '70%',
  };
  favoritosLoadingSubtitle: Style = {
    display: 'block',
    'background-color': 'var(--line)',
    float: 'left',
    'margin-left': '15px',
    'margin-bottom': '10px',
    height: '1.7rem',
    width: '25%',
  };
  favoritosLoadingImage: Style = {
    'background-color': 'var(--line)',
    float: 'right',
    height: '52px',
    width: '52px',
    position: 'absolute',
    top: '15px',
    right: '15px',
  };
  /** Lifts the coupon wallet's button above the tab bar. The wallet sets it when it opens. */
  btnAgregarCupon: Style | undefined = undefined;

  constructor() {
    reactive(this);
  }
}
