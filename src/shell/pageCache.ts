import { createQueue } from '../platform/queue';
import { storage } from '../platform/storage';
import type { PageCacheTicket } from '../store/request';
import { DAY } from './commonUtils/dates';
import { member } from './member';

/** The pages whose first answer is cached, in the order in which the member sees them. */
const PAGES = [
  { id: 'home', title: '首页（合伙人）' },
  { id: 'projects', title: '项目' },
  { id: 'profile', title: '我的' },
] as const;

export type CachedPage = (typeof PAGES)[number]['id'];

export interface InventoryRow {
  id: CachedPage;
  title: string;
  /** The number of stored answers for all members and guests. */
  entries: number;
  bytes: number;
  expired: boolean;
}

interface Identity {
  scope: string;
  token: string;
}

interface Entry {
  revision: string;
  updatedAt: number;
  expiresAt: number;
  data: unknown;
}

const MOST_BYTES = 1_500_000;
const PREFIX = 'kmr_page_cache_v1:';

const revisionKey = (page: string) => `${PREFIX}revision:${page}`;
const dataPrefix = (page: string) => `${PREFIX}data:${page}:`;
const dataKey = ({ page, scope, variant }: PageCacheTicket) =>
  `${dataPrefix(page)}${encodeURIComponent(scope)}:${encodeURIComponent(variant)}`;

const revisionOf = async (page: string) => (await storage.get(revisionKey(page))) || '0';

/** All operations run one after another, so that nothing can expire in the middle of another one. */
const inTurn = createQueue();

async function identity(): Promise<Identity> {
  await member.ready;
  const { token, id } = member;
  return token ? { scope: id, token } : { scope: 'guest', token: '' };
}

/** Whether the page was requested by the current member, perhaps with an earlier token. */
const isFor = async (ticket: PageCacheTicket) => ticket.scope === (await identity()).scope;

/** Returns a ticket for storing one answer. It becomes invalid when the member changes or the page expires. */
const begin = (page: CachedPage, variant = 'main') =>
  inTurn(
    async (): Promise<PageCacheTicket> => ({
      ...(await identity()),
      page,
      variant,
      revision: await revisionOf(page),
    }),
  );

async function current(ticket: PageCacheTicket): Promise<boolean> {
  if (!/^(guest|[1-9][0-9]*)$/.test(ticket.scope)) return false;
  if (ticket.page === 'profile' && !ticket.token) return false;
  const { scope, token } = await identity();
  const same = ticket.scope === scope && ticket.token === token;
  return same && ticket.revision === (await revisionOf(ticket.page));
}

/** Returns the cached answer. Returns nothing if there is none or if reading fails. */
const read = (ticket: PageCacheTicket) =>
  inTurn(async () => {
    try {
      if (!(await current(ticket))) return undefined;
      const entry = parse(await storage.get(dataKey(ticket)));
      const counts = entry && entry.expiresAt > Date.now() && entry.revision === ticket.revision;
      // Another member may have signed in while the entry was being read.
      return counts && (await current(ticket)) ? entry.data : undefined;
    } catch {
      return undefined;
    }
  });

const write = (ticket: PageCacheTicket, data: unknown) =>
  inTurn(async () => {
    try {
      if (!(await current(ticket))) return;
      const now = Date.now();
      const entry: Entry = { revision: ticket.revision, updatedAt: now, expiresAt: now + DAY, data };
      const text = JSON.stringify(entry);
      if (utf8Length(text) <= MOST_BYTES) await storage.set(dataKey(ticket), text);
    } catch {
      // Storing can fail, for example if the device is full. The next visit then waits for the server.
    }
  });

const inventory = () =>
  inTurn(async (): Promise<InventoryRow[]> => {
    const keys = (await storage.keys()).filter((key) => key.startsWith(`${PREFIX}data:`));
    const texts = await storage.multiGet(keys);
    const revisions = await storage.multiGet(PAGES.map(({ id }) => revisionKey(id)));
    return PAGES.map(({ id, title }) => {
      const entries = keys.filter((key) => key.startsWith(dataPrefix(id))).map((key) => texts[key] ?? '');
      return {
        id,
        title,
        entries: entries.length,
        bytes: entries.reduce((sum, text) => sum + utf8Length(text), 0),
        expired: entries.length
          ? entries.every((text) => !((parse(text)?.expiresAt ?? 0) > Date.now()))
          : Boolean(revisions[revisionKey(id)]),
      };
    });
  });

/** Deletes a page's entries for all members. */
const expire = (page: CachedPage) =>
  inTurn(async () => {
    if (!PAGES.some(({ id }) => id === page)) throw new Error('invalid page');
    await storage.set(revisionKey(page), `${Date.now()}${Math.random()}`);
    const keys = (await storage.keys()).filter((key) => key.startsWith(dataPrefix(page)));
    if (keys.length) await storage.multiRemove(keys);
  });

async function expireAll() {
  for (const { id } of PAGES) await expire(id);
}

function parse(text: string | null): Entry | undefined {
  try {
    return text ? ((JSON.parse(text) as Entry | null) ?? undefined) : undefined;
  } catch {
    return undefined;
  }
}

/** Returns the length of a text in UTF-8 without encoding it. */
export function utf8Length(text: string): number {
  let bytes = text.length;
  for (let index = 0; index < text.length; index++) {
    const unit = text.charCodeAt(index);
    if (unit > 0x7f) bytes++;
    // Two surrogates are four bytes, all other characters above this one three.
    if (unit > 0x7ff && (unit < 0xd800 || unit > 0xdfff)) bytes++;
  }
  return bytes;
}

export function formatBytes(bytes: number): string {
  if (bytes < 1024) return `${bytes} B`;
  if (bytes < 1_048_576) return `${(bytes / 1024).toFixed(1)} KB`;
  return `${(bytes / 1_048_576).toFixed(1)} MB`;
}

/** Caches the first answers of the most used pages for a day, separately for each member. */
export const pageCache = { isFor, begin, current, read, write, inventory, expire, expireAll };
