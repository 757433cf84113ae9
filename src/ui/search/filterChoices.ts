import type { Choice } from './DropdownSelector';

export interface SearchFilter {
  /** The filter's name in requests. */
  name: string;
  /** The option that removes the filter. */
  defaultTitle: string;
  /** Shown instead of `defaultTitle` until something is chosen. */
  title?: string;
  options: readonly Choice[];
  /** The values to send for options that differ from their text. */
  codes?: Record<string, string>;
}

/** The chosen option of a filter. `second` is the one in the second column, if there is one. */
export interface Chosen {
  first: string;
  second?: string;
}

/** The chosen options by the name of their filter. */
export type Choices = Record<string, Chosen | undefined>;

export const captionOf = ({ name, title, defaultTitle }: SearchFilter, choices: Choices) => {
  const chosen = choices[name];
  if (!chosen) return title ?? defaultTitle;
  return chosen.second ? `${chosen.first}/${chosen.second}` : chosen.first;
};

/** Returns the filters for a request. Those without a restriction are left out. */
export function filterOf(filters: readonly SearchFilter[], choices: Choices): Record<string, string> {
  const restricting = filters.flatMap(({ name, defaultTitle, codes }) => {
    const chosen = choices[name];
    if (!chosen || chosen.first === defaultTitle) return [];
    const text = chosen.second ?? chosen.first;
    return [[name, codes?.[text] ?? text]];
  });
  return Object.fromEntries(restricting);
}
