import type { MyRecruitRecord } from '../records/recruit';
import { type Handler, type StoreAction, sentWith } from '../slice';
import { recruitTypes as types } from '../types/recruitTypes';

type Change = (row: MyRecruitRecord) => MyRecruitRecord | undefined;

/** Changes the listing to which the request refers. */
const on =
  (change: (sent: Record<string, unknown>) => Partial<MyRecruitRecord> | undefined) =>
  (sent: Record<string, unknown>): Change => {
    const patch = change(sent);
    return (row) => (row.id !== sent.recruitId ? row : patch && { ...row, ...patch });
  };

const changes: Record<string, (sent: Record<string, unknown>) => Change> = {
  [types.RETOP_RECRUIT_MINE]: on(() => ({ retoping: true })),
  [types.RETOP_RECRUIT_MINE_SUCCESS]: on(() => ({
    action: 'today_lifted',
    action_formatted: '今日已刷新',
    retoping: false,
  })),
  [types.RETOP_RECRUIT_MINE_FAIL]: () => (row) => ({ ...row, retoping: false }),
  [types.REMOVE_RECRUIT_SUCCESS]: on(() => undefined),
  [types.UPLOAD_RECRUIT_VIDEO_SUCCESS]: on(({ video }) => ({ video: video as string })),
};

/**
 * Returns the handlers that apply changes of the member's own listings to a list: moving to the front,
 * deleting, adding a video.
 */
export const listingRowHandlers = <State extends object>(
  list: keyof State,
  /** Needed for lists that also contain projects, whose ids may be equal to a listing's. */
  isListing = (_row: MyRecruitRecord) => true,
): Record<string, Handler<State>> =>
  Object.fromEntries(
    Object.entries(changes).map(([type, changeFor]) => [
      type,
      (state: State, action: StoreAction) => {
        const change = changeFor(action.meta ? sentWith(action) : (action.payload ?? {}));
        const rows = state[list] as MyRecruitRecord[];
        return { ...state, [list]: rows.flatMap((row) => (isListing(row) ? (change(row) ?? []) : row)) };
      },
    ]),
  );
