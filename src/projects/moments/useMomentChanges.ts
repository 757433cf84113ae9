/*
 * Keeps a page's list of moments in step with changes recorded in the store's `Moment` state. Each
 * subscription follows one field there and hands its value, wrapped under the field's own name, to
 * `withMomentChange`, whose result becomes the new list.
 */
import { useLastChange } from '../../shell/useLastChange';
import type { MomentRecord } from '../../store/records/moment';
import { type MomentChange, withMomentChange } from './momentChanges';

/** Applies changes of moments, made on any page, to a page's own list. */
export function useMomentChanges(
  update: (change: (rows: MomentRecord[]) => MomentRecord[]) => void,
  takes?: (moment: MomentRecord) => boolean,
) {
  // `update` receives a function, so a change applies to the rows current at that time.
  const show = (change: MomentChange) => update((rows) => withMomentChange(rows, change, takes));
  useLastChange(
    ({ Moment }) => Moment.newMoment,
    (newMoment) => show({ newMoment }),
  );
  useLastChange(
    ({ Moment }) => Moment.deletedMoment,
    (deletedMoment) => show({ deletedMoment }),
  );
  useLastChange(
    ({ Moment }) => Moment.updatedMoment,
    (updatedMoment) => show({ updatedMoment }),
  );
  useLastChange(
    ({ Moment }) => Moment.newComment,
    (newComment) => show({ newComment }),
  );
  useLastChange(
    ({ Moment }) => Moment.deletedComment,
    (deletedComment) => show({ deletedComment }),
  );
}
