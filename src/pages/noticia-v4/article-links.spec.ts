import { tappedLink, withButtons } from './article-links';

const MARKUP = `<p>Hola</p>
  <p class="BuyBtn" data-id="7" data-open-search="x" data-storeid="2"><strong>Comprar</strong></p>
  <a class="SearchBtn" data-open-search="gorra" href="https://kz.mx"><strong>Ver</strong></a>
  <p class="CategoryBtn" data-category-top="1" data-final-category="3"></p>
  <p class="CategoryBtn"><strong>Nada</strong></p>`;

it('adds a button for each link of an article, and finds the link of a tapped button', () => {
  const { markup, links } = withButtons(MARKUP, 'Ir <a> comprar');
  const article = document.createElement('div');
  article.innerHTML = markup;
  const buttons = [...article.querySelectorAll('button')];
  expect(buttons.map((button) => button.textContent)).toEqual(Array(3).fill('Ir <a> comprar'));
  expect(article.querySelector('strong, [href]')).toBeNull();

  const tapped = buttons.map((button) => tappedLink({ target: button } as unknown as Event, links));
  expect(tapped).toMatchObject([{ product: '7', store: '2' }, { search: 'gorra' }, { category: '3' }]);
  expect(tappedLink({ target: article } as unknown as Event, links)).toBeUndefined();
});

it('links to an embedded video if its address is secure', () => {
  const addresses = ['https://videos.mx/1?a=1&amp;b=2', '//videos.mx/2', 'http://videos.mx/3', 'javascript:x', ''];
  const { markup } = withButtons(addresses.map((src) => `<iframe src="${src}"></iframe>`).join(''), '');
  const article = document.createElement('div');
  article.innerHTML = markup;
  const links = [...article.querySelectorAll('a')].map((link) => link.getAttribute('href'));
  expect(links).toEqual(['https://videos.mx/1?a=1&b=2', 'https://videos.mx/2']);
});
