/*
 * Checks how the signed-in customer is loaded together with their club cards, what is reported
 * about them, and how their account is deleted. `personWith` prepares a customer and club flags
 * that allow all cards. The dictionary entries then decide which card requests are sent, and
 * single tests replace server answers to simulate slow, failing or differing services.
 */
import { TestBed } from '@angular/core/testing';
import { phone } from '@platform/phone';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import dayjs from 'dayjs';
import { firstValueFrom } from 'rxjs';
import { failure } from '../../../testing/fake-http';
import { facadeWith } from '../../../testing/facade';
import { getAgeRange } from './audience';

const CARD = 'activo-registro-clubkz-card-9';
const CARD_V2 = 'activo-registro-clubkz-card-v2-9';
const POINTS = 'activo-registro-clubkz-puntos-9';

/**
 * Lists the points card as not linked, which is an answer in itself: `pointsCard` returns scenario
 * 0 for it, and no further request is needed.
 */
const linkedRewards = {
  linked: { rewards: true, puntosKzVale: false },
  cards: { rewards: { last4Digits: '1234', customerName: 'Ana', balancePoints: '50', level: 'FAN' } },
};
const linkedPoints = {
  linked: { rewards: false, puntosKzVale: true },
  cards: { puntosKzVale: { last4Digits: '9876', customerName: 'Ana', balancePoints: 7 } },
};

function personWith(texts: Record<string, string>, person = {}) {
  const { http, api } = facadeWith(texts);
  http
    .on('GET', 'person/@self', { userId: '7', ...person })
    .on('GET', 'loyalty/flags', { enabled: { rewards: true, puntosKzVale: true, payment: true } });
  // Every call of `read` sends new requests, so a test can replace an answer between two reads.
  return { http, api, read: () => firstValueFrom(api.findPersonBySelf()) };
}

describe("a customer's club cards", () => {
  it('come from one request, which also returns the points card, and is sent at the same time as the others', async () => {
    const { http, read } = personWith({ [CARD_V2]: '1', [POINTS]: '1' });
    // The answers for the cards and the customer are held back until all three requests, including
    // the one for the flags, have been sent. If one of them waited for another's answer, the third
    // would never be sent and the test would fail.
    const allSent = () => vi.waitFor(() => expect(http.requests).toHaveLength(3));
    http.on('GET', 'loyalty/cards', () => allSent().then(() => linkedRewards));
    http.on('GET', 'person/@self', () => allSent().then(() => ({ userId: '7' })));
    const person = await read();
    // The digits '1234' are preceded by twelve zeros to make sixteen. The points arrive as the
    // text '50' and become a number, and the fields that the server left out get 0 and an empty
    // list.
    expect(person.clubkzBalance?.blueServiceResponse).toMatchObject({
      CardID: '0000000000001234',
      clubkzRewardsBalance: { balancePoints: 50, pointsInOneYear: 0, periods: [] },
    });
    expect(person.clubkzPuntosBalance?.backendResponse.escenario).toBe(0);
    expect(http.sent('loyalty/cards')).toHaveLength(1);
  });

  it('come from the balance requests when the older service is switched on', async () => {
    const { http, read } = personWith({ [CARD]: '1', [CARD_V2]: '1' });
    http
      .on('GET', 'CKZPuntos/getBalance', { backendResponse: { escenario: 1 }, blueServiceResponse: { CardID: '1' } })
      .on('GET', 'clubkzrewards/balance', { data: { level: 'VIP' } });
    const person = await read();
    // The level comes from the second request, whose `data` is put into the answer of the first.
    // Although both switches are on, the older service wins and `loyalty/cards` isn't requested.
    expect(person.clubkzBalance?.blueServiceResponse?.clubkzRewardsBalance?.level).toBe('VIP');
    expect(http.sent('loyalty/cards')).toHaveLength(0);
  });

  it('can be the points card alone', async () => {
    const { http, read } = personWith({ [POINTS]: '1' });
    http.on('GET', 'loyalty/cards', linkedPoints);
    const person = await read();
    expect(person.clubkzBalance).toBeNull();
    expect(person.clubkzPuntosBalance?.blueServiceResponse?.CardID).toBe('0000000000009876');
    // Only the request of type 2 is sent, and only after the flags have allowed the points card.
    expect(http.sent('loyalty/cards').map(({ parameters }) => parameters['type'])).toEqual(['2']);
  });

  it('are null when their service is down, but other errors are passed on', async () => {
    const { http, read } = personWith({ [CARD_V2]: '1' });
    // Both failures have status 500, so only the error key tells a club service that doesn't
    // respond from any other error.
    http.on('GET', 'loyalty/cards', failure(500, [{ errorKey: 'ERR_KZ_SERVICE_NOT_RESPONDING' }]));
    expect((await read()).clubkzBalance).toBeNull();
    http.on('GET', 'loyalty/cards', failure(500));
    await expect(read()).rejects.toMatchObject({ status: 500 });
    // The request for the cards still fails here, but its failure is ignored because the flags
    // rule out a rewards card.
    http.on('GET', 'loyalty/flags', { enabled: { rewards: false } }); // then there can't be any cards
    expect((await read()).clubkzBalance).toBeNull();
    http.on('GET', 'loyalty/flags', failure(503));
    await expect(read()).rejects.toMatchObject({ status: 503 });
  });
});

it('asks for the customer again if the answer is lost', async () => {
  const { http, api } = personWith({});
  // The first attempt fails and the single retry takes the second answer.
  const answers = [failure(0), { userId: '7' }];
  http.on('GET', 'person/@self', () => answers.shift());
  expect(await firstValueFrom(api.findPersonWithoutCards())).toMatchObject({ userId: '7' });
});

it('sends age and gender to analytics and marketing only if they are known', async () => {
  const reports = async (person: object) => {
    // The recorded calls add up over several reports, so only those made after this point are
    // returned.
    const before = phone.calls().length;
    await personWith({}, person).read();
    return phone
      .calls()
      .slice(before)
      .map(({ args }) => args);
  };
  // The 25th birthday is tomorrow, so the customer is still 24 and belongs to '18-24'. Subtracting
  // the birth year alone would give 25.
  const birthday = dayjs().subtract(25, 'year').add(1, 'day');
  const known = await reports({ gender: 'Female', dateOfBirth: birthday.format() });
  expect(known).toContainEqual(['gender', 'female']);
  expect(known).toContainEqual(['age', '18-24']);
  expect(known).toContainEqual(['Birthdate', birthday.format('DD/MM/YYYY')]);

  const unknown = await reports({ gender: 'Unspecified' });
  expect(unknown.filter(([name]) => name === 'gender' || name === 'age')).toEqual([]);
  // The capitalised `Gender` is still sent, but empty, while the lowercase `gender` is left out
  // altogether.
  expect(unknown).toContainEqual(['Gender', '']);
  expect([17, 18, 64, 65].map(getAgeRange)).toEqual(['under_18', '18-24', '55-64', '65+']);
});

it('deletes the account of the stored identity, and fails when the server refuses', async () => {
  const { http, api } = facadeWith();
  http.on('POST', 'eliminarCuentaUsuario', { response: { STATUS: 'SUCCESS' } });
  // The id in the request body is read from this stored identity, so it has to be set before the
  // call.
  await TestBed.inject(SecureStorageProvider).set('userIdentity', { userId: '42' });
  await firstValueFrom(api.eliminarCuenta());
  expect(http.requests[0].body).toMatchObject({ userId: '42', action: 'baja' });

  // The request itself succeeds here. The status in the answer makes the call fail, and the error
  // is the whole answer.
  http.on('POST', 'eliminarCuentaUsuario', { response: { STATUS: 'ERROR' } });
  await expect(firstValueFrom(api.eliminarCuenta())).rejects.toEqual({ response: { STATUS: 'ERROR' } });
});
