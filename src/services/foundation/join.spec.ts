/*
 * Checks that `join` copies operations onto a service and refuses names it already has.
 */
import { join } from './join';

it('adds the operations of all families, and rejects a name that already exists', () => {
  class Service {
    own() {
      return 'own';
    }
  }
  const service = new Service();
  join(service, [{ a: () => 1 }, { b: () => 2 }]);
  expect(service).toMatchObject({ a: expect.any(Function), b: expect.any(Function) });
  // `own` sits on the prototype, which `in` searches too.
  for (const name of ['a', 'own']) expect(() => join(service, [{ [name]: () => 3 }])).toThrow(`"${name}"`);
});
