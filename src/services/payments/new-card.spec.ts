import { TestBed } from '@angular/core/testing';
import { CardGateway } from '@platform/card-gateway';
import { LoaderProvider } from '@services/foundation/loader';
import { facadeWith } from '../../testing/facade';
import { failure } from '../../testing/fake-http';
import { NewCard } from './new-card';

const CARD = { nameOnCard: 'ANA', number: '5', securityCode: '1', expiryMonth: '5', expiryYear: '27' };

function setUp() {
  vi.useFakeTimers();
  const { http } = facadeWith({ 'error-actualizar-sesion-banamex': 'El banco no respondió' });
  http.on('POST', 'banamex/session', { session: { id: 'S1' } });
  let answer!: (taken: boolean) => void;
  const updateSession = vi
    .spyOn(TestBed.inject(CardGateway), 'updateSession')
    .mockImplementation(() => new Promise((resolve) => (answer = resolve)));
  const slow = vi.spyOn(TestBed.inject(LoaderProvider), 'setContent').mockReturnValue();
  const story: unknown[] = [];
  TestBed.inject(NewCard)
    .send(CARD, { orderId: '7' }, { 'wc.url.banamex.evo': '/version/73' })
    .subscribe({ next: (session) => story.push(session), error: (text) => story.push(text) });
  return { http, updateSession, slow, story, answer: (taken: boolean) => answer(taken) };
}

it('puts the card into a session; a slow answer is announced', async () => {
  const { http, updateSession, slow, story, answer } = setUp();
  await vi.advanceTimersByTimeAsync(9_000);
  expect(updateSession).toHaveBeenCalledWith({ ...CARD, sessionId: 'S1', apiVersion: '73' });
  expect([JSON.stringify(http.requests).includes('"ANA"'), slow.mock.calls.length]).toEqual([false, 0]);
  await vi.advanceTimersByTimeAsync(2_000);
  expect(slow).toHaveBeenCalledOnce();
  answer(true);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(story).toEqual(['S1']);
});

it('ends once: refused, unanswered, or without a session; what comes later changes nothing', async () => {
  const refused = setUp();
  await vi.advanceTimersByTimeAsync(100);
  refused.answer(false);
  await vi.advanceTimersByTimeAsync(40_000);
  expect(refused.story).toEqual(['El banco no respondió']);

  const silent = setUp();
  await vi.advanceTimersByTimeAsync(31_000);
  silent.answer(true);
  await vi.advanceTimersByTimeAsync(100);
  expect(silent.story).toEqual(['El banco no respondió']);

  const closed = setUp();
  closed.http.on('POST', 'banamex/session', failure(500, 'Cerrado'));
  await vi.advanceTimersByTimeAsync(40_000);
  expect([closed.story, closed.updateSession.mock.calls]).toEqual([[{ status: 500, error: 'Cerrado' }], []]);
});
