/*
 * Turns the ids of the visible messages into one read cursor and sends it for the open circle, or
 * for the main conversation if there is none. Refs hold the last accepted cursor and the running
 * request of each circle, with 0 standing for the main conversation.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { AppState } from 'react-native';
import { type AssistantMessage, type AssistantState, assistantRuntime, readCursor } from './core';

/**
 * Tells the service how far the member has read. The returned function takes the ids of the visible messages. Called
 * without ids, it retries a failed request.
 */
export function useReadMarks(state: AssistantState, looking: boolean) {
  const { circle, userId, messages, groupMessages } = state;
  const here = circle?.id ?? 0;
  const seen = useRef<{ here: number; ids: AssistantMessage['id'][] }>({ here, ids: [] });
  const marks = useRef(new Map<number, number>());
  const marking = useRef(new Set<number>());

  const mark = useEffectEvent(async () => {
    if (!looking || AppState.currentState !== 'active' || seen.current.here !== here) return;
    const cursor = readCursor(seen.current.ids);
    const isMember = !circle || circle.is_member || circle.members.some(({ user_id }) => user_id === userId);
    // With an accepted mark of 40, a cursor of 40 stops here and 41 goes on. A refused request
    // leaves the mark as it was, so a later call can send the same cursor again.
    if (cursor === null || !isMember || cursor <= (marks.current.get(here) ?? 0) || marking.current.has(here))
      return;
    marking.current.add(here);
    const { ok } = await (circle
      ? assistantRuntime.readGroup(cursor, circle.id)
      : assistantRuntime.readMain(cursor));
    marking.current.delete(here);
    if (ok) marks.current.set(here, Math.max(cursor, marks.current.get(here) ?? 0));
  });
  useEffect(() => void mark(), [looking, here, messages, groupMessages]);

  const place = useRef(here);
  place.current = here;
  const latest = useRef(mark);
  latest.current = mark;
  // Created once, so callers can keep it; the refs lead it to the current circle and `mark`.
  const markSeen = useRef((ids?: AssistantMessage['id'][]) => {
    if (ids) seen.current = { here: place.current, ids };
    latest.current();
  });
  return markSeen.current;
}
