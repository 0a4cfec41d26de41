const GAP = '  ';
const HIDDEN = 12;

/** Turns "4242424242424242" into "4242  4242  4242  4242". */
export function groupDigits(digits: string, group: number): string {
  return (digits.match(new RegExp(`.{1,${group}}`, 'g')) ?? []).join(GAP);
}

export function maskDigits(digits: string): string {
  return digits.slice(0, HIDDEN).replace(/\d/g, 'X') + digits.slice(HIDDEN);
}

/** Returns the position of the caret in the grouped text when `count` digits are before it. */
export function placeOfDigit(count: number, group: number): number {
  return count + Math.max(0, Math.ceil(count / group) - 1) * GAP.length;
}

export interface Edit {
  /** The field's text before and after the caret. */
  before: string;
  after: string;
  inputType: string;
}

/**
 * Returns the digits after the user has edited the grouped text, and how many of them are before the caret (`typed`).
 * In a masked number, an "X" keeps the digit that it hides. Extra digits are refused; those behind the caret stay.
 */
export function digitsAfterEdit(digits: string, edit: Edit, size: number): { digits: string; typed: number } {
  const signs = (text: string) => [...text.replace(/[^\dX]/g, '')];
  const kept = signs(edit.after).length;
  let after = kept ? digits.slice(-kept) : '';
  let before = signs(edit.before)
    .map((sign, at) => (sign === 'X' ? digits[at] : sign))
    .join('');
  if (before + after === digits) {
    // Only the space between two groups was deleted: delete the digit beside it
    if (edit.inputType === 'deleteContentBackward') before = before.slice(0, -1);
    if (edit.inputType === 'deleteContentForward') after = after.slice(1);
  }
  before = before.slice(0, Math.max(0, size - after.length));
  return { digits: before + after, typed: before.length };
}
