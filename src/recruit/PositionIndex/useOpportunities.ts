import { useState } from 'react';
import { useAppSelector } from '../../shell/store';
import { fetchHomeNeeds } from '../../store/actions/homeActions';
import type { JobDescriptionRecord, NeedListBody } from '../../store/records/need';
import { usePagedList } from '../../ui/lists/usePagedList';
import { useChangedNeeds } from '../changedNeeds';

/** The tab's lists, by what the service selects for them; two of three titles are always there. */
export const lists = [
  { select: 'recruiting', title: '热招', forTools: true },
  { select: 'hiring', title: '找牛人' },
  { select: 'seeking', title: '找项目' },
  { select: 'trade', title: '找收购', forTools: true },
  { select: 'service', title: '找服务', forTools: true },
  { select: 'my', title: '我的' },
] as const;

export type Selection = (typeof lists)[number]['select'];

/** The opportunities of all six lists. */
export function useOpportunities() {
  /** The service offers the members' tools, and all lists with them; nothing before its first answer. */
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
    // Interest in somebody else's need changes it as well, but makes it nobody's own.
    need.user_id === me && (select === 'my' || need.type === select || need.countdown !== undefined);
  useChangedNeeds(list.update, belongs);
  return list;
}
