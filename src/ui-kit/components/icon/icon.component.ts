/*
 * Draws one of the shapes in `icons` inside a fixed 24 by 24 `svg` element. A change of `name`
 * recomputes the markup.
 */
import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { type IconName, icons } from './icons';

/** An icon that screen readers skip: a button without text needs an `aria-label`. */
@Component({
  selector: 'app-icon',
  template: `<svg
    class="icon"
    [class.small]="small()"
    viewBox="0 0 24 24"
    aria-hidden="true"
    [innerHTML]="shape()"
  ></svg>`,
  styles: `
    :host {
      display: inline-flex;
      flex: none;
    }
  `,
})
export class IconComponent {
  readonly name = input.required<IconName>();
  readonly small = input(false, { transform: booleanAttribute });

  private readonly sanitizer = inject(DomSanitizer);
  /**
   * Angular's sanitizer would strip SVG shapes from `innerHTML`, hence the bypass. The markup must
   * therefore come only from the constants in `icons`, never from data.
   */
  protected readonly shape = computed(() => this.sanitizer.bypassSecurityTrustHtml(icons[this.name()]));
}
