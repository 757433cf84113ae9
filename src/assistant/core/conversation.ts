import { type AssistantOffer, aiEntry } from '../../shell/aiEntry';
import { member } from '../../shell/member';
import type {
  AssistantNotifications,
  AssistantProfile,
  AssistantTaskRow,
  AssistantUsagePage,
  HistoryCursor,
} from '../../store/records/assistant';
import { type AssistantResult, type Core, refusal } from './core';
import { mergeMessages, messagePage } from './messages';
import { uiConfigView } from './texts';
import { quotaView, sidebarView, unreadView } from './views';

/** The number of messages that the service sends at once. If there are more, the member has loaded older ones. */
export const PAGE = 30;

const pageOf = (cursor?: HistoryCursor | null) =>
  `/conversation?timeline=staff_relayed${cursor ? `&before=${encodeURIComponent(cursor)}` : ''}`;

/** The operations on the conversation with the assistant, the sidebar and the counters. */
export function conversation(core: Core) {
  const { patch, fence, call, post, isOpen } = core;

  /** Takes over the texts and counters. An invalid record leaves the current one in place. */
  const take = ({ ui_config, unread }: AssistantOffer) =>
    patch({
      uiConfig: uiConfigView(ui_config) ?? core.state.uiConfig,
      unread: unreadView(unread) ?? core.state.unread,
    });

  function takeNotifications(given: AssistantNotifications) {
    take(given);
    patch({ quota: quotaView(given.quota) });
  }

  /** Takes over the data of the service's offer and connects to the assistant. */
  async function connect(offer: AssistantOffer): Promise<void> {
    const isNewest = fence('notices', true);
    patch({ userId: Number(member.id) || null, error: null });
    take(offer);
    const { ok, data } = await call<AssistantNotifications>('POST', '/connect', {});
    if (isNewest() && ok && data?.entry_enabled === true) takeNotifications(data);
  }

  /** Asks the service whether the member can use the assistant. If so, connects to it. */
  async function bootstrap(): Promise<void> {
    const offer = await aiEntry.look();
    if (offer) await connect(offer);
  }

  /** Loads the counters, texts and quota. */
  async function refreshNotifications(): Promise<void> {
    if (!isOpen()) return;
    const isNewest = fence('notices', true);
    const { ok, status, data } = await call<AssistantNotifications>('GET', '/notifications');
    if (!isNewest()) return;
    if (ok && data?.entry_enabled === true) return takeNotifications(data);
    if (!ok && status !== 401 && status !== 403) return;
    aiEntry.close();
    if (!ok) await bootstrap();
  }

  /** Loads the sidebar and the newest messages. */
  async function refresh(): Promise<void> {
    if (!isOpen()) return;
    const isNewest = fence('refresh', true);
    const noteSeen = core.lostPosts((key) => key === 'main');
    const [sidebar, talk] = await Promise.all([call('GET', '/sidebar'), call('GET', pageOf())]);
    if (!isNewest() || sidebar.stale || talk.stale) return;
    const page = talk.ok ? messagePage(talk.data) : null;
    if (page) {
      noteSeen();
      const { messages, next } = core.state;
      const merged = mergeMessages(without(messages, page.removed), page.messages);
      patch({ messages: merged, next: next === null && messages.length > PAGE ? null : page.next });
    }
    patch({ sidebar: (sidebar.ok && sidebarView(sidebar.data)) || core.state.sidebar });
    core.noteLoad('talk', sidebar.error ?? talk.error);
  }

  /** Loads older messages. The newest page may have moved the cursor back, so known pages are passed over. */
  async function older(): Promise<void> {
    const before = core.state.messages;
    for (let { next } = core.state; next !== null; ) {
      const { ok, data } = await call('GET', pageOf(next));
      const page = ok ? messagePage(data) : null;
      if (!page) return;
      const messages = mergeMessages(without(core.state.messages, page.removed), page.messages);
      patch({ messages, next: page.next });
      const known = new Set(before.map(({ id }) => id));
      if (page.next === next || page.messages.some(({ id }) => !known.has(id))) return;
      next = page.next;
    }
  }

  async function sendMain(text: string, attachmentIds: number[] = []) {
    const body = { text, attachment_ids: attachmentIds };
    const answer = await post<{ task?: AssistantTaskRow }>('main', '/conversation/messages', body, {
      once: true,
    });
    if (!answer.ok) return answer;
    core.recordTask(answer.data?.task);
    await refresh();
    await refreshNotifications();
    return answer;
  }

  /** Marks the conversation as read up to this message. */
  async function readMain(messageId: number | null): Promise<AssistantResult> {
    if (!isOpen() || !Number.isSafeInteger(messageId)) return refusal();
    const answer = await call('POST', '/conversation/read', { message_id: messageId });
    if (answer.ok) await refreshNotifications();
    return answer;
  }

  /** Loads one page of usage records, newest first. */
  async function fetchUsage(beforeId?: number | null): Promise<AssistantResult<AssistantUsagePage>> {
    if (!isOpen()) return refusal();
    const isPage = Number.isSafeInteger(beforeId) && beforeId! > 0;
    const answer = await call<AssistantUsagePage>('GET', `/usage${isPage ? `?before_id=${beforeId}` : ''}`);
    if (answer.ok) patch({ quota: quotaView(answer.data?.quota) });
    return answer;
  }

  /** Corrects the member's portrait. `version` is the sidebar's `profileVersion`. */
  async function updateProfile(profile: AssistantProfile, version?: number): Promise<AssistantResult> {
    if (!isOpen()) return refusal('ai_assistant_unavailable');
    const answer = await call('PATCH', '/profile', { profile, version });
    if (answer.stale) return answer;
    patch({ error: answer.error ?? null });
    await refresh();
    return answer;
  }

  return {
    bootstrap,
    connect,
    refreshNotifications,
    refresh,
    older,
    sendMain,
    readMain,
    fetchUsage,
    updateProfile,
  };
}

const without = <Message extends { id: unknown }>(messages: Message[], removed: number[]) =>
  removed.length ? messages.filter(({ id }) => !removed.includes(id as number)) : messages;

export type Conversation = ReturnType<typeof conversation>;
