import { useEffect, useEffectEvent, useRef } from 'react';
import type { View } from 'react-native';
import { focusOn, takeFocus } from '../platform/focus';

/** Moves the focus to the conversation or overlay that has just opened, and back after an overlay has closed. */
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
