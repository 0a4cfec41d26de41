/** What a link of an article opens in the catalogue. */
export interface ArticleLink {
  store: string | undefined;
  product?: string;
  search?: string;
  category?: string;
}

/** The attribute that holds the number of a button's link. */
const LINK = 'data-link-number';
const MARKERS = '.BuyBtn, .SearchBtn, .CategoryBtn';

/**
 * Returns the article with one of our buttons for each link, instead of the label for the website. The buttons are part
 * of the markup, so that they don't get lost when it is rendered again. An embedded video, which the app doesn't show,
 * becomes a link to it.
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
    marker.closest('a')?.removeAttribute('href'); // it leads to the website, the button to the app's own page
    links.push({ ...link, store: storeid || undefined });
  }
  for (const video of page.querySelectorAll('iframe')) {
    const address = /^(?:https:)?(\/\/.+)/i.exec(video.getAttribute('src') ?? '')?.[1];
    if (!address) continue;
    const link = page.createElement('a');
    link.href = `https:${address}`;
    link.textContent = 'Ver video';
    video.replaceWith(link);
  }
  return { markup: page.body.innerHTML, links };
}

/** Returns the link whose button was tapped. */
export function tappedLink({ target }: Event, links: readonly ArticleLink[]): ArticleLink | undefined {
  const number = (target as Element).closest(`[${LINK}]`)?.getAttribute(LINK);
  return links[Number(number ?? NaN)];
}
