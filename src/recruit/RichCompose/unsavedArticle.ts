import { storage } from '../../platform/storage';

const KEY = 'kinmora_article';

export interface Article {
  title: string;
  /** HTML. */
  body: string;
}

/** `base` is the text of the service's draft from which the member started. */
export interface KeptArticle extends Article {
  base: string;
}

/**
 * The unsaved article on this device, since the editor can close without a question, such as when the sign-in
 * expires.
 */
export const unsavedArticle = {
  async read(): Promise<KeptArticle | undefined> {
    try {
      return JSON.parse((await storage.get(KEY)) || 'null') ?? undefined;
    } catch {
      return undefined;
    }
  },
  keep: (article: KeptArticle) => storage.set(KEY, JSON.stringify(article)).catch(console.warn),
  forget: () => storage.remove(KEY).catch(console.warn),
};

interface Drafts {
  /** Typed in the editor before the others were loaded. */
  typed?: KeptArticle;
  /** Kept on this device by an earlier visit. */
  kept?: KeptArticle;
  /** The service's draft. Undefined if it couldn't be loaded. */
  saved?: Article;
}

/** Returns the article to continue with, and the one that would be lost by that. */
export function newestOf({ typed, kept, saved }: Drafts): { newest?: Article; other?: Article } {
  /** Returns the service's draft if it was saved after the member started `article`. */
  const savedSince = (article: KeptArticle) =>
    saved?.body && saved.body !== article.base && saved.body !== article.body ? saved : undefined;
  if (typed) return { newest: typed, other: kept ?? savedSince(typed) };
  if (!kept) return { newest: saved };
  const later = savedSince(kept);
  return later ? { newest: later, other: kept } : { newest: kept };
}
