import { spawn } from 'node:child_process';
import { WebSocket } from 'ws';
import { remoteControl } from '../../sandbox/remote-control';

/** Starts the sandbox in a separate process. In this test file, `fetch` sends relative URLs to it. */
export async function startSandbox() {
  const child = spawn(process.execPath, ['--import', 'tsx', 'sandbox/main.ts'], {
    env: { ...process.env, PORT: '0' },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  process.once('exit', () => child.kill());
  const address = await new Promise<string>((resolve, reject) => {
    child.stdout.on('data', (text) => resolve(/http\S+/.exec(String(text))![0]));
    child.on('exit', () => reject(new Error('The sandbox did not start')));
  });
  const { fetch } = globalThis;
  vi.stubGlobal('fetch', (url: string, options?: RequestInit) => fetch(new URL(url, address), options));
  // jsdom's own WebSocket doesn't work together with Node's events.
  vi.stubGlobal('WebSocket', WebSocket);
  return {
    ...remoteControl(address),
    stop: () => child.kill(),
  };
}
