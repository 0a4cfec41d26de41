// npm run dev: serves the app with live reload, and the sandbox on the next port.
import { spawn } from 'node:child_process';
import { writeFileSync } from 'node:fs';
import { bin, install } from './common.mjs';

// Has to come before `tsx` is loaded, which is why that import is dynamic.
install();
/**
 * Must be a number: with the text "8100", `port + 1` would give "81001".
 */
const port = Number(process.env.PORT ?? 8100);
const sandbox = `http://localhost:${port + 1}`;
const { tsImport } = await import('tsx/esm/api');
const { buildServer, served } = await tsImport('../sandbox/server.ts', import.meta.url);
// This instance isn't told to listen here. It is built for the paths in `served`; requests go to
// the child process.
await (await buildServer()).ready();
const proxy = Object.fromEntries([...served].map((path) => [path, { target: sandbox, ws: path === '/mqtt' }]));
writeFileSync('node_modules/.dev-proxy.json', JSON.stringify(proxy));

const children = [
  spawn(bin('tsx'), ['watch', 'sandbox/main.ts'], { stdio: 'inherit', env: { ...process.env, PORT: port + 1 } }),
  spawn(bin('ng'), ['serve', '--port', port, '--proxy-config', 'node_modules/.dev-proxy.json'], { stdio: 'inherit' }),
];
// When one process ends, the other is killed too, so neither keeps its port.
for (const child of children) {
  child.on('exit', (code) => {
    for (const other of children) other.kill();
    process.exitCode = code ?? 0;
  });
}
