import { departments, type Category } from './catalogue/categories.ts';
import { between, dice, pick } from './catalogue/dice.ts';
import type { Look } from './catalogue/looks.ts';
import { clubWear, ONE_SIZE, type Range, ranges } from './catalogue/ranges.ts';

/*
 * Products for special cases, by part number. All belong to quenforta.
 *
 *   00001-001  one size only ("Unitalla")
 *   00002-001  every size is out of stock
 *   00003-001  has no offer price: it can't be bought
 *   00004-001  the chain takes another 20% off (in kzstreet: 00008-001, 15%)
 *   00005-001  electronics, with fortnightly payments
 *   00006-001  its brand "Línea Norte" is a filter value with an accent and a space
 *   00007-001  a very long name, and no picture
 *   99999-999  doesn't exist: the response is an empty list
 *
 * Long lists: a search for "gorra liga" finds 45 products, "playera liga" 1,000. The categories Fútbol > Aficionados >
 * Gorras and Playeras hold the same products.
 *
 * A SKU's part number is the product's part number, a hyphen and the size: 00002-001-26.5
 */

export const QUENFORTA = '1';
export const KZSTREET = '715839934';
/** It has offers of its own, but no store in the app. */
export const KZDIRECTO = '715840484';

/** A product in one colour. Prices are in cents. */
export interface Product {
  id: string;
  partNumber: string;
  storeId: string;
  name: string;
  brand: string;
  noun: string;
  colour: string;
  gender: string;
  family: string;
  /** Name of its files: `productos/<picture>-1.webp` to `-3.webp`. */
  picture?: string;
  listPrice: number;
  /** The selling price; null when it can't be bought. */
  price: number | null;
  /** Percentage that the chain takes off the selling price. */
  chainDiscount: number;
  /** Only electronics: the lower price when it isn't paid in instalments. */
  cashPrice?: number;
  isNew: boolean;
  /** It has the ribbon of the weekend's offers. */
  inEvent: boolean;
  /** Days since it was first sold. */
  age: number;
  /** Position by relevance; the lowest comes first. */
  rank: number;
  /** Of the third level. */
  categories: Category[];
  department: string;
  text: string;
  features: string[];
  skus: Sku[];
}

/** The code on the product page. The search finds it too. */
export const productCode = ({ id }: Product): string => `QF${id}`;

/** The selling price, in cents. Electronics cost less when paid at once, which isn't so with the electronic voucher. */
export const sellingPrice = ({ cashPrice, price }: Product, withVoucher = false): number | null =>
  (withVoucher ? null : cashPrice) ?? price;

/** The price that customers see: the selling price, less what the chain takes off. */
export function shownPrice(product: Product, withVoucher = false): number | null {
  const price = sellingPrice(product, withVoucher);
  return price && Math.round((price * (100 - product.chainDiscount)) / 100);
}

export interface Sku {
  id: string;
  partNumber: string;
  size: string;
  /** Units that can be bought online. */
  stock: number;
  product: Product;
}

const byId = new Map<string, Category>();
const byPath = new Map<string, Category>();
for (const [storeId, tree] of Object.entries(departments)) {
  const index = (category: Category, path: string) => {
    byId.set(category.id, category);
    byPath.set(`${storeId}/${path}`, category);
    for (const child of category.children) index(child, `${path}/${child.name}`);
  };
  for (const department of tree) index(department, department.name);
}

export const findCategory = (id: string): Category | undefined => byId.get(id);

/** The category and all its parents, department first. */
export function trail(category: Category): Category[] {
  const above = byId.get(category.parent);
  return above ? [...trail(above), category] : [category];
}

export const products: Product[] = [];
const productIndex = new Map<string, Product>();
const skuIndex = new Map<string, Sku>();

/** A product by its id or its part number. */
export const findProduct = (key: string): Product | undefined => productIndex.get(key);
/** A SKU by its id or its part number. */
export const findSku = (key: string): Sku | undefined => skuIndex.get(key);

const forWhom: Record<string, string> = { Mujer: ' para mujer', Niños: ' para niños' };

function make(
  storeId: string,
  range: Range,
  gender: string,
  model: string,
  look: Look,
  special: Partial<Product> = {},
) {
  const [picture, colour, colourGroup] = look;
  const number = products.length + 1;
  const partNumber = special.partNumber ?? `00${310 + Math.floor(number / 7)}-${100 + (number % 7) * 3}`;
  const shelves = range.shelves[gender as keyof Range['shelves']]!;
  const categories = shelves.map((path) => byPath.get(`${storeId}/${path}`)!);

  const [low, high] = range.price;
  const listPrice = (Math.round(between(low, high, `price ${storeId} ${model} ${gender}`) / 50) * 50 - 1) * 100;
  const discount = dice(`offer ${partNumber}`) < 0.4 ? pick([10, 15, 20, 25, 30, 40], `off ${partNumber}`) : 0;
  const age = between(0, 365, `age ${partNumber}`);
  const product: Product = {
    id: `${100000 + number}`,
    partNumber,
    storeId,
    name: `${range.noun} ${model} ${colour}${forWhom[gender] ?? ''}`,
    brand: range.models[model]!,
    noun: range.noun,
    colour: colourGroup,
    gender,
    family: range.family,
    picture,
    listPrice,
    price: Math.round((listPrice * (100 - discount)) / 100),
    chainDiscount: 0,
    isNew: age < 40,
    inEvent: discount >= 30,
    age,
    rank: 0,
    categories,
    department: trail(categories[0]!)[0]!.name,
    text: range.text,
    features: range.features,
    skus: [],
    ...special,
  };
  if (range.family === 'Electrónica') product.cashPrice = Math.round((product.price! * 0.9) / 100) * 100;
  product.skus = range.sizes[gender as keyof Range['sizes']]!.map((size, index) => ({
    id: `${2000000 + number * 100 + index + 1}`,
    partNumber: `${partNumber}-${size === ONE_SIZE ? 'U' : size}`,
    size,
    stock: dice(`stock ${partNumber} ${size}`) < 0.15 ? 0 : between(1, 24, `units ${partNumber} ${size}`),
    product,
  }));
  products.push(product);
  return product;
}

function makeSpecial(storeId: string, noun: string, gender: string, colour: number, special: Partial<Product>) {
  const range = ranges[storeId]!.find((one) => one.noun === noun)!;
  return make(storeId, range, gender, Object.keys(range.models)[0]!, range.looks[colour]!, special);
}

const unisex = 'Unisex';
makeSpecial(QUENFORTA, 'Balón de fútbol', unisex, 0, { partNumber: '00001-001' }).skus[0]!.stock = 12;
for (const sku of makeSpecial(QUENFORTA, 'Tenis', 'Hombre', 4, { partNumber: '00002-001' }).skus) sku.stock = 0;
makeSpecial(QUENFORTA, 'Sudadera', 'Hombre', 3, { partNumber: '00003-001', price: null });
makeSpecial(QUENFORTA, 'Jersey', 'Hombre', 0, { partNumber: '00004-001', chainDiscount: 20 });
makeSpecial(QUENFORTA, 'Reloj inteligente', unisex, 0, {
  partNumber: '00005-001',
  listPrice: 399900,
  price: 360000,
}).skus[0]!.stock = 9;
makeSpecial(QUENFORTA, 'Tenis', 'Hombre', 0, { partNumber: '00006-001', listPrice: 219900, price: 164900 });
makeSpecial(QUENFORTA, 'Mochila', unisex, 0, {
  partNumber: '00007-001',
  name: 'Mochila Travesía Cordillera 45 L con funda impermeable, porta casco y compartimento térmico para excursiones de varios días',
  picture: undefined,
});
makeSpecial(KZSTREET, 'Tenis', unisex, 0, { partNumber: '00008-001', chainDiscount: 15 });

function makeAll(storeId: string, range: Range): void {
  const models = Object.keys(range.models);
  Object.keys(range.shelves).forEach((gender, turn) => {
    range.looks.forEach((look, place) => {
      // Unisex models come in every colour. For the others, each colour has only one model.
      const these = gender === unisex ? models : [models[(place + turn) % models.length]!];
      for (const model of these) make(storeId, range, gender, model, look);
    });
  });
}
for (const [storeId, shop] of Object.entries(ranges)) for (const range of shop) makeAll(storeId, range);

// The integer part of the rank counts the products with the same picture. So a list by relevance shows every picture
// once before any comes again.
const seen = new Map<string, number>();
for (const product of [...products].sort((a, b) => dice(a.partNumber) - dice(b.partNumber))) {
  const key = `${product.storeId} ${product.picture}`;
  seen.set(key, (seen.get(key) ?? 0) + 1);
  product.rank = seen.get(key)! + dice(`rank ${product.partNumber}`) * 0.9;
}
// The products of the long lists come after all others.
const others = products.length;
for (const range of clubWear) makeAll(QUENFORTA, range);
for (const product of products.slice(others)) product.rank = 1000 + dice(`rank ${product.partNumber}`);

for (const product of products) {
  productIndex.set(product.id, product).set(product.partNumber, product);
  for (const sku of product.skus) skuIndex.set(sku.id, sku).set(sku.partNumber, sku);
}
