import { useEffect, useEffectEvent, useRef } from 'react';
import { useBusy } from '../../ui/forms/useBusy';
import { useAssistant } from '../AssistantContext';
import { type AssistantCircle, assistantRuntime, isRunning } from '../core';

/** Lets the assistant write a message. The text is put into the field unless the member has typed since. */
export function useCompose(circle: AssistantCircle) {
  const { state, composer } = useAssistant();
  const [asking, run] = useBusy();
  /** The requested tasks, each with the composer's revision at the time of the request. */
  const requests = useRef(new Map<number, number>());
  const own = Object.values(state.tasks).filter(
    ({ kind, circleId }) => kind === 'compose' && circleId === circle.id,
  );
  const composing = asking || own.some(isRunning);

  function compose() {
    if (composing) return;
    run(async () => {
      const revision = composer.revision();
      const id = await assistantRuntime.draft('compose', null, composer.draft).catch(() => null);
      if (id !== null) requests.current.set(id, revision);
    });
  }

  const fill = useEffectEvent(() => {
    for (const { id, status, version, result } of own) {
      const asked = requests.current.get(id);
      if (asked === undefined || status !== 'completed') continue;
      requests.current.delete(id);
      const fits = version === circle.version && asked === composer.revision();
      if (fits && typeof result?.text === 'string') composer.setDraft(result.text);
    }
  });
  useEffect(() => fill(), [state.tasks, asking]);

  return { composing, compose };
}
