import { createQueue } from '../platform/queue';
import { storage } from '../platform/storage';
import type { PageCacheTicket } from '../store/request';
import { member } from './member';

/** The pages whose first answer is kept, in the order in which members see them. */
const PAGES = [
  { id: 'home', title: '首页（合伙人）' },
  { id: 'projects', title: '项目' },
  { id: 'profile', title: '我的' },
] as const;

export type CachedPage = (typeof PAGES)[number]['id'];

export interface InventoryRow {
  id: CachedPage;
  title: string;
  /** Stored entries of all accounts and of the guest. */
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

const DAY = 86_400_000;
const MOST_BYTES = 1_500_000;
const PREFIX = 'kmr_page_cache_v1:';

const revisionKey = (page: string) => `${PREFIX}revision:${page}`;
const dataPrefix = (page: string) => `${PREFIX}data:${page}:`;
const dataKey = ({ page, scope, variant }: PageCacheTicket) =>
  `${dataPrefix(page)}${encodeURIComponent(scope)}:${encodeURIComponent(variant)}`;

const revisionOf = async (page: string) => (await storage.get(revisionKey(page))) || '0';

/** Reads, writes, listings and expiries wait for each other, so that no expiry falls between the steps of another. */
const inTurn = createQueue();

async function identity(): Promise<Identity> {
  await member.ready;
  const { token, id } = member;
  return token ? { scope: id, token } : { scope: 'guest', token: '' };
}

/** Whether a page was asked for by whoever is here now, perhaps under an older token. */
const isFor = async (ticket: PageCacheTicket) => ticket.scope === (await identity()).scope;

/** A ticket for one answer; it is void as soon as the member changes or the page is made to expire. */
async function begin(page: CachedPage, variant = 'main'): Promise<PageCacheTicket> {
  return { ...(await identity()), page, variant, revision: await revisionOf(page) };
}

async function current(ticket: PageCacheTicket): Promise<boolean> {
  if (!/^(guest|[1-9][0-9]*)$/.test(ticket.scope)) return false;
  if (ticket.page === 'profile' && !ticket.token) return false;
  const { scope, token } = await identity();
  const same = ticket.scope === scope && ticket.token === token;
  return same && ticket.revision === (await revisionOf(ticket.page));
}

/** The cached answer, or nothing: a failure is a miss. */
const read = (ticket: PageCacheTicket) =>
  inTurn(async () => {
    try {
      if (!(await current(ticket))) return undefined;
      const entry = parse(await storage.get(dataKey(ticket)));
      const counts = entry && entry.expiresAt > Date.now() && entry.revision === ticket.revision;
      // Somebody else may have signed in while the entry was read.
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
      // Without room on the device the next visit waits for the server, as the first one did.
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

/** Voids and removes every entry of one page, whoever's it is. */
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

/** Bytes of a text in UTF-8, without making the bytes. */
export function utf8Length(text: string): number {
  let bytes = text.length;
  for (let index = 0; index < text.length; index++) {
    const unit = text.charCodeAt(index);
    if (unit > 0x7f) bytes++;
    // Two halves of a pair make four bytes, all other characters from here on three.
    if (unit > 0x7ff && (unit < 0xd800 || unit > 0xdfff)) bytes++;
  }
  return bytes;
}

export function formatBytes(bytes: number): string {
  if (bytes < 1024) return `${bytes} B`;
  if (bytes < 1_048_576) return `${(bytes / 1024).toFixed(1)} KB`;
  return `${(bytes / 1_048_576).toFixed(1)} MB`;
}

/** The first answers of the pages that members open most, kept for a day and for each account apart. */
export const pageCache = { isFor, begin, current, read, write, inventory, expire, expireAll };
