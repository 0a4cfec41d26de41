/*
 * Checks how the address book merges, adds and deletes addresses, with a fake HTTP server in place
 * of the real one. Each test registers answers by method and address, calls the facade and
 * compares the emitted value or the failure. The table feeds pairs of person record and contact
 * answer into the same call, so that each row shows one rule of the merged list.
 */
import { firstValueFrom } from 'rxjs';
import { failure } from '../../../testing/fake-http';
import { facadeWith, outcome } from '../../../testing/facade';

const saved = { nickName: 'Casa de mamá', addressId: '2' };
/**
 * `ownEntry` shows what has to be dropped from this record: `userId`, the empty `city`, and the
 * second attribute, which has no `contactInfoAttrKey`.
 */
const own = {
  userId: '7',
  nickName: 'ana@b.mx',
  addressId: '1',
  city: '',
  attributes: [{ contactInfoAttrKey: 'addressField1', contactInfoAttrValue: 'Ruiz' }, { pProfileAttrValue: '26' }],
};
const ownEntry = {
  primary: 'true',
  nickName: 'ana@b.mx',
  addressId: '1',
  attributes: [{ key: 'addressField1', value: 'Ruiz' }],
};

// The street is the part of the first address line before the first '|'. 'Durango|12|' has one,
// but '||' gives '', and then a name that is only a number leaves the address out.
it.each([
  ['own first, then the saved ones', own, { contact: [saved] }, [ownEntry, saved]],
  [
    'the own one has no name, only a number, but a street',
    { ...own, nickName: '12345', addressLine: ['Durango|12|', 'Roma Sur', ''] },
    { contact: [saved] },
    [{ ...ownEntry, nickName: '12345', addressLine: ['Durango|12|', 'Roma Sur', ''] }, saved],
  ],
  [
    'the own one has neither name nor street',
    { ...own, nickName: '12345', addressLine: ['||', '', ''] },
    { contact: [saved] },
    [saved],
  ],
  ['no own address', { userId: '7' }, { contact: [saved] }, [saved]],
  ['no saved ones', own, {}, [ownEntry]],
  ['404 for the saved ones means none', own, failure(404), [ownEntry]],
  ['none at all', { userId: '7' }, failure(404), []],
  ['any other failure does not mean none', own, failure(500), { failed: expect.objectContaining({ status: 500 }) }],
  ['no connection', own, failure(0), { failed: expect.objectContaining({ status: 0 }) }],
  ['an unknown person', failure(404), { contact: [saved] }, { failed: expect.objectContaining({ status: 404 }) }],
])('lists the addresses: %s', async (_case, person, contacts, expected) => {
  const { http, api } = facadeWith();
  http.on('GET', 'person/@self', person).on('GET', 'person/@self/contact', contacts);
  expect(await outcome(api.getAllPersonContact())).toEqual(expected);
});

it('fails with 404 for an unknown postal code', async () => {
  const { http, api } = facadeWith();
  http.on('POST', 'address', []);
  await expect(firstValueFrom(api.addressByZipCode('00000'))).rejects.toBe(404);
});

it('adds an address, saves its second surname separately, and encodes the name of an address to delete', async () => {
  const { http, api } = facadeWith();
  http
    .on('POST', 'person/@self/contact', { addressId: '2' })
    .on('POST', 'UpdateAddressField', failure(500))
    .on('DELETE', 'person/@self/contact/Casa%20de%20mam%C3%A1', {});
  api.globalVars.person = { userId: '7' };

  // The failure 500 of `UpdateAddressField` must not reach the caller, because the address itself
  // has been added.
  expect(await firstValueFrom(api.addPersonContact(saved))).toEqual({ addressId: '2' });
  expect(http.sent('UpdateAddressField')[0].body).toMatchObject({
    addressId: '2',
    memberId: '7',
    fields: { lastnamemat: null },
  });
  expect(await firstValueFrom(api.deletePersonContact(saved))).toEqual({});
});
