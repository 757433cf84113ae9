import type { EventListRecord } from '../records/event';
import { answerOf, patchById, type StoreAction, sentWith, withoutId } from '../slice';
import { eventTypes as types } from '../types/eventTypes';

/** The latest change of an event by the member, with what its rows in lists need to know. */
export interface EventChange {
  /** Undefined if only the service knows the new row. The lists are then loaded again. */
  id?: number;
  /** New values for the row. */
  shown?: Partial<EventListRecord>;
  /** Change of the number of participants. */
  joined?: 1 | -1;
  deleted?: boolean;
}

const on = (change: EventChange) => (action: StoreAction) => ({
  id: Number(sentWith(action).eventId),
  ...change,
});
const joins = on({ joined: 1, shown: { rsvped: true } });
const reload = () => ({});

/** For each action that changes rows, the function that returns the change. */
export const eventChanges: Record<string, (action: StoreAction) => EventChange> = {
  [`${types.COMPOSE_EVENT}_SUCCESS`]: reload,
  [`${types.CANCEL_EVENT}_SUCCESS`]: reload,
  [`${types.UPDATE_EVENT}_SUCCESS`]: (action) => on({ shown: answerOf(action).data })(action),
  [`${types.REMOVE_EVENT}_SUCCESS`]: on({ deleted: true }),
  [`${types.EVENT_REGISTER_USER}_SUCCESS`]: joins,
  [`${types.EVENT_REGISTER_IDEA}_SUCCESS`]: joins,
  [`${types.EVENT_REGISTER_QUIT}_SUCCESS`]: on({ joined: -1, shown: { rsvped: false } }),
  [`${types.EVENT_CHECK_IN}_SUCCESS`]: on({ shown: { reviewable: true, checkinable: false } }),
  [`${types.COMPOSE_EVENT_REVIEW}_SUCCESS`]: on({ shown: { reviewable: false } }),
  [types.AFTER_PAY_EVENT]: ({ payload }) => ({
    id: Number(payload.eventId),
    joined: 1,
    shown: { rsvped: true },
  }),
};

export function withEventChange(rows: EventListRecord[], change: EventChange): EventListRecord[] {
  const { id, shown, joined, deleted } = change;
  if (deleted) return withoutId(rows, id);
  return patchById(rows, id, ({ registered_total: total }) => ({
    registered_total: total + (joined ?? 0),
    ...shown,
  }));
}
