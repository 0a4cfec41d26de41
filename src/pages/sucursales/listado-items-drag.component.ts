import { Component, computed, effect, ElementRef, inject, input, model, output, signal } from '@angular/core';
import { storeNameOf } from '@services/shop/nearest-store';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { ListEndComponent } from '@ui-kit/components/list-end/list-end.component';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { SafeHtmlPipe } from '@ui-kit/pipes/safe-html.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { PortionedList } from '@ui-kit/portioned-list';
import type { ShownStore } from './store-map';

/** How far a finger must move until it drags the list instead of tapping, in pixels. */
const DRAG = 8;
/** How far the list must be dragged until it opens or closes by itself, as a part of its height. */
const FAR = 0.1;

/** The list of stores over the map. It is hidden, half open or fully open, and the user can drag it up and down. */
@Component({
  selector: 'listado-items-drag',
  imports: [IconComponent, ListEndComponent, MoneyFormatPipe, SafeHtmlPipe, TranslatePipe],
  template: `<section
    class="drawer"
    [attr.aria-label]="'sucursales' | translate"
    [attr.inert]="show() ? null : ''"
    [class.whole]="whole()"
    [style.transform]="'translateY(' + shift() * 100 + '%)'"
    [style.transition-duration]="pulled() === null ? null : '0s'"
    (pointerdown)="hold($event)"
    (pointermove)="drag($event)"
    (pointerup)="rest()"
    (pointercancel)="rest()"
    (focusin)="reach($event)"
  >
    <button class="handle" aria-label="Cerrar la lista" (click)="show.set(false)"></button>
    <div class="scroller">
      <ul class="shops">
        @for (store of stores.items(); track store.chain.name + store.storeName) {
          <li>
            <button class="shop" (click)="chosen.emit(store)">
              <img [src]="store.chain.mark" [alt]="store.chain.name" />
              <span>
                <h2>
                  {{ nameOf(store) }}
                  @if (store.distance) {
                    <small>{{ store.distance | moneyFormat: '0.00' }}&nbsp;{{ 'km' | translate }}</small>
                  }
                </h2>
                <span class="sub" [innerHTML]="store.Attribute?.[0]?.value | safeHtml"></span>
                <span class="sub" [innerHTML]="store.telephone1 | safeHtml"></span>
              </span>
              <app-icon name="next" small />
            </button>
          </li>
        }
      </ul>
      <list-end [list]="stores" empty="" />
    </div>
  </section>`,
  styleUrl: './listado-items-drag.component.css',
})
export class ListadoItemsDragComponent {
  readonly items = input.required<ShownStore[] | null>();
  readonly show = model(false);
  readonly chosen = output<ShownStore>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly nameOf = storeNameOf;
  protected readonly stores = new PortionedList(this.items);

  protected readonly whole = signal(false);
  /** How far the list is dragged down, as a part of its height. Null when it isn't being dragged. */
  protected readonly pulled = signal<number | null>(null);
  protected readonly shift = computed(() => {
    const atRest = this.show() ? (this.whole() ? 0 : 0.5) : 1;
    return Math.min(1, Math.max(0, atRest + (this.pulled() ?? 0)));
  });
  private heldAt: number | null = null;

  constructor() {
    // However the list was closed, it opens half again, with the first stores.
    effect(() => {
      if (this.show()) return;
      this.scroller.scrollTop = 0;
      this.whole.set(false);
    });
  }

  private get scroller(): Element {
    return this.host.querySelector('.scroller')!;
  }

  /** When the list is fully open, only its handle drags it. A finger on the stores scrolls them. */
  protected hold({ clientY, target }: PointerEvent): void {
    this.heldAt = this.whole() && this.scroller.contains(target as Node) ? null : clientY;
  }

  protected drag({ clientY, pointerId, currentTarget }: PointerEvent): void {
    if (this.heldAt === null) return;
    const way = clientY - this.heldAt;
    if (this.pulled() === null && Math.abs(way) < DRAG) return;
    (currentTarget as Element).setPointerCapture(pointerId); // prevents a click at the end
    this.pulled.set(way / this.host.querySelector('.drawer')!.clientHeight);
  }

  protected rest(): void {
    const pulled = this.pulled() ?? 0;
    this.heldAt = null;
    this.pulled.set(null);
    if (pulled < -FAR) this.whole.set(true);
    else if (pulled > FAR) this.show.set(false);
  }

  /** Opens the list fully when a store gets the focus by keyboard. */
  protected reach({ target }: Event): void {
    const element = target as Element;
    if (element.matches('.shop:focus-visible')) this.whole.set(true);
  }
}
