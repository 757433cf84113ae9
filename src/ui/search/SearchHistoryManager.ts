import { storage } from '../../platform/storage';

/** The storage keys of the search histories. */
export const SearchHistoryManagerType = {
  /** The search for partners and opportunities. */
  home: 'kinmora_home_search',
  idea: 'kinmora_idea_search',
} as const;

export type SearchHistoryKind = (typeof SearchHistoryManagerType)[keyof typeof SearchHistoryManagerType];

const MOST = 10;

/** The texts for which the member has searched, the newest last. */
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

  /** Adds a text unless it is already there. Only the latest ten are kept. */
  async storeSearchHistory(text: string, kind: SearchHistoryKind): Promise<void> {
    const before = await SearchHistoryManager.getCurrentSearchHistory(kind);
    if (!text || before.includes(text)) return;
    await storage.set(kind, JSON.stringify([...before, text].slice(-MOST)));
  },

  clearSearchHistory: (kind: SearchHistoryKind) => storage.set(kind, ''),
};
