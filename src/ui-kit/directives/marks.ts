import { Directive, input } from '@angular/core';

/** Marks each welcome slide. */
@Directive({ selector: '[slide-bienvenida]' })
export class SlideBienvenidaDirective {}

/** Marks a screen's title. A tap on it does nothing. */
@Directive({ selector: '[scroll-top-content]' })
export class ScrollTopContentDirective {
  readonly content = input<unknown>();
}
