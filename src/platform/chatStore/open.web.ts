import { openIndexedStore } from './indexed.web';

/** Where this browser keeps its chats. */
export const database = openIndexedStore();
