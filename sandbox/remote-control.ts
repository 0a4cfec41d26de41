import type { Order } from '../src/services/api/records/cart.ts';

export interface SeenRequest {
  method: string;
  url: string;
  headers: Record<string, string>;
  body: unknown;
  /** The response's HTTP status; 0 while there is no response yet, or when the connection was dropped. */
  status: number;
}

/** Controls a running sandbox over HTTP. */
export function remoteControl(address: string) {
  return {
    address,
    /** Calls `/sandbox/<name>`. */
    async post(name: string, body: unknown = {}): Promise<void> {
      const headers = { 'Content-Type': 'application/json' };
      await fetch(`${address}/sandbox/${name}`, { method: 'POST', headers, body: JSON.stringify(body) });
    },
    async endFaults(): Promise<void> {
      await fetch(`${address}/sandbox/faults`, { method: 'DELETE' });
    },
    /** The requests since the last reset whose address contains `urlPart`. */
    async requests(urlPart = ''): Promise<SeenRequest[]> {
      const all = (await (await fetch(`${address}/sandbox/requests`)).json()) as SeenRequest[];
      return all.filter(({ url }) => url.includes(urlPart));
    },
    /** What was bought since the last reset, oldest first. */
    async orders(): Promise<Order[]> {
      return (await fetch(`${address}/sandbox/orders`)).json() as Promise<Order[]>;
    },
  };
}
export type Sandbox = ReturnType<typeof remoteControl>;
