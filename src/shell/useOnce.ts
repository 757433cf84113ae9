import { useEffect, useRef } from 'react';

/** Runs `work` once when the component opens. If it returns a function, that runs when the component closes. */
export function useOnce(work: () => unknown): void {
  // A page rendered in advance may have received new parameters before it opens.
  const latest = useRef(work);
  latest.current = work;
  useEffect(() => {
    const end = latest.current();
    return typeof end === 'function' ? () => void end() : undefined;
  }, []);
}

/** Runs `work` when the component closes. */
export const useOnClose = (work?: () => unknown) => useOnce(() => work);
