import { checkPoints } from './points-check';

it.each([
  // points, balance, worth, total, leave, puntos, error
  [1594, 3240, 0.1, '259.40', 100, 159.4, null],
  [1595, 3240, 0.1, '259.40', 100, 159.5, 'limitPointsGrandTotal'],
  [300, 300, 0.5, '150.00', 0, 150, null],
  [300.01, 300, 0.5, '999', 0, 150.01, 'limitBalancePoints'],
  [5000, 300, 0.5, '100', 10, 2500, 'limitBalancePoints'],
  [0, 0, 0.1, '259.40', 10, 0, null],
  [0, 0, 0.1, '9.99', 10, 0, 'limitPointsGrandTotal'],
])('%s points of %s worth %s each, %s to pay, at least %s with money: %s, %s', (...row) => {
  const [points, balance, worth, total, leave, puntos, error] = row;
  expect(checkPoints(points, { balance, worth, total, leave })).toEqual({ puntos, error });
});
