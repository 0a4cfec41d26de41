/*
 * Starts the sandbox server on this computer only, with the port and app folder taken from the
 * environment or from defaults.
 */
import type { AddressInfo } from 'node:net';
import { buildServer } from './server.ts';

const port = Number(process.env['PORT'] ?? 8100);
const appFolder = process.env['APP_FOLDER'] ?? 'dist/app';

try {
  const server = await buildServer(appFolder);
  await server.listen({ port, host: '127.0.0.1' });
  // Reads the port back from the socket, because PORT=0 lets the system choose one.
  console.log(`The app is ready: http://localhost:${(server.server.address() as AddressInfo).port}`);
} catch (error) {
  if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error;
  console.error(`Port ${port} is in use. Choose another one, for example: PORT=${port + 1} npm start`);
  process.exit(1);
}
