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

/** Products in a block, of which a phone shows about one. Two stand in a row. */
const BLOCK = 6;
/** How far from the screen blocks are kept, so that a quick scroll meets none that is missing. */
const KEPT = '7000px 0px';

/** Products in two columns. However long the list, only blocks near the screen stand; the others keep their room. */
@Component({
  selector: 'product-grid',
  imports: [ProductTileComponent],
  template: `@for (products of blocks(); track $index) {
    <ul #block>
      @if ($first || standing().has(block)) {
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
  protected readonly standing = signal<ReadonlySet<Element>>(new Set());

  constructor() {
    const host = inject<ElementRef<Element>>(ElementRef).nativeElement;
    const observer = signal<IntersectionObserver | null>(null);
    afterNextRender(async () => {
      const root = await host.closest('ion-content')!.getScrollElement();
      observer.set(new IntersectionObserver((entries) => this.notice(entries), { root, rootMargin: KEPT }));
    });
    afterRenderEffect(() => {
      for (const { nativeElement } of this.elements()) observer()?.observe(nativeElement);
    });
    inject(DestroyRef).onDestroy(() => observer()?.disconnect());

    // One block more each frame, so that a page that comes doesn't stop the finger
    effect((onCleanup) => {
      const [near, standing] = [this.near(), this.standing()];
      const stay = [...standing].filter((block) => near.has(block));
      const next = [...near].filter((block) => !standing.has(block)).slice(0, 1);
      if (!next.length && stay.length === standing.size) return;
      const frame = requestAnimationFrame(() => this.standing.set(new Set([...stay, ...next])));
      onCleanup(() => cancelAnimationFrame(frame));
    });
  }

  private notice(entries: IntersectionObserverEntry[]): void {
    const near = new Set(this.near());
    for (const { target, isIntersecting, boundingClientRect } of entries) {
      if (isIntersecting) near.add(target);
      // While another page lies over this one nothing has a height, and all stays as it is
      else if (boundingClientRect.height || !target.isConnected) {
        near.delete(target);
        (target as HTMLElement).style.height = `${boundingClientRect.height}px`;
      }
    }
    this.near.set(near);
  }
}
