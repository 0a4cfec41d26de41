import {
  afterNextRender,
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChildren,
} from '@angular/core';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { ProductTileComponent } from '@ui-kit/components/product-tile/product-tile.component';

/** The number of products in a block. With two in a row, a block is about as high as the screen of a phone. */
const BLOCK = 6;
/** How far from the screen blocks are still rendered, so that the user sees no gaps when they scroll fast. */
const MARGIN = '7000px 0px';

/**
 * Shows products in two columns. Only blocks near the screen are rendered, so that long lists stay fast. The other
 * blocks keep their height.
 */
@Component({
  selector: 'product-grid',
  imports: [ProductTileComponent],
  template: `@for (products of blocks(); track $index) {
    <ul #block>
      @if ($first || rendered().has(block)) {
        @for (product of products; track $index) {
          <li [id]="'uniqueID-' + product.uniqueID">
            <product-tile [producto]="product" (opened)="chosen.emit(product)" />
          </li>
        }
      }
    </ul>
  }`,
  styleUrl: './product-grid.component.css',
})
export class ProductGridComponent {
  readonly products = input.required<readonly CatalogEntryView[]>();
  readonly chosen = output<CatalogEntryView>();

  protected readonly blocks = computed(() => {
    const products = this.products();
    const starts = Array.from({ length: Math.ceil(products.length / BLOCK) }, (_, index) => index * BLOCK);
    return starts.map((start) => products.slice(start, start + BLOCK));
  });
  private readonly elements = viewChildren<ElementRef<Element>>('block');
  private readonly near = signal<ReadonlySet<Element>>(new Set());
  protected readonly rendered = signal<ReadonlySet<Element>>(new Set());

  constructor() {
    const host = inject<ElementRef<Element>>(ElementRef).nativeElement;
    const observer = signal<IntersectionObserver | null>(null);
    afterNextRender(async () => {
      const root = await host.closest('ion-content')!.getScrollElement();
      observer.set(new IntersectionObserver((entries) => this.notice(entries), { root, rootMargin: MARGIN }));
    });
    afterRenderEffect(() => {
      for (const { nativeElement } of this.elements()) observer()?.observe(nativeElement);
    });
    inject(DestroyRef).onDestroy(() => observer()?.disconnect());

    // Render one more block per frame, so that scrolling stays smooth when a new page of products arrives.
    effect((onCleanup) => {
      const [near, rendered] = [this.near(), this.rendered()];
      const stay = [...rendered].filter((block) => near.has(block));
      const next = [...near].filter((block) => !rendered.has(block)).slice(0, 1);
      if (!next.length && stay.length === rendered.size) return;
      const frame = requestAnimationFrame(() => this.rendered.set(new Set([...stay, ...next])));
      onCleanup(() => cancelAnimationFrame(frame));
    });
  }

  private notice(entries: IntersectionObserverEntry[]): void {
    const near = new Set(this.near());
    for (const { target, isIntersecting, boundingClientRect } of entries) {
      if (isIntersecting) near.add(target);
      // When another page covers this one, all elements lose their height. Ignore that, so that nothing changes.
      else if (boundingClientRect.height || !target.isConnected) {
        near.delete(target);
        (target as HTMLElement).style.height = `${boundingClientRect.height}px`;
      }
    }
    this.near.set(near);
  }
}
