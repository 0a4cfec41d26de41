import { Component, input } from '@angular/core';

/** The empty layer under a sheet that brings its own dimming. */
@Component({ selector: 'page-modal-backdrop', template: '' })
export class ModalBackdropPage {
  readonly params = input<object>({});
}
