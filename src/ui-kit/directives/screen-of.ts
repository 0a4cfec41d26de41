/** The screen that an element stands on: others stay in the document below it, with the same names and classes. */
export function screenOf(element: Element): Element | Document {
  return element.closest('.ion-page') ?? element.ownerDocument;
}
