import { TestBed } from '@angular/core/testing';
import { facadeWith } from '../../testing/facade';
import { EarlierPaymentChoice } from './earlier-payment-choice';

const CANNOT = 'Ahora no puedes pagar todo el pedido con puntos. Choose another.';
const TYPE = 'Escribe arriba 3,032.50 puntos para pagar todo el pedido.';

it.each([
  // points on the card, least to pay in money, points typed: problem
  ['a customer without a card', null, '0', '', CANNOT],
  ['too few points', 3032.4, '0', '3032.4', CANNOT],
  ['a store that wants a part in money', 5000, '10', '3032.5', CANNOT],
  ['no points typed', 5000, '0', '', TYPE],
  ['too few typed', 5000, '0', '3032.4', TYPE],
  ['more typed than the order costs', 5000, '0', '3032.6', TYPE],
  ['the right number typed', 3032.5, '0', '3032.5', undefined],
])('an order of $303.25 and points as the method: %s', (_, BalancePoints, MinPermitAmount_Default, typed, problem) => {
  const { globalVars } = facadeWith({
    'activo-registro-clubkz-card-v2-9': '1',
    'activo-checkout-clubkz-card-v2-9': '1',
    'equivalencia-puntos-dinero-clubkz-puntos': '0.1',
    'payMethodId-clubkzpuntos': 'Puntos',
    'para-continuar-elige-otro-metodo-pago': 'Choose another.',
  });
  globalVars.enabledPuntos.rewards = true;
  const blueServiceResponse = { CardID: '4821', CustomerName: '', BalancePoints: BalancePoints ?? 0 };
  globalVars.person = {
    userId: '1',
    clubkzBalanceCheckoutCardType: '1',
    clubkzBalance: BalancePoints === null ? null : { backendResponse: { escenario: 1 }, blueServiceResponse },
  };
  const choice = TestBed.runInInjectionContext(() => new EarlierPaymentChoice());
  choice.settings.set({ MinPermitAmount_Default });
  choice.order.set({ orderId: '7', grandTotal: '303.25' });
  choice.methods.set([{ paymentMethodName: 'Puntos', description: '' }]);
  choice.chosen.set(choice.usable('clubkzpuntos')!);
  choice.accepted.set(true);
  choice.wishes().points.set(typed);
  expect([choice.problems()[0]?.text, choice.ready()]).toEqual([problem, !problem]);
});
