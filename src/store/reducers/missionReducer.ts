import type { MissionRecord } from '../records/mission';
import { answerOf, busyRequest, patchById, reducerOf, type StoreAction } from '../slice';
import { missionTypes as types } from '../types/missionTypes';

export interface MissionState {
  list: MissionRecord[];
  listLoading: boolean;
  listError: unknown;
  /** The task that was loaded or changed last. */
  detail: MissionRecord | null;
  detailLoading: boolean;
  detailError: unknown;
  /** Whether a proof is being sent. */
  uploading: boolean;
}

const initialState: MissionState = {
  list: [],
  listLoading: false,
  listError: null,
  detail: null,
  detailLoading: false,
  detailError: null,
  uploading: false,
};

/** Stores the task of an answer, and updates its row in the list. */
const withDetail = ({ list }: MissionState, action: StoreAction): Partial<MissionState> => {
  const detail: MissionRecord | null = answerOf(action).data ?? null;
  return { detail, list: detail ? patchById(list, detail.id, detail) : list };
};

export const missionReducer = reducerOf<MissionState>(initialState, {
  ...busyRequest<MissionState>(
    types.FETCH_MISSION_LIST,
    { loading: 'listLoading', error: 'listError' },
    (_state, action) => ({ list: answerOf(action).data }),
  ),
  ...busyRequest<MissionState>(
    types.FETCH_MISSION_DETAIL,
    { loading: 'detailLoading', error: 'detailError' },
    withDetail,
  ),
  ...busyRequest<MissionState>(types.MISSION_SUBMIT, { loading: 'uploading' }, withDetail),
});
