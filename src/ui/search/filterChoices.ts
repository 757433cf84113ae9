import type { Choice } from './DropdownSelector';

export interface SearchFilter {
  /** As the service knows it. */
  name: string;
  /** The option that restricts nothing. */
  defaultTitle: string;
  /** Shown until something is chosen, in place of `defaultTitle`. */
  title?: string;
  options: readonly Choice[];
  /** What is sent for an option, where that isn't its own text. */
  codes?: Record<string, string>;
}

/** An option of a filter, with the entry chosen under it where there are two levels. */
export interface Chosen {
  first: string;
  second?: string;
}

/** What is chosen, by the name of the filter. */
export type Choices = Record<string, Chosen | undefined>;

export const captionOf = ({ name, title, defaultTitle }: SearchFilter, choices: Choices) => {
  const chosen = choices[name];
  if (!chosen) return title ?? defaultTitle;
  return chosen.second ? `${chosen.first}/${chosen.second}` : chosen.first;
};

/** The filters as the service reads them: only those that restrict something. */
export function filterOf(filters: readonly SearchFilter[], choices: Choices): Record<string, string> {
  const restricting = filters.flatMap(({ name, defaultTitle, codes }) => {
    const chosen = choices[name];
    if (!chosen || chosen.first === defaultTitle) return [];
    const text = chosen.second ?? chosen.first;
    return [[name, codes?.[text] ?? text]];
  });
  return Object.fromEntries(restricting);
}
