// This file runs before any package is installed, so it may import only Node's own modules.
import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { brotliCompressSync } from 'node:zlib';

process.chdir(join(import.meta.dirname, '..'));

/** Runs a command, shows its output and returns its exit code. */
export function run(command, args, env = {}) {
  return spawnSync(command, args, { stdio: 'inherit', env: { ...process.env, ...env } }).status ?? 1;
}

export const bin = (name) => join('node_modules', '.bin', name);

/**
 * Runs `step` unless it has already run with the same content of `files`. The file `stamp` records that. It is in the
 * folder that the step fills, so it is lost when `npm run build`, for example, fills that folder again.
 */
function whenChanged(stamp, files, step) {
  const digest = createHash('sha256');
  for (const file of files) digest.update(file).update(readFileSync(file));
  const now = digest.digest('hex');
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === now) return;
  step();
  mkdirSync(dirname(stamp), { recursive: true });
  writeFileSync(stamp, now);
}

export function install() {
  whenChanged('node_modules/.stamps/install', ['package.json', 'package-lock.json'], () => {
    console.log('Installing packages …');
    if (run('npm', ['ci', '--loglevel', 'error']) !== 0) {
      console.error('The packages could not be installed. Is the package registry reachable?');
      process.exit(1);
    }
  });
}

function filesBelow(folder) {
  return readdirSync(folder)
    .map((name) => join(folder, name))
    .flatMap((path) => (statSync(path).isDirectory() ? filesBelow(path) : [path]))
    .sort();
}

/** Builds the app, or the configuration with this name, unless it is already built from the same source. */
export function build(configuration = '') {
  const folder = `dist/${configuration || 'app'}`;
  const sources = [
    ...filesBelow('src'),
    'scripts/common.mjs',
    'angular.json',
    'package.json',
    'package-lock.json',
    'tsconfig.json',
    'tsconfig.app.json',
  ];
  whenChanged(`${folder}/.stamp`, sources, () => {
    console.log('Building the app …');
    const variant = configuration ? ['--', '--configuration', configuration] : [];
    if (run('npm', ['run', '--silent', 'build', ...variant]) !== 0) process.exit(1);
    // The sandbox sends these compressed copies.
    for (const file of filesBelow(folder).filter((path) => /\.(css|js)$/.test(path))) {
      writeFileSync(`${file}.br`, brotliCompressSync(readFileSync(file)));
    }
  });
}
