import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { brotliCompressSync } from 'node:zlib';
import { rolldown } from 'rolldown';

/**
 * The compiler writes a file for every combination of pages that share something, so what the first screen needs lies
 * in dozens of them, and in more with each new page. Here these become one.
 */
export async function pack(folder) {
  const hostPage = join(folder, 'index.html');
  const html = readFileSync(hostPage, 'utf8');
  const [entry] = /main-[^"]*\.js/.exec(html);
  const code = (name) => readFileSync(join(folder, name), 'utf8');

  const imports = (name) => [...code(name).matchAll(IMPORT)].map(([, imported]) => imported);
  const exports = (name) =>
    [...code(name).matchAll(EXPORT)].flatMap(([, names]) => names.split(',').map((one) => one.split(' as ').at(-1)));
  const first = new Set([entry]);
  for (const name of first) for (const imported of imports(name)) first.add(imported);
  // What is imported later but lies in these files already, such as the motion between two pages
  for (const name of first) {
    for (const [, later] of code(name).matchAll(LATER_IMPORT)) {
      if (!/[^;]+/.test(code(later).replace(PASSED_ON, '')) && imports(later).every((one) => first.has(one)))
        first.add(later);
    }
  }

  const bundle = await rolldown({
    input: join(folder, entry),
    preserveEntrySignatures: 'allow-extension',
    plugins: [{ name: 'at hand', transform: (code) => ({ code: takeWhatIsAtHand(code, first, exports) }) }],
  });
  const { output } = await bundle.generate({
    minify: true,
    legalComments: 'none',
    chunkFileNames: '[name]-[hash].js',
    codeSplitting: { groups: [{ name: 'main', test: (id) => first.has(basename(id)) }] },
  });
  await bundle.close();

  for (const name of readdirSync(folder)) if (name.endsWith('.js')) rmSync(join(folder, name));
  // Of the entry itself nothing is left but an import
  const files = output.filter((file) => !file.isEntry);
  for (const file of files) writeFileSync(join(folder, file.fileName), file.code);

  const main = files.find((file) => file.name === 'main').fileName;
  const font = readdirSync(join(folder, 'media')).find((name) => name.startsWith('figtree-latin-wght-normal'));
  const alongside = [...code(main).matchAll(IMPORT)].map(([, name]) => `<link rel="modulepreload" href="${name}">`);
  writeFileSync(
    hostPage,
    html
      .replace(/<link rel="modulepreload"[^>]*>/g, '')
      .replace('</head>', `${alongside.join('')}</head>`)
      .replace(entry, main)
      // So that the first title doesn't change its letters
      .replace('</title>', `</title><link rel="preload" href="media/${font}" as="font" type="font/woff2" crossorigin>`),
  );

  // As servers send them: compressed once, and well
  for (const name of readdirSync(folder)) {
    if (/\.(css|js)$/.test(name)) writeFileSync(join(folder, `${name}.br`), brotliCompressSync(code(name)));
  }
}

const IMPORT = /(?:from|import)"\.\/([^"]+)"/g;
const EXPORT = /export\{([^}]*)\}/g;
const LATER_IMPORT = /import\("\.\/([^"]+)"\)/g;
const PASSED_ON = /\s*(?:import|export)[^;]*;\s*/g;

/**
 * What loads with the first screen isn't asked for again when it is needed. It is handed over name by name: a whole
 * module in one object takes a helper, for which rolldown writes one more file.
 */
function takeWhatIsAtHand(code, first, namesOf) {
  let taken = '';
  const changed = code.replace(LATER_IMPORT, (all, name, at) => {
    if (!first.has(name)) return all;
    const names = namesOf(name).map((one) => [one, `$at_hand_${at}_${one}`]);
    taken += `import{${names.map(([one, here]) => `${one} as ${here}`)}}from"./${name}";`;
    return `Promise.resolve({${names.map(([one, here]) => `${one}:${here}`)}})`;
  });
  return taken + changed;
}
