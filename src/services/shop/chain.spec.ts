/*
 * Checks how the app moves between chains. A switch must reach globalVars and both API clients,
 * following an order must also replace the cart, and a page that becomes visible again must
 * restore the right chain. The tests share the root providers of one test bed, so each starts from
 * a chain that it sets itself or switches to.
 */
import { Component } from '@angular/core';
import { facadeWith } from '../../testing/facade';
import { TestBed } from '@angular/core/testing';
import type { Order } from '@services/api/records/cart';
import { ChainProvider, keepToChain } from './chain';
import { OpenCartProvider } from './open-cart';

it('switches app state, commerce client and facade together, and only to one of the chains', () => {
  const { api, globalVars } = facadeWith();
  const chains = TestBed.inject(ChainProvider);
  const stores = () => [globalVars.storeId, api.commerce.storeId, api.storeId].map(String);

  expect(chains.switchTo(715839934)).toBe(true);
  expect(stores()).toEqual(['715839934', '715839934', '715839934']);
  expect(chains.current()?.name).toBe('kzstreet');
  expect(document.body.className).toContain('chain-kzstreet');

  // An id that matches no chain must leave all three stores as they were, which the next line
  // checks.
  for (const other of ['abc', '715840484', '', null, undefined]) expect(chains.switchTo(other)).toBe(false);
  expect(stores()).toEqual(['715839934', '715839934', '715839934']);

  chains.switchTo('1');
  expect([...document.body.classList].filter((name) => name.startsWith('chain-'))).toEqual(['chain-quenforta']);
});

it('switches to the chain of an order, and loads the cart of that chain', async () => {
  const { http, globalVars } = facadeWith();
  const [chains, cart] = [TestBed.inject(ChainProvider), TestBed.inject(OpenCartProvider)];
  const cartOf = (orderId: string) => ({ orderId, orderItem: [{ productId: '7', quantity: '1' }] }) as Order;
  http.on('GET', '/715839934/cart/@self', cartOf('6'));
  chains.switchTo('1');
  await cart.keep(cartOf('5'), '1');

  chains.follow('abc');
  expect([globalVars.storeId, cart.order()?.orderId]).toEqual(['1', '5']);
  chains.follow('715839934');
  // The cart of store 1 must disappear at once, while order 6 is still being loaded.
  expect([globalVars.storeId, cart.order()]).toEqual(['715839934', null]);
  await vi.waitFor(() => expect(cart.order()?.orderId).toBe('6'));
});

it('returns to the chain in which a page was opened, unless the customer has chosen another since', () => {
  @Component({ template: '' })
  class TestPage {
    /**
     * keepToChain uses inject, so it has to run during construction. It also remembers the current
     * chain at that moment.
     */
    constructor() {
      keepToChain();
    }
  }
  const { http } = facadeWith();
  http.on('GET', '/cart/@self', {});
  const chains = TestBed.inject(ChainProvider);
  chains.switchTo('1');
  const { nativeElement: page } = TestBed.createComponent(TestPage);
  const comeBack = () => {
    (page as Element).dispatchEvent(new Event('ionViewWillEnter'));
    return chains.current()?.name;
  };
  chains.follow('715839934');
  // Following an order doesn't change the chosen chain, so the page returns to the one in which it
  // was opened.
  expect(comeBack()).toBe('quenforta');
  chains.switchTo('715839934');
  expect(comeBack()).toBe('kzstreet');
  chains.follow('1');
  // The choice made with switchTo still differs from the one at opening, so it wins over the chain
  // just followed.
  expect(comeBack()).toBe('kzstreet');
});
