import { storage } from '../../platform/storage';

const KEY = 'kinmora_article';

export interface Article {
  title: string;
  /** HTML. */
  body: string;
}

/** An article with the service's draft that it grew from. */
export interface KeptArticle extends Article {
  base: string;
}

/** What was written and not saved: the editor may close without a question, such as when the sign-in expires. */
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
  /** Written in the editor before the others were there. */
  typed?: KeptArticle;
  /** Left on this device. */
  kept?: KeptArticle;
  /** On the service; nothing when it could not be asked. */
  saved?: Article;
}

/** Which article to go on with, and one that would be lost by that. */
export function newestOf({ typed, kept, saved }: Drafts): { newest?: Article; other?: Article } {
  /** The service's draft, if it was saved after `article` had been begun. */
  const savedSince = (article: KeptArticle) =>
    saved?.body && saved.body !== article.base && saved.body !== article.body ? saved : undefined;
  if (typed) return { newest: typed, other: kept ?? savedSince(typed) };
  if (!kept) return { newest: saved };
  const later = savedSince(kept);
  return later ? { newest: later, other: kept } : { newest: kept };
}
