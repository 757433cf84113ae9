import { useEffect, useRef } from 'react';

/** Does this once, when the page or widget opens; what `work` answers is done when it closes. */
export function useOnce(work: () => unknown): void {
  const first = useRef(work);
  useEffect(() => {
    const end = first.current();
    return typeof end === 'function' ? () => void end() : undefined;
  }, []);
}
