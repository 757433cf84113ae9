import { useEffect, useRef } from 'react';
import { onBack } from '../platform/backHandler';

type Step = (() => void) | undefined | null | false;

/** While the panel is open, the back key runs the first step that is set. */
export function useBackSteps({ active, steps }: { active: boolean; steps: Step[] }): void {
  const latest = useRef(steps);
  latest.current = steps;
  useEffect(() => {
    if (!active) return;
    return onBack(() => {
      const step = latest.current.find(Boolean);
      if (step) step();
    }, 'layer');
  }, [active]);
}
