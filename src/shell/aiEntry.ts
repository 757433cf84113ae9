import { events } from '../platform/events';
import { createWatchers } from '../platform/watchers';
import { ask } from './ask';
import { member } from './member';

/** Where the member meets the AI: in the venue, through the assistant or, so far, nowhere. */
export type AiEntry = 'loading' | 'none' | 'cafe_host' | 'ai_assistant';

/** What comes along for a member who has the assistant. */
export interface AssistantOffer {
  ui_config?: unknown;
  unread?: unknown;
}

interface Capabilities {
  enabled?: boolean;
  ai_assistant?: AssistantOffer & { supported?: boolean; schema_version?: number; effective_entry?: string };
}

const QUESTION = '/micro/group_agent/client_capabilities?surface=android_app&ai_assistant_schema=1';
const PATIENCE = 12_000;

let entry: AiEntry = 'loading';
/** What the service has said last. */
let known: Capabilities | undefined;
let newest = 0;
const watchers = createWatchers();

function set(next: AiEntry, capabilities?: Capabilities) {
  if (next === entry && JSON.stringify(capabilities) === JSON.stringify(known)) return;
  entry = next;
  known = capabilities;
  watchers.tell();
}

/** Whether the service offers the assistant in the form that this app speaks. */
export const assistantSupported = (capabilities?: Capabilities) => {
  const { supported, schema_version, effective_entry } = capabilities?.ai_assistant ?? {};
  return (
    capabilities?.enabled === true &&
    supported === true &&
    schema_version === 1 &&
    effective_entry === 'ai_assistant'
  );
};

/** The one place that knows the entry. It is here, so that nobody loads the assistant to learn that there is none. */
export const aiEntry = {
  get: () => entry,
  /** All that the service allows the member's AI. */
  capabilities: (): object | undefined => known,
  watch: watchers.watch,

  /** Asks the service anew. Answers what it sends for the assistant, unless the member has none. */
  async look(): Promise<AssistantOffer | undefined> {
    const own = ++newest;
    await member.ready;
    const answer = member.token
      ? await ask<Capabilities & { data?: Capabilities }>('GET', QUESTION, { timeout: PATIENCE })
      : undefined;
    if (own !== newest) return undefined;
    const isPassing = answer && !answer.ok && answer.status !== 401 && answer.status !== 403;
    // A moment without network doesn't take away what the member is writing in.
    if (isPassing && entry !== 'loading') return undefined;
    const capabilities = answer?.ok ? (answer.body?.data ?? answer.body) : undefined;
    const supported = assistantSupported(capabilities);
    const enabled = capabilities?.enabled === true;
    set(supported ? 'ai_assistant' : enabled ? 'cafe_host' : 'none', capabilities);
    return supported ? capabilities?.ai_assistant : undefined;
  },

  /** The service has taken the assistant away. */
  close() {
    newest += 1;
    set('none');
  },
};

events.on('SignedOut', () => {
  newest += 1;
  set('loading');
});
