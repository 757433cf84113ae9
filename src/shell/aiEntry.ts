import { events } from '../platform/events';
import { createWatchers } from '../platform/watchers';
import { ask } from './ask';
import { member } from './member';

/** Where this member talks to the AI: in the venue, with the assistant, or nowhere. */
export type AiEntry = 'loading' | 'none' | 'cafe_host' | 'ai_assistant';

/** Additional data for members who have the assistant. */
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
/** The latest answer of the service. */
let known: Capabilities | undefined;
let newest = 0;
const watchers = createWatchers();

function set(next: AiEntry, capabilities?: Capabilities) {
  if (next === entry && JSON.stringify(capabilities) === JSON.stringify(known)) return;
  entry = next;
  known = capabilities;
  watchers.tell();
}

/** Whether the service offers the assistant in a version that this app supports. */
export const assistantSupported = (capabilities?: Capabilities) => {
  const { supported, schema_version, effective_entry } = capabilities?.ai_assistant ?? {};
  return (
    capabilities?.enabled === true &&
    supported === true &&
    schema_version === 1 &&
    effective_entry === 'ai_assistant'
  );
};

/**
 * Knows where the member talks to the AI. It is separate from the assistant, so that members without it needn't
 * load its code.
 */
export const aiEntry = {
  get: () => entry,
  /** What the service allows this member to do with the AI. */
  capabilities: (): object | undefined => known,
  watch: watchers.watch,

  /** Asks the service again. Returns its data for the assistant if the member has one. */
  async look(): Promise<AssistantOffer | undefined> {
    const turn = ++newest;
    await member.ready;
    const answer = member.token
      ? await ask<Capabilities & { data?: Capabilities }>('GET', QUESTION, { timeout: PATIENCE })
      : undefined;
    if (turn !== newest) return undefined;
    const isPassing = answer && !answer.ok && answer.status !== 401 && answer.status !== 403;
    // After a temporary failure the entry stays as it was, so that the member can continue writing.
    if (isPassing && entry !== 'loading') return undefined;
    const capabilities = answer?.ok ? (answer.body?.data ?? answer.body) : undefined;
    const supported = assistantSupported(capabilities);
    const enabled = capabilities?.enabled === true;
    set(supported ? 'ai_assistant' : enabled ? 'cafe_host' : 'none', capabilities);
    return supported ? capabilities?.ai_assistant : undefined;
  },

  /** Called when the service has withdrawn the assistant. */
  close() {
    newest += 1;
    set('none');
  },
};

events.on('SignedOut', () => {
  newest += 1;
  set('loading');
});
