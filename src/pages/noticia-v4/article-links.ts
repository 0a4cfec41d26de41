/** Where a link of an article leads in the catalogue. */
export interface ArticleLink {
  store: string | undefined;
  product?: string;
  search?: string;
  category?: string;
}

/** Marks the link that a button of ours stands for. */
const LINK = 'data-link-number';
const MARKERS = '.BuyBtn, .SearchBtn, .CategoryBtn';

/**
 * The article with a button of ours in each of its links, in place of the label that is meant for the web. The buttons
 * are a part of the markup, so that they are there whenever it is drawn.
 */
export function withButtons(markup: string, label: string): { markup: string; links: ArticleLink[] } {
  const page = new DOMParser().parseFromString(markup, 'text/html');
  const links: ArticleLink[] = [];
  for (const marker of page.querySelectorAll<HTMLElement>(MARKERS)) {
    marker.querySelector('strong')?.remove();
    const { id, openSearch, categoryTop, subCategory, finalCategory, storeid } = marker.dataset;
    const link = {
      product: id || undefined,
      search: openSearch || undefined,
      category: categoryTop && (subCategory || finalCategory || categoryTop),
    };
    if (!link.product && !link.search && !link.category) continue;
    const button = page.createElement('button');
    button.className = 'btn wide';
    button.textContent = label;
    button.setAttribute(LINK, String(links.length));
    marker.append(button);
    links.push({ ...link, store: storeid || undefined });
  }
  return { markup: page.body.innerHTML, links };
}

/** The link whose button was tapped. */
export function tappedLink({ target }: Event, links: readonly ArticleLink[]): ArticleLink | undefined {
  const number = (target as Element).closest(`[${LINK}]`)?.getAttribute(LINK);
  return links[Number(number ?? NaN)];
}
