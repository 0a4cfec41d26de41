import { spawn } from 'node:child_process';
import { WebSocket } from 'ws';
import { remoteControl } from '../../sandbox/remote-control';

/**
 * Starts the sandbox as a process of its own, with which the app's services talk as they do in a browser:
 * relative addresses lead to it.
 */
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
  // The one of the simulated browser doesn't work beside Node's own events.
  vi.stubGlobal('WebSocket', WebSocket);
  return {
    ...remoteControl(address),
    stop() {
      vi.unstubAllGlobals();
      child.kill();
    },
  };
}
