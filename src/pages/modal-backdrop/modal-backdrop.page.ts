import { Component } from '@angular/core';

/** An empty page, shown below a sheet that darkens the background itself. */
@Component({ selector: 'page-modal-backdrop', template: '' })
export class ModalBackdropPage {}
