import { type IntentText, texts } from './texts';
import { tidy } from './words';

const byId = new Map(texts.intents.map((intent) => [intent.id, intent]));
export const intentById = (id: string) => byId.get(id)!;

const sentences = new Map(
  texts.intents.flatMap((intent) => intent.ask.map((ask) => [tidy(ask), intent] as const)),
);

/** The intent that has exactly this sentence. */
export const knownAs = (text: string) => sentences.get(text);

const patterns = texts.intents.flatMap((intent) =>
  (intent.patterns ?? []).map((pattern) => ({ intent, pattern: new RegExp(pattern) })),
);

/** What must not be missed has patterns of its own. The heaviest comes first. */
export const urgent = (text: string): IntentText | undefined =>
  ['crisis', 'check'].flatMap((id) =>
    patterns.some(({ intent, pattern }) => intent.id === id && pattern.test(text)) ? [intentById(id)] : [],
  )[0];
