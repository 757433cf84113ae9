import { useState } from 'react';
import { useAppSelector } from '../../shell/store';
import { fetchHomeNeeds } from '../../store/actions/homeActions';
import type { JobDescriptionRecord, NeedListBody } from '../../store/records/need';
import { usePagedList } from '../../ui/lists/usePagedList';
import { useChangedNeeds } from '../changedNeeds';

/**
 * The tab's lists, by the service's word for each. Those `forTools` show only if the service offers the
 * members' tools.
 */
export const lists = [
  { select: 'recruiting', title: '热招', forTools: true },
  { select: 'hiring', title: '找牛人' },
  { select: 'seeking', title: '找项目' },
  { select: 'trade', title: '找收购', forTools: true },
  { select: 'service', title: '找服务', forTools: true },
  { select: 'my', title: '我的' },
] as const;

export type Selection = (typeof lists)[number]['select'];

/** Returns the tab's six lists. */
export function useOpportunities() {
  /**
   * Whether the service offers the members' tools, and with them all lists. Undefined until its first answer.
   */
  const [withTools, setWithTools] = useState<boolean>();
  const onAnswer = ({ canShowButtons }: NeedListBody) => setWithTools(canShowButtons === true);

  const recruiting = useList('recruiting', onAnswer, true);
  const hiring = useList('hiring', onAnswer, true);
  const seeking = useList('seeking', onAnswer);
  const trade = useList('trade', onAnswer);
  const service = useList('service', onAnswer);
  const my = useList('my', onAnswer, true);
  const all = { recruiting, hiring, seeking, trade, service, my };

  return {
    ...all,
    withTools,
    refreshAll() {
      for (const { select } of lists) all[select].refresh();
    },
  };
}

function useList(select: Selection, onAnswer: (body: NeedListBody) => void, enabled = false) {
  const me = useAppSelector(({ Profile }) => Profile.profile?.user?.id);
  const list = usePagedList(
    (page): ReturnType<typeof fetchHomeNeeds> => fetchHomeNeeds({ paginate: { page, per: 10 }, select }),
    { enabled, onAnswer },
  );
  const belongs = (need: JobDescriptionRecord) =>
    // A need also changes when a member shows interest in it. That doesn't add it to the member's own lists.
    need.user_id === me && (select === 'my' || need.type === select || need.countdown !== undefined);
  useChangedNeeds(list.update, belongs);
  return list;
}
