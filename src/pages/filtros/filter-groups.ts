import { inject } from '@angular/core';
import type { FacetView } from '@services/api/records/catalogue';
import { TranslateProvider } from '@services/foundation/translate';
import { formatNumber } from '@services/foundation/values';
import { catalogueOperations } from '@services/shop/helper/catalogue';
import { FacetLabelPipe } from '@ui-kit/pipes/facet-label.pipe';

/** What a product list can be narrowed by, as the screen shows it. */
export interface FilterGroup {
  id: string;
  title: string;
  entries: FilterEntry[];
}
export interface FilterEntry {
  label: string;
  /** What goes into the list's query. */
  value: string;
  /** How many products have it; null where that says nothing. */
  count: string | null;
}

type Entry = NonNullable<FacetView['entry']>[number];

const TITLES = ['ManufacturerName', 'ParentCatalogGroup', 'ListPrice_MXN'];
const isPrice = ({ value }: FacetView) => value.includes('price');

/** Turns the search server's filters into groups to choose from. */
export function filterGroups() {
  const dictionary = inject(TranslateProvider);
  const { filterFacet } = catalogueOperations();
  const labels = new FacetLabelPipe();

  function title(facet: FacetView): string {
    const name = !TITLES.includes(facet.name) && isPrice(facet) ? 'ListPrice_MXN' : facet.name;
    return TITLES.includes(name) ? dictionary.instant(`filtro-${name}`) : name;
  }
  /** "({500 TO 1000])" in words; an open end is a star. */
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
  function entry({ label: text, value, count }: Entry, facet: FacetView): FilterEntry {
    const label = facet.value.includes('price_mxn') ? priceRange(text) : text;
    const uncounted = dictionary.instant(`facet-${label}`) === label;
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
        entries: [...(facet.entry ?? [])].sort((a, b) => place(a) - place(b)).map((each) => entry(each, facet)),
      }));
  };
}

/** Entries without a place of their own come last. */
function place({ extendedData }: Entry): number {
  const sequence = extendedData?.sequence;
  return sequence && Number.isFinite(Number(sequence)) ? Number(sequence) : Number.MAX_VALUE;
}
