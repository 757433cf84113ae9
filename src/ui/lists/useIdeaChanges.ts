import { useEffect, useRef } from 'react';
import { useAppSelector } from '../../shell/store';
import { withIdeaChange } from '../../store/reducers/ideaRows';

/** Shows in a page's own list of projects what is done on the pages above it. */
export function useIdeaChanges<Row extends { id: number }>(update: (change: (rows: Row[]) => Row[]) => void) {
  const change = useAppSelector(({ Idea }) => Idea.ideaChange);
  const seen = useRef(change);
  useEffect(() => {
    if (!change || change === seen.current) return;
    seen.current = change;
    update((rows) => withIdeaChange(rows, change));
  }, [change, update]);
}
