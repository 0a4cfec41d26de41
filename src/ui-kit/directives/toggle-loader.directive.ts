import { DestroyRef, Directive, ElementRef, inject, input, type OnInit, output } from '@angular/core';
import { screenOf } from './screen-of';

/** Stands on each row of a list: when the last one is drawn, the list takes the place of its placeholder. */
@Directive({ selector: '[finished]' })
export class ToggleLoaderDirective implements OnInit {
  /** This row is the last one. */
  readonly finished = input(false);
  readonly toggleLoader = input(false);
  /** Classes of the placeholder, of the list, and of the one that is not to be seen. */
  readonly contentLoader = input('content-loader');
  readonly contentLoaderNgfor = input('content-loader-ngfor');
  readonly classToggleLoader = input('no-opacity');
  readonly isFinished = output<boolean>({ alias: 'finished' });

  private readonly row = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly lifetime = inject(DestroyRef);

  ngOnInit(): void {
    if (!this.finished()) return;
    const tell = setTimeout(() => this.isFinished.emit(true));
    const swap = this.toggleLoader() && setTimeout(() => this.showList(), 100);
    this.lifetime.onDestroy(() => [tell, swap].forEach((timer) => timer && clearTimeout(timer)));
  }

  private showList(): void {
    const screen = screenOf(this.row);
    const hide = (name: string, hidden: boolean) =>
      screen.querySelector(`.${name}`)?.classList.toggle(this.classToggleLoader(), hidden);
    hide(this.contentLoader(), true);
    hide(this.contentLoaderNgfor(), false);
  }
}
