/*
 * Runs the history manager's methods against the storage module and compares what they return with
 * what the keys hold. Each store is awaited, because it reads the old list before it writes the
 * new one.
 */
import { storage } from '../../platform/storage';
import { SearchHistoryManager, SearchHistoryManagerType } from './SearchHistoryManager';

const { home, idea } = SearchHistoryManagerType;
const { storeSearchHistory: store, getCurrentSearchHistory: read, clearSearchHistory } = SearchHistoryManager;

test('the history contains the latest ten texts of each kind of search without repetitions', async () => {
  const texts = Array.from({ length: 11 }, (_, index) => `text ${index}`);
  // `text 0` is pushed out as the oldest of eleven, the repeated `text 5` keeps its place, and the
  // empty text is ignored.
  for (const text of [...texts, 'text 5', '']) await store(text, home);
  await store('咖啡', idea);
  expect(await read(home)).toEqual(texts.slice(1));
  expect(JSON.parse((await storage.get('kinmora_home_search')) ?? '')).toEqual(texts.slice(1));

  await clearSearchHistory(home);
  expect([await storage.get(home), await read(home), await read(idea)]).toEqual(['', [], ['咖啡']]);
});

test('an unreadable history counts as empty, and the next text replaces it', async () => {
  await storage.set(home, '{broken');
  expect(await read(home)).toEqual([]);
  await store('咖啡', home);
  expect(await read(home)).toEqual(['咖啡']);
});
