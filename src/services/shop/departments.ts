import { computed, inject, Injectable, signal } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import type { CatalogGroupView, CategoriesAnswer } from '@services/api/records/catalogue';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import { isValid } from '@services/foundation/values';
import { catchError, map, type Observable, of, switchMap } from 'rxjs';
import { categoriesMenu } from './categories-menu';

const keyOf = (storeId: unknown) => `categories-${storeId}`;

/** The departments of each chain, for the store's home and the side menu. */
@Injectable({ providedIn: 'root' })
export class Departments {
  private readonly api = inject(ApiResourcesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly storage = inject(KeyValueStorage);
  private readonly translate = inject(TranslateProvider);
  /** The levels of the side menu's category list, by store id. */
  private readonly menus = signal<Record<string, CatalogGroupView[]>>({});
  /** Those of the chain that the customer is in. Empty until its departments are loaded. */
  readonly slidesCategories = computed(() => this.menus()[String(this.globalVars.storeId)] ?? []);

  /**
   * Emits the chain's departments each time that the server sends them, or those that are stored on the phone if it
   * fails. Null: there are none.
   */
  load(storeId = String(this.globalVars.storeId)): Observable<CatalogGroupView[] | null> {
    const stored = () => this.storage.get<CategoriesAnswer>(keyOf(storeId));
    return this.api.findTopCategories(storeId).pipe(
      catchError(() => of(null)),
      switchMap((answer) => {
        if (!isValid(answer?.catalogGroupView)) return stored();
        void this.storage.set(keyOf(storeId), answer);
        return of(answer);
      }),
      map((answer) => answer && this.take(answer, storeId)),
    );
  }

  /** Returns a department of the current chain as the server sent it, with all its categories. */
  async find(id: string): Promise<CatalogGroupView | undefined> {
    const stored = await this.storage.get<CategoriesAnswer>(keyOf(this.globalVars.storeId));
    return stored?.catalogGroupView?.find((category) => category.uniqueID === id);
  }

  /** Leaves out the departments that the dictionary excludes. */
  private take(answer: CategoriesAnswer, storeId: string): CatalogGroupView[] {
    const excluded = (this.translate.setting(`excludes-categoria-id-${storeId}`) ?? '').split(',');
    const list = (answer.catalogGroupView ?? []).filter((category) => !excluded.includes(category.uniqueID));
    const top = { ...answer, catalogGroupView: list } as CatalogGroupView;
    const menu = categoriesMenu(top, this.translate.instant('todos'));
    this.menus.update((menus) => ({ ...menus, [storeId]: menu }));
    return list;
  }
}
