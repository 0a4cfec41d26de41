import { payoffCode } from './payoff-code';

it.each([
  ['the code of a normal reply', { header: '202' }, 202],
  ['the code of a reply with an error status', { status: 500, error: '{"header":500}' }, 500],
  ['a refusal without a code', { status: 402, error: '<html>' }, 402],
  ['nothing for a server that failed', { status: 500, error: '{"message":"Internal error"}' }, 0],
  ['nothing for an empty reply', null, 0],
  ['nothing without a reply', { status: 0, error: '' }, 0],
])('finds in the result of a payment %s', (_, reply, code) => {
  expect(payoffCode(reply)).toBe(code);
});
