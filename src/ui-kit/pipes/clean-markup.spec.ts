/*
 * Checks cleanMarkup by exact comparison of strings, first with markup that must come through
 * unchanged, then with pairs of input and result. The last test puts the result into the page and
 * clicks it, because a coupon is turned by a click listener that clean-markup adds to the document
 * when it is imported.
 */
import { cleanMarkup } from './clean-markup';

it.each([
  '<p id="a" class="b" style="color: red" data-link="c">Hola</p>',
  '<a href="tel:8001234567">Llama</a>',
  '<a href="mailto:a@b.mx">Escribe</a>',
  '<a href="#abajo">Baja</a>',
  '<img src="data:image/png;base64,AAAA" alt="">',
])('keeps %s', (markup) => expect(cleanMarkup(markup)).toBe(markup));

it.each([
  ['<img src="x" onerror="steal()">', '<img src="x">'],
  ['<a href="https://kz.mx">x</a>', '<a href="https://kz.mx" target="_blank" rel="noopener">x</a>'],
  ['<a href=" //kz.mx">x</a>', '<a href="https://kz.mx" target="_blank" rel="noopener">x</a>'],
  ['<a href="javascript:steal()">x</a>', '<a>x</a>'],
  ['<a href="appkz://link?action=1">x</a>', '<a>x</a>'],
  ['<script>steal()</script>a<style>* { display: none }</style>', 'a'],
  ['<form action="//x"><input name="password">b</form>', 'b'],
  ['<b onclick="toogleClubkzCoupon(\'a\'); steal()">x</b>', '<b>x</b>'],
  ['<b onclick="toogleClubkzCoupon(steal())">x</b>', '<b>x</b>'],
])('cleans %s', (markup, clean) => expect(cleanMarkup(markup)).toBe(clean));

it('lets a button flip a club coupon', () => {
  document.body.innerHTML = cleanMarkup(
    `<div id="cupon-7"><i class="front-side"></i><i class="back-side inactive"></i></div>
     <button onclick="toogleClubkzCoupon('cupon-7')"><b>Voltear</b></button>`,
  );
  const sides = () => [...document.querySelectorAll('i')].map((side) => side.className);
  // The click lands on the bold text inside the button and bubbles up to the document, where
  // closest finds the button that carries the coupon's id.
  document.querySelector('b')!.click();
  expect(sides()).toEqual(['front-side inactive', 'back-side']);
  document.querySelector('b')!.click();
  expect(sides()).toEqual(['front-side', 'back-side inactive']);
});
