import { useState } from 'react';
import { UMAnalyticsModule } from '../../platform/UMAnalyticsModule';
import type { Id } from '../../shell/routeParams';
import { useAppSelector, useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { fetchIdeaDetail } from '../../store/actions/ideaActions';
import { useOwnMoments } from '../../ui/useOwnMoments';

const PAGE = 'IdeaDetailPage';

/** The project on the page, at once when seen before, and loaded anew. */
export function useIdea(ideaId: Id) {
  const send = useSend();
  const id = Number(ideaId);
  const idea = useAppSelector(({ Idea }) => Idea.detailList.find((entry) => entry.detail?.id === id));
  const deleted = useAppSelector(({ Idea }) => Idea.ideaChange?.id === id && Idea.ideaChange.deleted);
  const [failed, setFailed] = useState<unknown>();

  async function load() {
    setFailed(undefined);
    const failure = await send(fetchIdeaDetail(ideaId)).then(
      ({ error }) => error,
      // The fast detail reads reject.
      (error: unknown) => error,
    );
    setFailed(failure);
  }

  useOnce(() => {
    load();
    UMAnalyticsModule.onPageBegin(PAGE);
    return () => UMAnalyticsModule.onPageEnd(PAGE);
  });

  useOwnMoments(load);

  return { idea, deleted, failed, load };
}
