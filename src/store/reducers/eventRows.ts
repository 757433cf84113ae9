import { success } from '../actionTypes';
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
  [success(types.COMPOSE_EVENT)]: reload,
  [success(types.CANCEL_EVENT)]: reload,
  [success(types.UPDATE_EVENT)]: (action) => on({ shown: answerOf(action).data })(action),
  [success(types.REMOVE_EVENT)]: on({ deleted: true }),
  [success(types.EVENT_REGISTER_USER)]: joins,
  [success(types.EVENT_REGISTER_IDEA)]: joins,
  [success(types.EVENT_REGISTER_QUIT)]: on({ joined: -1, shown: { rsvped: false } }),
  [success(types.EVENT_CHECK_IN)]: on({ shown: { reviewable: true, checkinable: false } }),
  [success(types.COMPOSE_EVENT_REVIEW)]: on({ shown: { reviewable: false } }),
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
