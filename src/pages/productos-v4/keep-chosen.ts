import type { FacetView } from '@services/api/records/catalogue';

/**
 * Returns the new facets of a list, with the chosen values that are missing there. The server leaves out values that no
 * product has, but the user must be able to take them back.
 */
export function keepChosen(facets: FacetView[], before: FacetView[], chosen: readonly string[]): FacetView[] {
  const listed = facets.flatMap(({ entry = [] }) => entry.map(({ value }) => value));
  const missing = ({ entry = [] }: FacetView) =>
    entry
      .filter(({ value }) => chosen.includes(value) && !listed.includes(value))
      .map((each) => ({ ...each, count: '0' }));

  const kept = facets.map((facet) => {
    const old = before.find(({ value }) => value === facet.value);
    return old ? { ...facet, entry: [...(facet.entry ?? []), ...missing(old)] } : facet;
  });
  const gone = before.filter(({ value }) => !facets.some((facet) => facet.value === value));
  return [...kept, ...gone.map((facet) => ({ ...facet, entry: missing(facet) })).filter(({ entry }) => entry.length)];
}
