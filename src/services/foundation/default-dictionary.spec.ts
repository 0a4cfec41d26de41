import { readdirSync, readFileSync } from 'node:fs';
import { DefaultDictionary } from './default-dictionary';
import { FirstTexts } from './first-texts';

/** The places in which the code names a text by its key. */
const PLACES = [
  /[{"`|]([^{}"`|]*)\| *translate\b/g, // {{ 'key' | translate }}
  /\b(?:instant|text|say|fail)\(([^()`]*)\)/g, // translate.instant('key')
  /(?<![\w-])(?:label\w*|hint|empty|title|text|message|description|info)(?:=|: )(["']\w+-[^"'\s]+["'])/gi, // { title: 'key' }
];
/** These pages don't wait for the default dictionary. */
const FIRST_PAGES = /^pages.(bienvenida|tienda-principal-v4|modal-actualizar-app)\b/;

it('has a text for every key that the code names', () => {
  const all = { ...DefaultDictionary, ...FirstTexts };
  const named: string[] = [];
  const missing: string[] = [];
  for (const file of readdirSync('src', { recursive: true, encoding: 'utf8' })) {
    if (!/(?<!\.spec)\.(html|ts)$/.test(file)) continue;
    // Pictures get an address, not a text.
    const code = readFileSync(`src/${file}`, 'utf8').replace(/\[[\w.-]*(src|url|image)\]="[^"]*"/gi, '');
    const found = PLACES.flatMap((place) => Array.from(code.matchAll(place), ([, names]) => names)).join();
    const keys = Array.from(found.matchAll(/(?<!\w\()["']([\wñ()-]*[\wñ)])["']/g), ([, key]) => key);
    named.push(...keys);
    const texts = FIRST_PAGES.test(file) ? FirstTexts : all;
    const sentences = Array.from(code.matchAll(/\s(?:empty|hint)="([^"\s]+ [^"]*)"/g), ([, sentence]) => sentence);
    missing.push(...keys.filter((key) => !Object.hasOwn(texts, key)).map((key) => `${key} in ${file}`), ...sentences);
  }
  expect(named.length).toBeGreaterThan(700);
  expect(missing).toEqual([]);
});
