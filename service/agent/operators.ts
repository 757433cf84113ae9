/*
 * Answers an operator's line with a report whose placeholders are filled with figures about the
 * venue. report picks the text by its word pattern, and figures counts anew from all conversations
 * for each answer.
 */
import type { World } from '../world';
import { type Conversation, conversationsOf } from './conversations';
import type { Answer } from './talk/memory';
import { fill } from './talk/say';
import { texts } from './talk/texts';

// The operators' own conversation. Instead of a host, it answers with reports about the venue.

/** Returns the values for the placeholders in the reports. */
function figures(world: World) {
  // The operators' own conversations would otherwise count as guests and talk.
  const open: Conversation[] = conversationsOf(world).filter(({ bucket }) => bucket !== 'admin');
  const topics = [...new Set(open.flatMap(({ topic }) => topic ?? []))];
  const searches = open.flatMap(({ earlier, logs }) => [...earlier.logs, ...logs.values()]);
  const saidIn = ({ earlier, messages }: Conversation) => [...earlier.messages, ...messages];
  // Counts members, not conversations: somebody with two of them is one person.
  const people = (those: Conversation[]) => new Set(those.map(({ member }) => member)).size;
  return {
    guests: people(open.filter((one) => one.visits.size || saidIn(one).length)),
    talkers: people(open.filter((one) => saidIn(one).some(({ role }) => role === 'user'))),
    searches: searches.length,
    missed: searches.filter(({ match_status }) => match_status === 'no_match').length,
    topics: topics.join('；') || '还没有',
  };
}

export function report(world: World, line: string): Answer {
  const { reports, replies } = texts.operators;
  // The first matching pattern wins, and the last report answers when none matches, so the order
  // of the reports matters.
  const { say } = reports.find(({ words }) => new RegExp(words).test(line)) ?? reports.at(-1)!;
  return { text: fill(say, figures(world))!, spans: [], replies };
}
