import { useLastChange } from '../../shell/useLastChange';
import { withIdeaChange } from '../../store/reducers/ideaRows';

/** Updates a page's list of projects after changes on other pages. */
export function useIdeaChanges<Row extends { id: number }>(update: (change: (rows: Row[]) => Row[]) => void) {
  useLastChange(
    ({ Idea }) => Idea.ideaChange,
    (change) => update((rows) => withIdeaChange(rows, change)),
  );
}
