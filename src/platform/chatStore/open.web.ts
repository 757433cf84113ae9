import { openIndexedStore } from './indexed.web';

/** The browser's database for chats. */
export const database = openIndexedStore();
