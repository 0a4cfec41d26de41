import { Component, type ElementRef, inject, input, viewChild } from '@angular/core';
import { ModalController } from '@services/foundation/overlays';
import { IconComponent } from '../icon/icon.component';
import type { ListPickerOptions, PickerItem } from './pickers';

/** A list that closes as soon as the user taps an item. */
@Component({
  imports: [IconComponent],
  template: `
    <h2 id="picker-title">{{ options().title }}</h2>
    <div #items class="items" role="radiogroup" aria-labelledby="picker-title">
      @for (item of options().items; track $index) {
        <button
          role="radio"
          [attr.aria-checked]="item.value === options().selectedValue"
          (click)="close(item)"
          (keydown)="move($event)"
        >
          <span>{{ item.text }}</span>
          @if (item.value === options().selectedValue) {
            <app-icon name="check" />
          }
        </button>
      }
    </div>
    <button class="btn soft wide" (click)="close()">{{ options().cancel }}</button>
  `,
  styleUrl: './picker.css',
})
export class ListPickerComponent {
  readonly options = input.required<ListPickerOptions<PickerItem>>();

  private readonly modals = inject(ModalController);

  private readonly items = viewChild.required<ElementRef<HTMLElement>>('items');

  ionViewWillEnter(): void {
    // The sheet has no size before the next frame, so it can't scroll yet
    requestAnimationFrame(() => this.showCurrent());
  }

  private showCurrent(): void {
    const items = this.items().nativeElement;
    const current = items.querySelector<HTMLElement>('[aria-checked=true]');
    if (current) items.scrollTop = current.offsetTop - items.clientHeight / 2;
  }

  /** The arrow keys move between the items, but don't choose one, because that closes the list. */
  protected move(event: KeyboardEvent): void {
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    if (!step) return;
    event.preventDefault(); // the list would scroll
    const items = [...this.items().nativeElement.querySelectorAll('button')];
    const next = items.indexOf(event.target as HTMLButtonElement) + step;
    items.at(next % items.length)?.focus();
  }

  protected close(item?: PickerItem): void {
    void this.modals.dismiss(item);
  }
}
