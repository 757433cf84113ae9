import { type RefObject, useEffect, useRef } from 'react';
import type { View } from 'react-native';

/** Reports how far the mouse wheel is turned above a view. Positive values mean down. */
export function useWheel(view: RefObject<View | null>, onTurn: (distance: number) => void): void {
  const latest = useRef(onTurn);
  latest.current = onTurn;
  useEffect(() => {
    const element = view.current as unknown as HTMLElement | null;
    const turn = ({ deltaY }: WheelEvent) => latest.current(deltaY);
    element?.addEventListener('wheel', turn, { passive: true });
    return () => element?.removeEventListener('wheel', turn);
  }, [view]);
}
