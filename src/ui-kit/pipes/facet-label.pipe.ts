import { inject, Pipe, type PipeTransform } from '@angular/core';
import { TranslateProvider } from '@services/foundation/translate';

/** Replaces the value of a filter with its name in the dictionary, if it has one and the feature is switched on. */
@Pipe({ name: 'facetLabel' })
export class FacetLabelPipe implements PipeTransform {
  private readonly dictionary = inject(TranslateProvider);

  transform(value: string): string {
    const named = this.dictionary.isActive('activo-facet-reemplazar-valor');
    return (named && this.dictionary.setting(`facet-${value}`)) || value;
  }
}
