import { storage } from '../../platform/storage';

/** Where each kind of search keeps its history. */
export const SearchHistoryManagerType = {
  /** Partners and opportunities. */
  home: 'kinmora_home_search',
  idea: 'kinmora_idea_search',
} as const;

export type SearchHistoryKind = (typeof SearchHistoryManagerType)[keyof typeof SearchHistoryManagerType];

const MOST = 10;

/** What the member has searched for, the newest last. */
export const SearchHistoryManager = {
  async getCurrentSearchHistory(kind: SearchHistoryKind): Promise<string[]> {
    const stored = await storage.get(kind);
    try {
      const texts: unknown = JSON.parse(stored || '[]');
      return Array.isArray(texts) ? texts.filter((text) => typeof text === 'string') : [];
    } catch {
      return [];
    }
  },

  /** A text that is known keeps its place; the oldest one makes room for the eleventh. */
  async storeSearchHistory(text: string, kind: SearchHistoryKind): Promise<void> {
    const known = await SearchHistoryManager.getCurrentSearchHistory(kind);
    if (!text || known.includes(text)) return;
    await storage.set(kind, JSON.stringify([...known, text].slice(-MOST)));
  },

  clearSearchHistory: (kind: SearchHistoryKind) => storage.set(kind, ''),
};
