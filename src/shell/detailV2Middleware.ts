/*
 * Answers requests for detail pages in two parts, first the static record and then the merged one.
 * An action that doesn't ask for this, or isn't offered it, goes to `next` unchanged. The others
 * start without their request, and `show` dispatches both parts under the success type of the
 * action. If the switch is off or the loader chooses the legacy way, the whole action goes on
 * after all.
 */
import type { Middleware } from 'redux';
import { fail, success } from '../store/actionTypes';
import type { DetailV2Request, RequestAction } from '../store/request';
import { isDetailV2Enabled } from './detailV2Gate';
import { DETAIL_V2_MODE, loadDetailV2 } from './detailV2Loader';
import { memberFence } from './memberFence';

/** The second step for each action: loads detail pages in two parts if that is switched on. */
export const detailV2Middleware: Middleware =
  ({ dispatch }) =>
  (next) =>
  (action) => {
    const asked = action as RequestAction;
    const detail = asked.meta?.detailV2;
    return detail && isOffered(detail) ? answerInParts(asked, detail, dispatch, next) : next(action);
  };

const isOffered = ({ resource, id, forceLegacy, isSelf, isNumber }: DetailV2Request) =>
  Boolean(resource) &&
  id !== undefined &&
  id !== null &&
  !forceLegacy &&
  !isSelf &&
  !(resource === 'users' && isNumber);

async function answerInParts(
  asked: RequestAction,
  detail: DetailV2Request,
  dispatch: (action: { type: string }) => unknown,
  next: (action: unknown) => unknown,
) {
  // Taken before the first wait, so that a change of member during any of the waits below is
  // noticed.
  const sameMember = memberFence();
  if (!(await isDetailV2Enabled())) return next(asked);
  const { type, payload, meta } = asked;
  const refreshList = payload?.refreshList;
  // `httpStep` sends nothing for an action without `payload.request`, so the reducers only learn
  // that loading has begun.
  next({ type, payload: { refreshList }, meta });

  const show = (phase: 'static' | 'merged', record: unknown, more?: object) => {
    const sent = { refreshList, detailV2Mode: DETAIL_V2_MODE.V2, phase, ...more };
    const answer = { payload: { data: { data: record } } };
    const result = { ...answer, type: success(type), meta: { previousAction: { type, payload: sent } } };
    if (sameMember()) dispatch(result);
    return answer;
  };
  try {
    const { resource, id } = detail;
    const result = await loadDetailV2({ resource, id, onStatic: (record) => show('static', record) });
    // Here the action passes a second time, now with its request.
    if (result.mode === DETAIL_V2_MODE.LEGACY) return next(asked);
    return show('merged', result.merged, { contextStatus: result.contextStatus });
  } catch (error) {
    dispatch({ type: fail(type), error, meta: { previousAction: asked } } as never);
    throw error;
  }
}
