const GAP = '  ';
const HIDDEN = 12;

/** "4242424242424242" as "4242  4242  4242  4242". */
export function groupDigits(digits: string, group: number): string {
  return (digits.match(new RegExp(`.{1,${group}}`, 'g')) ?? []).join(GAP);
}

export function maskDigits(digits: string): string {
  return digits.slice(0, HIDDEN).replace(/\d/g, 'X') + digits.slice(HIDDEN);
}

/** Where the caret stands behind the first digits. */
export function placeOfDigit(count: number, group: number): number {
  return count + Math.max(0, Math.ceil(count / group) - 1) * GAP.length;
}

export interface Edit {
  /** The field's text on both sides of the caret. */
  before: string;
  after: string;
  inputType: string;
}

/**
 * The digits after an edit of their written form, and how many of them stand before the caret.
 * An "X" stands for the digit that it hides. What is too much is refused; the digits behind the caret stay.
 */
export function digitsAfterEdit(digits: string, edit: Edit, size: number): { digits: string; typed: number } {
  const signs = (text: string) => [...text.replace(/[^\dX]/g, '')];
  const kept = signs(edit.after).length;
  let after = kept ? digits.slice(-kept) : '';
  let before = signs(edit.before)
    .map((sign, at) => (sign === 'X' ? digits[at] : sign))
    .join('');
  if (before + after === digits) {
    // Only a gap was deleted: the digit beside it is meant
    if (edit.inputType === 'deleteContentBackward') before = before.slice(0, -1);
    if (edit.inputType === 'deleteContentForward') after = after.slice(1);
  }
  before = before.slice(0, Math.max(0, size - after.length));
  return { digits: before + after, typed: before.length };
}
