import { useEffect, useEffectEvent, useRef } from 'react';
import type { View } from 'react-native';
import { focusOn, takeFocus } from '../platform/focus';

/** Leads keyboard and screen reader to the conversation or overlay that has just come up, and back from an overlay. */
export function useFollowingFocus(open: boolean, circleId?: number, overlay?: string) {
  const talk = useRef<View>(null);
  const over = useRef<View>(null);
  const giveBack = useRef<() => void>(undefined);

  const enterTalk = useEffectEvent(() => {
    if (open && !overlay) focusOn(talk.current);
  });
  useEffect(() => enterTalk(), [circleId]);
  useEffect(() => {
    if (overlay) {
      giveBack.current ??= takeFocus();
      focusOn(over.current);
    } else {
      giveBack.current?.();
      giveBack.current = undefined;
    }
  }, [overlay]);
  return { talk, over };
}
