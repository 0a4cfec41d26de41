let sheet: Promise<void> | undefined;

/** Loads `src/theme/pages.css`, the styles that all pages except the first ones share. Loads them only once. */
export function pagesLook(): Promise<void> {
  return (sheet ??= new Promise((resolve, reject) => {
    const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', href: 'pages.css' });
    link.onload = () => resolve();
    link.onerror = () => {
      link.remove();
      sheet = undefined;
      reject(new Error('pages.css could not be loaded'));
    };
    // Insert it before the styles of the components, so that those take precedence.
    document.querySelector('link[rel=stylesheet]')!.after(link);
  }));
}
