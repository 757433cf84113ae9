import { settings } from '../settings';
import { handOver } from './handOver';
import { storage } from './storage';

export type EventValues = Record<string, unknown>;

interface AnalyticsEvent {
  name: string;
  at: number;
  values?: EventValues;
}

const KEPT = 200;
const BATCH = 20;

/** The latest events that haven't been sent yet. */
let waiting: AnalyticsEvent[] = [];
const openPages = new Map<string, number>();

function record(name: string, values?: EventValues) {
  waiting = [...waiting, { name, at: Date.now(), ...(values && { values }) }].slice(-KEPT);
  if (waiting.length >= BATCH) sendEvents().catch(console.warn);
}

/** Sends the events if the settings contain an address for them and the member has agreed. */
export async function sendEvents(): Promise<void> {
  if (!settings.analyticsUrl || (await storage.get('agreement_agreed')) !== 'agreed') return;
  const events = waiting;
  waiting = [];
  const sent = await fetch(settings.analyticsUrl, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ events }),
  }).then(
    (answer) => answer.ok,
    () => false,
  );
  if (!sent) waiting = [...events, ...waiting].slice(-KEPT);
}

/** Records how the app is used, as named events. */
export const UMAnalyticsModule = handOver('UMAnalyticsModule', {
  onEvent: (name: string) => record(name),
  onEventWithMap: (name: string, values: EventValues) => record(name, values),
  onPageBegin: (page: string) => void openPages.set(page, Date.now()),
  onPageEnd(page: string) {
    const begun = openPages.get(page);
    if (begun === undefined) return;
    openPages.delete(page);
    record('page', { page, seconds: Math.round((Date.now() - begun) / 1000) });
  },
});
