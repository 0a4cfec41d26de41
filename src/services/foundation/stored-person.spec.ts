import { TestBed } from '@angular/core/testing';
import { KeyValueStorage } from '@platform/key-value-storage';
import { SecureStorageProvider } from './secure-storage';
import { StoredPerson } from './stored-person';

const diego = { userId: '1004', firstName: 'Diego', fax1: '48210', fax2: '6003110000004821' };

it('stores the number of the store card separately, and returns it with the record', async () => {
  const [person, storage] = [TestBed.inject(StoredPerson), TestBed.inject(KeyValueStorage)];
  await person.write(diego);
  expect(JSON.stringify(await storage.get('person'))).not.toContain(diego.fax2);
  expect(await person.read()).toEqual(diego);

  const { fax2: _, ...withoutCard } = diego;
  await person.write({ ...diego, fax2: '' });
  expect(await person.read()).toEqual(withoutCard);

  await person.write(diego);
  await person.remove();
  expect([await person.read(), await TestBed.inject(SecureStorageProvider).get('fax2')]).toEqual([null, '']);
});

it('reads the record of an earlier version, and removes the card number from it', async () => {
  const [person, storage] = [TestBed.inject(StoredPerson), TestBed.inject(KeyValueStorage)];
  await storage.set('person', diego);
  expect(await person.read()).toEqual(diego);
  expect(await storage.get('person')).not.toHaveProperty('fax2');
});
