/*
 * Turns products, SKUs and categories of the sandbox catalogue into the record shapes of the app's
 * API types. The views of products and SKUs share one base: `common` gathers the fields, `prices`
 * and `attributes` fill in two of them, and each view adds its own ids and type code. The full
 * view extends the list view and nests a view of each SKU. Amounts, flags and sequence numbers
 * leave as text, and no state is kept between calls.
 */
import type { CatalogEntryView, CatalogGroupView, Price } from '../../../src/services/api/records/catalogue.ts';
import { KZSTREET, type Product, sellingPrice, type Sku, trail } from '../catalogue.ts';
import type { Category } from './categories.ts';

/** Folder of the pictures. The app adds the address of the image server. */
const FILES = '/wcsstore/ExtendedSitesCatalogAssetStore';
const PICTURES = 3;
const CATALOGUE = '10051';

/**
 * Takes whole cents and gives text with two decimals and no thousands separator: 129900 becomes
 * '1299.00'.
 */
export const money = (cents: number): string => (cents / 100).toFixed(2);

/** Start of the attribute names for offers that only this chain has. */
export const chainPrefix = (storeId: string): string => (storeId === KZSTREET ? 'KZS_' : 'KZT_');

/**
 * `storeDisplay` is the text 'true' or 'false', not a boolean. In the id, each run of characters
 * other than a-z and 0-9 becomes one hyphen, so Oferta with 30% gives 'oferta-30-'.
 */
const attribute = (identifier: string, values: string[], shown = false) => ({
  identifier,
  name: identifier,
  storeDisplay: `${shown}`,
  values: values.map((value, index) => ({
    value,
    identifier: value,
    uniqueID: `${identifier}-${value}`.toLowerCase().replace(/[^a-z0-9]+/g, '-'),
    sequence: `${index + 1}.0`,
  })),
});

/** Attributes of a product with all its sizes or, with `sku`, with only that size. */
function attributes(product: Product, sku?: Sku) {
  const price = sellingPrice(product);
  // Whole percent off the list price: 70000 against 100000 cents gives 30. If the selling price is
  // null or the discount rounds to 0, the Oferta attribute is left out.
  const off = price === null ? 0 : Math.round(100 - (price / product.listPrice) * 100);
  // Sizes are numbered before the filter below, so a single SKU keeps the sequence number its size
  // has in the whole product.
  const sizes = attribute(
    'Talla',
    product.skus.map(({ size }) => size),
  );
  return [
    { ...sizes, values: sizes.values.filter(({ value }) => !sku || value === sku.size) },
    attribute('Color', [product.colour]),
    attribute('Genero', [product.gender]),
    attribute('Familia', [product.family]),
    ...(product.isNew ? [attribute('Nuevo', ['Nuevo'], true)] : []),
    ...(product.inEvent ? [attribute('Evento', ['finde'], true)] : []),
    ...(off ? [attribute('Oferta', [`${off}%`])] : []),
    ...(product.chainDiscount
      ? [attribute(`${chainPrefix(product.storeId)}Oferta`, [`${product.chainDiscount}%`], true)]
      : []),
  ];
}

/**
 * Both entries are present even without a price; the offer then has an empty value.
 */
function prices({ listPrice, price }: Product): Price[] {
  const common = { currency: 'MXN', contractId: '4000000000000000503' };
  return [
    { usage: 'Display', description: 'L', value: money(listPrice), ...common },
    { usage: 'Offer', description: 'I', value: price === null ? '' : money(price), ...common },
  ];
}

function common(product: Product, sku?: Sku) {
  const picture = product.picture ? `${FILES}/productos/${product.picture}-1.webp` : '';
  return {
    name: product.name,
    storeID: product.storeId,
    manufacturer: product.brand,
    shortDescription: product.text,
    thumbnail: picture,
    fullImage: picture,
    // <store>_<catalogue>_<category>
    parentCatalogGroupID: product.categories.map(({ id }) => `${product.storeId}_${CATALOGUE}_${id}`),
    buyable: `${product.price !== null}`,
    price: prices(product),
    attributes: attributes(product, sku),
    ...(product.cashPrice && { 'x_prices.field1': money(product.listPrice) }),
  };
}

/** A product in a list. */
export const productView = (product: Product): CatalogEntryView => ({
  ...common(product),
  uniqueID: product.id,
  partNumber: product.partNumber,
  catalogEntryTypeCode: 'ProductBean',
});

export const skuView = (sku: Sku): CatalogEntryView => ({
  ...common(sku.product, sku),
  uniqueID: sku.id,
  partNumber: sku.partNumber,
  catalogEntryTypeCode: 'ItemBean',
  parentCatalogEntryID: sku.product.id,
});

/** A product with all details, for its own page. */
export const fullProductView = (product: Product): CatalogEntryView => ({
  ...productView(product),
  longDescription: `<p>${product.text}</p><ul>${product.features.map((feature) => `<li>${feature}</li>`).join('')}</ul>`,
  sKUs: product.skus.map(skuView),
  ...(product.picture && {
    attachments: Array.from({ length: PICTURES }, (_, index) => ({
      usage: 'ANGLEIMAGES_FULLIMAGE',
      identifier: `${FILES}/productos/${product.picture}-${index + 1}.webp`,
    })),
  }),
});

/**
 * Calls itself for the children. `map` passes each child its position, so siblings are numbered
 * '1.0', '2.0' and so on, while a category converted alone gets '1.0'. Without children,
 * `catalogGroupView` is absent rather than empty.
 */
export const categoryView = (category: Category, index = 0): CatalogGroupView => ({
  uniqueID: category.id,
  name: category.name,
  sequence: `${index + 1}.0`,
  parentCatalogGroupID: category.parent,
  ...(category.picture && { thumbnail: `${FILES}/departamentos/${category.picture}.webp` }),
  ...(category.children.length && { catalogGroupView: category.children.map(categoryView) }),
});

export const trailView = (category: Category) => trail(category).map(({ id, name }) => ({ label: name, value: id }));
