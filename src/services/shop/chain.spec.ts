import { facadeWith } from '../../testing/facade';
import { TestBed } from '@angular/core/testing';
import { ChainProvider } from './chain';

it('switches app state, commerce client and facade together, and only to one of the two chains', () => {
  const { api, globalVars } = facadeWith();
  const chains = TestBed.inject(ChainProvider);
  const stores = () => [globalVars.storeId, api.commerce.storeId, api.storeId].map(String);

  expect(chains.switchTo(715839934)).toBe(true);
  expect(stores()).toEqual(['715839934', '715839934', '715839934']);
  expect(globalVars.staticResources?.ubicacion).toBe('ZuveDederu');
  expect(document.body.className).toContain('chain-kzstreet');
  expect(chains.choices().map((chain) => chain.current)).toEqual([false, true]);

  for (const other of ['abc', '715840484', '', null, undefined]) expect(chains.switchTo(other)).toBe(false);
  expect(stores()).toEqual(['715839934', '715839934', '715839934']);

  chains.switchTo('1');
  expect([...document.body.classList].filter((name) => name.startsWith('chain-'))).toEqual(['chain-quenforta']);
});
