import { facadeWith } from '../../testing/facade';
import { TestBed } from '@angular/core/testing';
import { ChainProvider } from './chain';

it('switches app state, commerce client and facade together, and only to one of the chains', () => {
  const { api, globalVars } = facadeWith();
  const chains = TestBed.inject(ChainProvider);
  const stores = () => [globalVars.storeId, api.commerce.storeId, api.storeId].map(String);

  expect(chains.switchTo(715839934)).toBe(true);
  expect(stores()).toEqual(['715839934', '715839934', '715839934']);
  expect(chains.current()?.name).toBe('kzstreet');
  expect(document.body.className).toContain('chain-kzstreet');

  for (const other of ['abc', '715840484', '', null, undefined]) expect(chains.switchTo(other)).toBe(false);
  expect(stores()).toEqual(['715839934', '715839934', '715839934']);

  chains.switchTo('1');
  expect([...document.body.classList].filter((name) => name.startsWith('chain-'))).toEqual(['chain-quenforta']);
});

it('follows an order into its chain with the cart of that chain', () => {
  const { globalVars } = facadeWith();
  const chains = TestBed.inject(ChainProvider);
  chains.switchTo('1');
  globalVars.cartItem = { orderId: '5' };
  chains.follow('abc');
  expect([globalVars.storeId, globalVars.cartItem]).toEqual(['1', { orderId: '5' }]);
  chains.follow('715839934');
  expect([globalVars.storeId, globalVars.cartItem]).toEqual(['715839934', null]);
});
