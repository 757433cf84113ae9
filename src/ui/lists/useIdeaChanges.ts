import { useLastChange } from '../../shell/useLastChange';
import { withIdeaChange } from '../../store/reducers/ideaRows';

/** Shows in a page's own list of projects what is done on the pages above it. */
export function useIdeaChanges<Row extends { id: number }>(update: (change: (rows: Row[]) => Row[]) => void) {
  useLastChange(
    ({ Idea }) => Idea.ideaChange,
    (change) => update((rows) => withIdeaChange(rows, change)),
  );
}
