import { inject } from '@angular/core';
import type { FacetView } from '@services/api/records/catalogue';
import { TranslateProvider } from '@services/foundation/translate';
import { formatNumber } from '@services/foundation/values';
import { catalogueReader, type NamedFacet, rankOf } from '@services/shop/catalogue';
import { FacetLabelPipe } from '@ui-kit/pipes/facet-label.pipe';

/** A group of filters for a product list, such as brands or sizes. */
export interface FilterGroup {
  id: string;
  title: string;
  entries: FilterEntry[];
}
export interface FilterEntry {
  label: string;
  /** The value for the query of the list. */
  value: string;
  /** How many products match, or null when the count isn't shown. */
  count: string | null;
}

type Entry = NonNullable<FacetView['entry']>[number];

const TITLES = ['ManufacturerName', 'ParentCatalogGroup', 'ListPrice_MXN'];
const isPrice = ({ value }: NamedFacet) => value.includes('price');

/** Returns a function that turns the filters of the search server into groups for the page. */
export function filterGroups() {
  const dictionary = inject(TranslateProvider);
  const { filterFacet } = catalogueReader();
  const labels = new FacetLabelPipe();

  function title(facet: NamedFacet): string {
    const name = !TITLES.includes(facet.name) && isPrice(facet) ? 'ListPrice_MXN' : facet.name;
    return TITLES.includes(name) ? dictionary.instant(`filtro-${name}`) : name;
  }
  /** Puts a range such as "({500 TO 1000])" into words. A star means that there is no limit. */
  function priceRange(label: string): string {
    const amounts = label
      .split(' TO ')
      .map((end) => end.replace(/[^\d.]/g, ''))
      .filter(Boolean)
      .map((amount) => formatNumber(amount));
    if (!amounts.length) return label;
    if (label.includes('({*')) return `${dictionary.instant('menos-de')} ${amounts[0]}`;
    if (label.includes('*]')) return `${dictionary.instant('mas-de')} ${amounts[0]}`;
    return `${dictionary.instant('entre')} ${amounts.join(' y ')}`;
  }
  function entry({ label: text = '', value, count }: Entry, facet: NamedFacet): FilterEntry {
    const label = facet.value.includes('price_mxn') ? priceRange(text) : text;
    const uncounted = dictionary.setting(`facet-${label}`) === label;
    return { label: labels.transform(label), value, count: uncounted ? null : String(count) };
  }

  return (facets: FacetView[]): FilterGroup[] => {
    const hidden = dictionary.list('facets-ocultar');
    return filterFacet(facets)
      .filter(({ extendedData }) => extendedData?.displayable !== 'false')
      .filter(({ name, value }) => !hidden.includes(name) && !hidden.includes(value))
      .map((facet) => ({
        id: facet.value,
        title: title(facet),
        entries: (facet.entry ?? [])
          .filter(({ label }) => label)
          .sort((a, b) => rankOf(a.extendedData?.sequence) - rankOf(b.extendedData?.sequence))
          .map((each) => entry(each, facet)),
      }));
  };
}
