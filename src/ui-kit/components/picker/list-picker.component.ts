import { afterNextRender, Component, ElementRef, inject, input } from '@angular/core';
import { ModalController } from '@ionic/angular';
import { IconComponent } from '../icon/icon.component';
import type { ListPickerOptions, PickerItem } from './pickers';

/** One tap chooses. */
@Component({
  imports: [IconComponent],
  template: `
    <h2 id="picker-title">{{ options().title }}</h2>
    <div class="items" role="radiogroup" aria-labelledby="picker-title">
      @for (item of options().items; track $index) {
        <button role="radio" [attr.aria-checked]="item.value === options().selectedValue" (click)="close(item)">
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

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => element.querySelector('[aria-checked=true]')?.scrollIntoView?.({ block: 'center' }));
  }

  protected close(item?: PickerItem): void {
    void this.modals.dismiss(item);
  }
}
