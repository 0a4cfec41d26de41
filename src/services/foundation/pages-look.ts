let sheet: Promise<void> | undefined;

/** Fetches what pages behind the first screens share of the look, once: `src/theme/pages.css`. */
export function pagesLook(): Promise<void> {
  return (sheet ??= new Promise((resolve, reject) => {
    const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', href: 'pages.css' });
    link.onload = () => resolve();
    link.onerror = () => {
      link.remove();
      sheet = undefined;
      reject(new Error('The look of the pages could not be loaded'));
    };
    // Before the styles of all components, which win over it
    document.querySelector('link[rel=stylesheet]')!.after(link);
  }));
}
