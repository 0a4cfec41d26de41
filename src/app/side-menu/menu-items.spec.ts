/*
 * Loads the menu under four conditions and compares the references of the resulting entries, in
 * order. A failure keeps the built-in entries, while a valid answer without a menu empties the
 * list.
 */
import { TestBed } from '@angular/core/testing';
import { ApiResourcesProvider } from '@services/api/resources';
import type { Menus } from '@services/api/records/content';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { type Observable, of, throwError } from 'rxjs';
import { MenuItems } from './menu-items';

const builtIn = ['16', '2', '10', '12', '17'];

// Each row holds a title, whether the phone is online, the server's answer and the expected
// references. The offline row's answer would give an empty list, so getting the built-in entries
// shows that it wasn't used.
it.each([
  ['offline', false, of({ data: {} }), builtIn],
  ['a failing server', true, throwError(() => ({ status: 500 })), builtIn],
  ['a response without a menu', true, of({ data: {} }), []],
  [
    'a menu',
    true,
    of({ data: { menus: [{ id: '1', referencia: '10', nombre: 'Favoritos', submenu: false }] } }),
    ['10'],
  ],
] as const)('%s', async (_title, online, answer, expected) => {
  TestBed.inject(GlobalVarsProvider).isConnectNetwork = online;
  vi.spyOn(TestBed.inject(ApiResourcesProvider), 'getMenu').mockReturnValue(answer as Observable<Menus>);
  const items = TestBed.inject(MenuItems);
  await items.load();
  expect(items.pages().map((item) => item.referencia)).toEqual(expected);
});
