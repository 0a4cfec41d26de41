/*
 * Finds products by term or category, narrows and pages the result, and suggests categories,
 * brands and phrases while someone types. `productsByTerm` and `productsByCategory` return the
 * products of one store, and `list` takes such an array and adds price limits, filters, order and
 * page. The table `facets` serves two purposes: `list` tests products against it, and `facetView`
 * counts its values for the reply. Text is compared after `fold`, so case and accents don't
 * matter. Prices are in cents inside and in pesos in queries and filter values.
 */
import type { FacetView, KeywordSuggestions, Suggestions } from '../../../src/services/api/records/catalogue.ts';
import { findCategory, type Product, productCode, products, shownPrice, trail } from '../catalogue.ts';
import { departments } from './categories.ts';
import { chainPrefix } from './views.ts';

/** Lower case without accents, to compare texts. */
export const fold = (text: string): string =>
  text
    .normalize('NFD')
    .replace(/\p{Diacritic}/gu, '')
    .toLowerCase();

/**
 * Written as `fold` leaves them, because `words` compares after folding.
 */
const small = new Set(['de', 'del', 'la', 'el', 'para', 'con', 'y', 'en']);
/**
 * Folding has to come first: the split accepts only a-z and digits, and would otherwise cut
 * "Básquetbol" at the "á".
 */
const words = (text: string) =>
  fold(text)
    .split(/[^a-z0-9]+/)
    .filter((word) => word && !small.has(word));
/** Removes the ending for gender and plural, so that "blancas" finds "blanco" too. */
const stem = (word: string) => (word.length > 3 ? word.replace(/(?<=[^aeiou])es$|s$/, '').replace(/[ao]$/, '') : word);

/**
 * Built once when the module loads, with the product objects themselves as keys. A copied or later
 * added product would have no entry, and `productsByTerm` would fail on it.
 */
const haystacks = new Map(
  products.map((product) => {
    const places = product.categories.flatMap(trail).map(({ name }) => name);
    const { name, brand, colour, gender, partNumber } = product;
    const skus = product.skus.map((sku) => sku.partNumber);
    // The part numbers skip `words`, which would cut them at the hyphen.
    return [
      product,
      [...words([name, brand, colour, gender, productCode(product), ...places].join(' ')), partNumber, ...skus],
    ] as const;
  }),
);

const ofStore = (storeId: string) => products.filter((product) => product.storeId === storeId);

/** Products that contain every word of `term`. "*" finds all products. */
export function productsByTerm(storeId: string, term: string): Product[] {
  if (term.trim() === '*') return ofStore(storeId);
  // Five digits, a hyphen and a digit mark a part number, which is kept whole. Other terms become
  // stems that match the start of a word: "blancas" becomes "blanc" and finds "blanco".
  const wanted = /^\d{5}-\d/.test(term.trim()) ? [term.trim()] : words(term).map(stem);
  // Without this, a term such as "para" would find the whole store, because `every` is true for an
  // empty list.
  if (!wanted.length) return [];
  return ofStore(storeId).filter((product) =>
    wanted.every((word) => haystacks.get(product)!.some((found) => found.startsWith(word))),
  );
}

/**
 * Accepts an id of any level, since the trail of a leaf also has its section and department.
 */
export function productsByCategory(storeId: string, id: string): Product[] {
  return ofStore(storeId).filter((product) => product.categories.some((leaf) => trail(leaf).some((c) => c.id === id)));
}

/**
 * The value goes into the filter, and the label is what the reply shows for it.
 */
type Entry = [value: string, label: string];
const named = (text: string): Entry => [text, text];

interface Facet {
  /** Each filter value is this key, a colon and the value in quotes. */
  key: string;
  name: string;
  hidden?: boolean;
  /** The product's values for this filter. */
  of(product: Product, categoryId?: string): Entry[];
  /** Sort key of a value. Without it, the values with the most products come first. */
  order?(value: string): number;
}

const steps = ['* TO 500', '500 TO 1000', '1000 TO 2000', '2000 TO *'];
const letters = ['XCH', 'CH', 'M', 'G', 'XG', '2XG', 'Unitalla'];
/**
 * A limit belongs to the step above it: 49999 cents is "* TO 500", and 50000 is "500 TO 1000".
 * Infinity catches all prices from 200000 up.
 */
const step = (cents: number) => steps[[50000, 100000, 200000, Infinity].findIndex((limit) => cents < limit)]!;

/** A product that can't be bought has only its list price. */
const comparedPrice = (product: Product) => shownPrice(product) ?? product.listPrice;

const facets: Facet[] = [
  { key: 'mfName_ntk_cs', name: 'ManufacturerName', of: ({ brand }) => [named(brand)] },
  {
    key: 'parentCatgroup_id_search',
    name: 'ParentCatalogGroup',
    // In a category, the filter lists the categories below it. In a search, it lists the departments.
    of: (product, categoryId) =>
      product.categories
        .map(trail)
        .filter((path) => !categoryId || path.some(({ id }) => id === categoryId))
        .map((path) => (categoryId ? path.at(-1)! : path[0]!))
        .map(({ id, name }) => [id, name]),
  },
  {
    key: 'ads_talla',
    name: 'Talla',
    // Sizes that are sold out don't count, so a size filter finds only products with stock in that
    // size.
    of: ({ skus }) => skus.filter(({ stock }) => stock > 0).map(({ size }) => named(size)),
    // Adding 100 puts letters after numbers: "14" stays 14, "CH" becomes 101 and "Unitalla" 106.
    order: (size) => (letters.includes(size) ? 100 + letters.indexOf(size) : Number(size)),
  },
  { key: 'ads_color', name: 'Color', of: ({ colour }) => [named(colour)] },
  { key: 'ads_genero', name: 'Género', of: ({ gender }) => [named(gender)] },
  {
    key: 'price_mxn',
    name: 'OfferPrice_MXN',
    of: (product) => {
      const price = shownPrice(product);
      // A product without a shown price has no value here, so this filter drops it. The minimum
      // and maximum price in `list` use its list price instead.
      return price === null ? [] : [named(`({${step(price)}])`)];
    },
    order: (range) => steps.findIndex((one) => range.includes(one)),
  },
  ...['KZT_', 'KZS_'].map((prefix) => ({
    key: `ads_${prefix}promociones`,
    name: `${prefix}Promociones`,
    // A product has values only under the prefix of its own store. The other filter stays empty,
    // and `list` leaves it out.
    of: (product: Product) =>
      chainPrefix(product.storeId) !== prefix
        ? []
        : [
            ...(comparedPrice(product) < product.listPrice ? [named('Con descuento')] : []),
            ...(product.isNew ? [named('Nuevo')] : []),
          ],
  })),
  { key: 'ads_familia', name: 'Familia', hidden: true, of: ({ family }) => [named(family)] },
];

/** A filter's value. It is URL-encoded here, because the app puts it into the next request as it is. */
const facetValue = (key: string, value: string) => encodeURIComponent(`${key}:"${value}"`);

export interface ListQuery {
  pageSize?: string;
  pageNumber?: string;
  orderBy?: string;
  minPrice?: string;
  maxPrice?: string;
  /** The chosen filter values, already decoded. */
  facet?: string | string[];
}

/**
 * An unknown or missing key has no entry here, and the order then comes from `rank` alone.
 */
const sorts: Record<string, (a: Product, b: Product) => number> = {
  '3': (a, b) => comparedPrice(a) - comparedPrice(b),
  '4': (a, b) => comparedPrice(b) - comparedPrice(a),
  '5': (a, b) => a.age - b.age,
};

/**
 * Filters and sorts a list, and returns one page of it. A product must match every filter that is in use, but in each
 * filter only one of the chosen values.
 */
export function list(found: Product[], query: ListQuery, categoryId?: string) {
  const chosen = new Map<string, Set<string>>();
  // The query may hold no filter, one text or several, and `flat` makes one list of them. Text
  // that isn't in the form key:"value" becomes a key that matches no filter, so nothing is found.
  for (const text of [query.facet ?? []].flat().filter(Boolean)) {
    const [, key = text, value = ''] = /^(\w+):"(.*)"$/.exec(text) ?? [];
    chosen.set(key, (chosen.get(key) ?? new Set()).add(value));
  }
  // Converts pesos to cents. A missing or empty limit becomes 0 or Infinity, and both limits are
  // included.
  const low = Number(query.minPrice || 0) * 100;
  const high = Number(query.maxPrice || Infinity) * 100;
  const priced = found.filter((product) => comparedPrice(product) >= low && comparedPrice(product) <= high);
  // Leaves out the filter given as `except`. With "Azul" chosen, the colour filter can thus still
  // count the "Negro" products, while the total has only the blue ones.
  const narrow = (except?: Facet) =>
    priced.filter((product) =>
      [...chosen].every(([key, values]) => {
        const facet = facets.find((one) => one.key === key);
        // The second `except` matters for an unknown key: `facet` and `except` are then both
        // undefined, and equality alone would let every product pass.
        return facet === except && except ? true : facet?.of(product, categoryId).some(([value]) => values.has(value));
      }),
    );

  // Sorting in place is fine, because `narrow` returns a new array. Equal prices give 0 and fall
  // through to `rank`.
  const left = narrow().sort((a, b) => sorts[query.orderBy ?? '']?.(a, b) || a.rank - b.rank);
  const size = Number(query.pageSize) || 20;
  // Pages count from 1: page 3 with 20 products starts at 40. A page past the end is empty but
  // keeps the total.
  const start = ((Number(query.pageNumber) || 1) - 1) * size;
  return {
    total: left.length,
    start,
    page: left.slice(start, start + size),
    facets: facets.map((facet) => facetView(facet, narrow(facet), categoryId)).filter(({ entry }) => entry?.length),
  };
}

function facetView(facet: Facet, found: Product[], categoryId?: string): FacetView {
  const entries = new Map<string, { label: string; count: number }>();
  for (const product of found) {
    // The Map removes repeated values, so a product with two categories in one department counts
    // once there.
    for (const [value, label] of new Map(facet.of(product, categoryId))) {
      const entry = entries.get(value) ?? { label, count: 0 };
      entry.count++;
      entries.set(value, entry);
    }
  }
  const { order } = facet;
  const sorted = [...entries].sort(([a, one], [b, other]) => (order ? order(a) - order(b) : other.count - one.count));
  return {
    name: facet.name,
    value: facet.key,
    extendedData: { displayable: `${!facet.hidden}` },
    entry: sorted.map(([value, { label, count }], index) => ({
      label,
      value: facetValue(facet.key, value),
      count: `${count}`,
      extendedData: { sequence: `${index + 1}` },
    })),
  };
}

/** Categories and brands whose name contains `term`. */
export function suggestions(storeId: string, term: string): Suggestions {
  const typed = fold(term.trim());
  const tree = departments[storeId] ?? [];
  // Departments come first, then sections, then categories, so the limit of six favours the higher
  // levels.
  const all = [
    tree,
    tree.flatMap((d) => d.children),
    tree.flatMap((d) => d.children.flatMap((s) => s.children)),
  ].flat();
  const brands = new Set(ofStore(storeId).map(({ brand }) => brand));
  // The empty text needs its own check, because every name contains it.
  const holds = (name: string) => typed !== '' && fold(name).includes(typed);
  return {
    suggestionView: [
      {
        identifier: 'Category',
        entry: all
          .filter(({ name }) => holds(name))
          .slice(0, 6)
          .map(({ id, name }) => ({
            name,
            value: id,
            fullPath: trail(findCategory(id)!)
              .map((category) => category.name)
              .join(' > '),
          })),
      },
      {
        identifier: 'Brand',
        entry: [...brands].filter(holds).map((name) => ({ name, value: facetValue('mfName_ntk_cs', name) })),
      },
    ],
  };
}

/**
 * Nouns whose first word ends in "a" turn "Negro" into "Negra", as for "Playera". "Azul" has no
 * final "o" and stays as it is.
 */
const agreeing = (colour: string, noun: string) => (/^\w+a\b/.test(noun) ? colour.replace(/o$/, 'a') : colour);

/**
 * Counts how many products give each phrase and returns the most frequent first. Noun Playera,
 * gender Hombre, brand Trote and colour Negro give "playera", "playera para hombre", "playera
 * trote" and "playera negra".
 */
export function keywordSuggestions(storeId: string, term: string, count: number): KeywordSuggestions {
  const typed = fold(term.trim());
  const found = new Map<string, number>();
  for (const { noun, gender, colour, brand } of ofStore(storeId)) {
    const whom = gender === 'Unisex' ? [] : [`${noun} para ${gender}`];
    for (const text of [noun, ...whom, `${noun} ${brand}`, `${noun} ${agreeing(colour, noun)}`].map((one) =>
      one.toLowerCase(),
    )) {
      // Compares without accents but stores the text with them, so "balon" suggests "balón de
      // fútbol".
      if (typed && fold(text).includes(typed)) found.set(text, (found.get(text) ?? 0) + 1);
    }
  }
  const terms = [...found].sort(([, a], [, b]) => b - a).slice(0, count);
  return { suggestionView: [{ entry: terms.map(([text]) => ({ term: text })) }] };
}
