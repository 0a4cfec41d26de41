/*
 * Follows a customer's record between the app's state, the unencrypted storage and the secure
 * storage. The card number travels with the record in memory but is split off on every write, and
 * `read` joins the two again. The tests therefore look into both storages as well as at the result
 * of `read`.
 */
import { TestBed } from '@angular/core/testing';
import { KeyValueStorage } from '@platform/key-value-storage';
import { GlobalVarsProvider } from './global-vars';
import { SecureStorageProvider } from './secure-storage';
import { StoredPerson } from './stored-person';

const diego = { userId: '1004', firstName: 'Diego', fax1: '48210', fax2: '6003110000004821' };

it('stores the number of the store card separately, and returns it with the record', async () => {
  const [person, storage] = [TestBed.inject(StoredPerson), TestBed.inject(KeyValueStorage)];
  await person.begin(diego);
  expect(JSON.stringify(await storage.get('person'))).not.toContain(diego.fax2);
  expect(await person.read()).toEqual(diego);

  const { fax2: _, ...withoutCard } = diego;
  // An empty number removes the card from the secure storage, and the other fields are kept from
  // the app's state.
  await person.keep({ fax2: '' });
  expect(await person.read()).toEqual(withoutCard);

  await person.begin(diego);
  await person.end();
  expect([await person.read(), await TestBed.inject(SecureStorageProvider).get('fax2')]).toEqual([null, '']);
});

it('reads the record of an earlier version, and removes the card number from it', async () => {
  const [person, storage] = [TestBed.inject(StoredPerson), TestBed.inject(KeyValueStorage)];
  // Written directly, so that the number is still inside the record. The first `read` moves it
  // out.
  await storage.set('person', diego);
  expect(await person.read()).toEqual(diego);
  expect(await storage.get('person')).not.toHaveProperty('fax2');
});

it('asks again for a record that the customer has changed in the meantime', async () => {
  const person = TestBed.inject(StoredPerson);
  await person.begin(diego);
  const answers = [diego, { ...diego, firstName: 'Dieguito' }];
  await person.renew(async () => {
    // Only the first question is interrupted by a change. Its answer is dropped, and the second
    // question gets the new name.
    if (answers.length === 2) person.changed();
    return answers.shift()!;
  });
  expect(TestBed.inject(GlobalVarsProvider).person?.firstName).toBe('Dieguito');
});
