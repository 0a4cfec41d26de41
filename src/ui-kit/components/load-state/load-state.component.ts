import { booleanAttribute, Component, computed, effect, inject, input, output } from '@angular/core';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { ChainProvider } from '@services/shop/chain';
import { TranslatePipe } from '../../pipes/translate.pipe';

/**
 * Shows a placeholder while content is loading, and a message when there is none or when loading has failed, with a
 * button to try again. Without a connection it says so, and emits `retry` by itself when the connection is back.
 *
 *     <load-state [state]="…" empty="no-hay-noticias" (retry)="load()"> …placeholder… </load-state>
 */
@Component({
  selector: 'load-state',
  imports: [TranslatePipe],
  template: `@if (state() === 'loading') {
      <ng-content />
    } @else if (state() !== 'shown') {
      <div class="empty" [class.small]="small()" role="status">
        @if (!small()) {
          <img [src]="picture()" alt="" width="210" height="158" />
        }
        <h2 [class]="small() ? 'sub' : 'title'">{{ text() | translate }}</h2>
        @if (state() === 'failed') {
          <button type="button" class="btn mid soft" (click)="retry.emit()">Intentar de nuevo</button>
        } @else if (hint()) {
          <p class="sub">{{ hint() | translate }}</p>
        }
      </div>
    }`,
  styles: `
    .empty {
      padding: var(--s6) var(--gutter);
    }
    .small {
      justify-items: start;
      padding: 0 var(--gutter);
      text-align: left;
    }
    :host-context(:is(.card, .form)) .small {
      padding: 0;
    }
    .btn {
      margin-top: var(--s3);
    }
  `,
})
export class LoadStateComponent {
  readonly state = input.required<'loading' | 'shown' | 'empty' | 'failed'>();
  /** The text when there is no content, and a line below it. */
  readonly empty = input('');
  readonly hint = input('');
  /** Without a picture: for a section of a page. */
  readonly small = input(false, { transform: booleanAttribute });
  readonly retry = output<void>();

  private readonly globalVars = inject(GlobalVarsProvider);
  protected readonly picture = inject(ChainProvider).emptyPicture;
  private readonly offline = computed(() => this.state() === 'failed' && !this.globalVars.isConnectNetwork);
  protected readonly text = computed(() => {
    if (this.state() === 'empty') return this.empty();
    return this.offline() ? 'fallo-conexion-a-internet' : 'ha-ocurrido-algo-inesperado';
  });

  constructor() {
    let wasOffline = false;
    effect(() => {
      if (wasOffline && this.state() === 'failed' && this.globalVars.isConnectNetwork) this.retry.emit();
      wasOffline = this.offline();
    });
  }
}
