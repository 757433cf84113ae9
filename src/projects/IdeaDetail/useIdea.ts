import { useState } from 'react';
import { UMAnalyticsModule } from '../../platform/UMAnalyticsModule';
import type { Id } from '../../shell/routeParams';
import { useAppSelector, useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { fetchIdeaDetail } from '../../store/actions/ideaActions';
import { useOwnMoments } from '../../ui/useOwnMoments';

const PAGE = 'IdeaDetailPage';

/** Returns the project of the page: at once if the store has it, and loaded again in any case. */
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
      // A record that is read in two parts rejects when that fails; other requests resolve with an error.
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
