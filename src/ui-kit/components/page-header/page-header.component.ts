import { afterNextRender, booleanAttribute, Component, ElementRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BackButton } from '@platform/back-button';
import { pageChanged, PageStack } from '@services/foundation/navigation';
import { SideMenu } from '@services/foundation/overlays';
import { ChainProvider } from '@services/shop/chain';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { IconComponent } from '../icon/icon.component';

/**
 * The bar at the top of a page. On the left it has the menu on the first page of a tab, "Cerrar" on a modal, and
 * otherwise a back button that does the same as the phone's own. The chain's `logo`, or an `<h1>` of the page, replaces
 * the title. Other content goes to the right.
 */
@Component({
  selector: 'page-header',
  imports: [IconComponent, TranslatePipe],
  template: `<header class="bar header">
    @switch (left()) {
      @case ('menu') {
        <button class="tap" aria-label="Menú" (click)="menu.open()"><app-icon name="menu" /></button>
      }
      @case ('close') {
        <button class="link" (click)="back()">{{ 'cerrar' | translate }}</button>
      }
      @case ('back') {
        <button class="tap" aria-label="Volver" (click)="back()"><app-icon name="back" /></button>
      }
      @default {
        <span></span>
      }
    }
    <ng-content select="h1">
      @if (logo()) {
        <img class="logo" [src]="chain()?.logo" [alt]="chain()?.name" />
      } @else if (title()) {
        <h1 tabindex="-1" [attr.aria-label]="step() && title() + ', ' + step()">{{ title() }}</h1>
      } @else {
        <span></span>
      }
    </ng-content>
    <span class="group">
      <ng-content />
      @if (withMenu()) {
        <button class="tap" aria-label="Menú" (click)="menu.open()"><app-icon name="menu" /></button>
      }
    </span>
  </header>`,
})
export class PageHeaderComponent {
  readonly title = input('');
  /** Tells pages with the same title apart when the title is read aloud. */
  readonly step = input<string>();
  /** Shows the chain's logo instead of the title. The page has its own heading below. */
  readonly logo = input(false, { transform: booleanAttribute });
  /** Adds the menu button on the right, for pages with a back button on the left. */
  readonly withMenu = input(false, { transform: booleanAttribute });

  private readonly host = inject<ElementRef<Element>>(ElementRef).nativeElement;
  private readonly backButton = inject(BackButton);
  protected readonly chain = inject(ChainProvider).current;
  protected readonly menu = inject(SideMenu);
  private readonly stack = inject(PageStack, { optional: true });

  protected readonly left = signal<'menu' | 'close' | 'back' | null>(null);

  constructor() {
    // The stack includes a new page only after it has been rendered. The pages below it can change later.
    afterNextRender(() => this.decide());
    pageChanged.pipe(takeUntilDestroyed()).subscribe(() => this.decide());
  }

  private async decide(): Promise<void> {
    if (await this.stack?.canGoBackFrom(this.host.closest('.ion-page'))) this.left.set('back');
    else if (this.host.closest('ion-modal')) this.left.set('close');
    else this.left.set(this.stack?.pageInstead() ? 'back' : 'menu');
  }

  protected back(): void {
    this.backButton.press(this.host.closest('.ion-page') ?? undefined);
  }
}
