/**
 * Returns the screen that an element is on. Search in this instead of the document, which also holds the screens below
 * it, with the same names and classes.
 */
export function screenOf(element: Element): Element | Document {
  return element.closest('.ion-page') ?? element.ownerDocument;
}
