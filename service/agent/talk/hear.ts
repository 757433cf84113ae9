import type { IntentText } from './texts';

/** What the agent has understood. */
export interface Heard {
  line: string;
  intent: IntentText;
}
