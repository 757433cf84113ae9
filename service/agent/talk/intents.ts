import { texts } from './texts';
import { tidy } from './words';

const byId = new Map(texts.intents.map((intent) => [intent.id, intent]));
export const intentById = (id: string) => byId.get(id)!;

const sentences = new Map(
  texts.intents.flatMap((intent) => intent.ask.map((ask) => [tidy(ask), intent] as const)),
);

/** Returns the intent that lists exactly this sentence. */
export const knownAs = (text: string) => sentences.get(text);
