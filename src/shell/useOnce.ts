import { useEffect, useRef } from 'react';

/** Does this once, when the page or widget opens; what `work` answers is done when it closes. */
export function useOnce(work: () => unknown): void {
  // A page that is drawn out of sight before it opens has got its parameters meanwhile.
  const latest = useRef(work);
  latest.current = work;
  useEffect(() => {
    const end = latest.current();
    return typeof end === 'function' ? () => void end() : undefined;
  }, []);
}
