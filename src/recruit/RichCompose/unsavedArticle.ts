import { storage } from '../../platform/storage';
import type { ArticleBody } from '../../store/records/article';

const KEY = 'kinmora_article';

type Article = Pick<ArticleBody, 'title' | 'body'>;

/** What was written and not saved: the editor may close without a question, such as when the sign-in expires. */
export const unsavedArticle = {
  async read(): Promise<Article | undefined> {
    try {
      return JSON.parse((await storage.get(KEY)) || 'null') ?? undefined;
    } catch {
      return undefined;
    }
  },
  keep: ({ title, body }: Article) => storage.set(KEY, JSON.stringify({ title, body })).catch(console.warn),
  forget: () => storage.remove(KEY).catch(console.warn),
};
