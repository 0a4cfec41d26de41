import type { FastifyInstance } from 'fastify';
import { dice } from '../data/catalogue/dice.ts';

const SIZE = 256;
const BLOCK = 64;

/** Tiles of a made-up city plan: blocks, parks and, every few tiles, an avenue. */
export function map(server: FastifyInstance): void {
  server.get<{ Params: { z: string; x: string; file: string } }>('/tiles/:z/:x/:file', async ({ params }, reply) => {
    const x = Number(params.x);
    const y = parseInt(params.file, 10);
    let blocks = '';
    for (let left = 0; left < SIZE; left += BLOCK) {
      for (let top = 0; top < SIZE; top += BLOCK) {
        const luck = dice(`${params.z} ${x} ${y} ${left} ${top}`);
        const fill = luck < 0.1 ? '#cfe8cf' : luck < 0.14 ? '#cfe0f3' : luck < 0.5 ? '#e9ebf1' : '#e4e7ee';
        blocks += `<rect x="${left + 4}" y="${top + 4}" width="${BLOCK - 8}" height="${BLOCK - 8}" rx="4" fill="${fill}"/>`;
      }
    }
    const avenue = (across: boolean) =>
      `<path d="${across ? 'M0 128H256' : 'M128 0V256'}" stroke="#f7d98b" stroke-width="15"/><path d="${across ? 'M0 128H256' : 'M128 0V256'}" stroke="#ffeebd" stroke-width="11"/>`;
    const avenues = (y % 3 === 0 ? avenue(true) : '') + (x % 4 === 0 ? avenue(false) : '');
    return reply
      .type('image/svg+xml')
      .header('Cache-Control', 'public, max-age=86400')
      .send(
        `<svg xmlns="http://www.w3.org/2000/svg" width="${SIZE}" height="${SIZE}"><rect width="${SIZE}" height="${SIZE}" fill="#fff"/>${blocks}${avenues}</svg>`,
      );
  });
}
