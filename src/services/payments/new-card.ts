import { inject, Injectable } from '@angular/core';
import { CardGateway, type CardForSession } from '@platform/card-gateway';
import type { Order } from '@services/api/records/cart';
import type { OnlineStoreSettings } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { LoaderProvider } from '@services/foundation/loader';
import { TranslateProvider } from '@services/foundation/translate';
import {
  from,
  ignoreElements,
  map,
  merge,
  type Observable,
  switchMap,
  take,
  tap,
  throwError,
  timeout,
  timer,
} from 'rxjs';

const SLOW_MS = 10_000;
const LONGEST_MS = 31_000;

/** Sends a new bank card to the gateway, straight from the phone, so that our servers never see it. */
@Injectable({ providedIn: 'root' })
export class NewCard {
  private readonly api = inject(ApiResourcesProvider);
  private readonly gateway = inject(CardGateway);
  private readonly loader = inject(LoaderProvider);
  private readonly translate = inject(TranslateProvider);

  /** Returns the id of the gateway's session that holds the card. A response after a failure is ignored. */
  send(
    card: Omit<CardForSession, 'sessionId' | 'apiVersion'>,
    order: Order,
    store: OnlineStoreSettings | null,
  ): Observable<string> {
    const apiVersion = (store?.['wc.url.banamex.evo'] ?? '69').split('/').pop()!;
    const failure = () => this.translate.instant('error-actualizar-sesion-banamex');
    const slow = timer(SLOW_MS).pipe(
      tap(() => this.loader.setContent(this.translate.instant('tardando-mas-tiempo-de-lo-esperado'))),
      ignoreElements(),
    );
    return this.api.createSessionBanamex(order, apiVersion).pipe(
      switchMap(({ session }) => {
        if (!session?.id) throw failure();
        const answer = from(this.gateway.updateSession({ ...card, sessionId: session.id, apiVersion })).pipe(
          map((taken) => {
            if (!taken) throw failure();
            return session.id;
          }),
        );
        return merge(answer, slow).pipe(take(1));
      }),
      timeout({ first: LONGEST_MS, with: () => throwError(failure) }),
    );
  }
}
