import type { Suggestions } from '@services/api/records/catalogue';

/** A word has a `term`; a category or brand has the other fields. */
export interface SuggestionEntry {
  term?: string;
  name?: string;
  fullPath?: string;
  value?: string;
}

/** A text, split around the first match of the typed text. */
export interface Marked {
  before: string;
  match: string;
  after: string;
}

export function markMatch(value: string, typed: string): Marked {
  const text = value.trim();
  const search = typed.trim();
  const lower = search.toLowerCase();
  const forms = [search, lower, search.toUpperCase(), lower.charAt(0).toUpperCase() + lower.slice(1)];
  const match = forms.find((form) => form && text.includes(form));
  if (!match) return { before: text, match: '', after: '' };
  const at = text.indexOf(match);
  return { before: text.slice(0, at), match, after: text.slice(at + match.length) };
}

/** Returns the entries of a group whose name contains the typed text. */
export function entriesOf(
  answer: Suggestions | undefined,
  identifier: 'Category' | 'Brand',
  typed: string,
): SuggestionEntry[] {
  const group = answer?.suggestionView?.find((group) => group.identifier === identifier);
  const search = typed.trim().toLowerCase();
  return (group?.entry ?? []).filter((entry) => entry.name?.toLowerCase().includes(search));
}
