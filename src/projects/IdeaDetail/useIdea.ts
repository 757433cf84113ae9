/*
 * Reads the project from the store and starts a request on opening, so a stored entry shows while
 * the new one loads. `load` is returned for retries and is also handed to `useOwnMoments`.
 */
import { UMAnalyticsModule } from '../../platform/UMAnalyticsModule';
import type { Id } from '../../shell/routeParams';
import { useAppSelector } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { fetchIdeaDetail } from '../../store/actions/ideaActions';
import { useDetail } from '../../ui/useDetail';
import { useOwnMoments } from '../../ui/useOwnMoments';

const PAGE = 'IdeaDetailPage';

/** Returns the project of the page: at once if the store has it, and loaded again in any case. */
export function useIdea(ideaId: Id) {
  // The store is compared with `===`, so an id that arrives as text, such as "12", must become the
  // number 12 to match.
  const id = Number(ideaId);
  const idea = useAppSelector(({ Idea }) => Idea.detailList.find((entry) => entry.detail?.id === id));
  const deleted = useAppSelector(({ Idea }) => Idea.ideaChange?.id === id && Idea.ideaChange.deleted);
  const detail = useDetail();
  const load = () => void detail.load(fetchIdeaDetail(ideaId));

  useOnce(() => {
    load();
    UMAnalyticsModule.onPageBegin(PAGE);
    return () => UMAnalyticsModule.onPageEnd(PAGE);
  });

  useOwnMoments(load);

  return { idea, deleted, failed: detail.failed, load };
}
