/*
 * Checks the chain table against the files on disk.
 */
import { existsSync, readFileSync } from 'node:fs';
import { chains } from './chains';

it.each(chains)('$name has its pictures and its colours', (chain) => {
  // Nested objects such as `served` become "[object Object]" and drop out.
  const pictures = Object.values(chain).filter((value) => String(value).startsWith('assets/'));
  expect(pictures.filter((path) => !existsSync(`src/${path}`))).toEqual([]);
  expect(readFileSync('src/theme/theme.css', 'utf8')).toContain(`.chain-${chain.name} {`);
});
