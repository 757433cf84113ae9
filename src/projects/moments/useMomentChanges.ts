import { useEffect, useRef } from 'react';
import { useAppSelector } from '../../shell/store';
import type { MomentRecord } from '../../store/records/moment';
import { type MomentChange, withMomentChange } from './momentChanges';

/** Shows in a page's own list of moments what is done to them, here and on the pages above. */
export function useMomentChanges(
  update: (change: (rows: MomentRecord[]) => MomentRecord[]) => void,
  takes?: (moment: MomentRecord) => boolean,
) {
  const latest: MomentChange = {
    newMoment: useAppSelector(({ Moment }) => Moment.newMoment),
    deletedMoment: useAppSelector(({ Moment }) => Moment.deletedMoment),
    updatedMoment: useAppSelector(({ Moment }) => Moment.updatedMoment),
    newComment: useAppSelector(({ Moment }) => Moment.newComment),
    deletedComment: useAppSelector(({ Moment }) => Moment.deletedComment),
  };
  // What was done before the list opened is in its rows already.
  const seen = useRef(latest);
  useEffect(() => {
    const before = seen.current;
    seen.current = latest;
    const fresh = Object.entries(latest).filter(
      ([name, value]) => value && value !== before[name as keyof MomentChange],
    );
    if (fresh.length) update((rows) => withMomentChange(rows, Object.fromEntries(fresh), takes));
  });
}
