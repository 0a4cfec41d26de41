import { Component, CUSTOM_ELEMENTS_SCHEMA, inject, input } from '@angular/core';
import { GlobalVarsProvider } from '@services/foundation/global-vars';

/** More content about the product, from another company. Its script fills the element. */
@Component({
  selector: 'product-content',
  template: `@if (globalVars.syndigoSrc) {
    <syndigo-powerpage [attr.pageid]="partNumber()" />
  }`,
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
})
export class ProductContentComponent {
  readonly partNumber = input.required<string>();
  protected readonly globalVars = inject(GlobalVarsProvider);
}
