import { Directive } from '@angular/core';

@Directive({
  selector: '[block-copy-paste]',
  host: {
    '(copy)': '$event.preventDefault()',
    '(cut)': '$event.preventDefault()',
    '(paste)': '$event.preventDefault()',
  },
})
export class BlockCopyPasteDirective {}
