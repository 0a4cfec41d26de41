import { captionMarkup } from './instagram';

it.each([
  ['Hola <b>\nadiós', 'Hola &lt;b&gt;<br>adiós'],
  ['Ve a www.kz.mx. Ya', 'Ve a <a class="twtr-hyperlink" data-link="http://www.kz.mx">www.kz.mx</a>. Ya'],
  [
    'https://kz.mx/azotea-mid-2026?a=1&b=2\n#kz',
    '<a class="twtr-hyperlink" data-link="https://kz.mx/azotea-mid-2026?a=1&amp;b=2">https://kz.mx/azotea-mid...</a><br>#kz',
  ],
])('shows %j as markup in which only addresses and line breaks are more than text', (text, markup) => {
  expect(captionMarkup(text)).toBe(markup);
});
