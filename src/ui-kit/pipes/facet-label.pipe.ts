import { inject, Pipe, type PipeTransform } from '@angular/core';
import { TranslateProvider } from '@services/foundation/translate';

/** A filter's value as the dictionary calls it, where that is switched on and it has a name for it. */
@Pipe({ name: 'facetLabel' })
export class FacetLabelPipe implements PipeTransform {
  private readonly dictionary = inject(TranslateProvider);

  transform(value: string): string {
    const named = this.dictionary.isActive('activo-facet-reemplazar-valor');
    return (named && this.dictionary.setting(`facet-${value}`)) || value;
  }
}
