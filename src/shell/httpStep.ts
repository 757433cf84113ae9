import type { Middleware } from 'redux';
import { fail, success } from '../store/actionTypes';
import type { RequestAction, ResultAction } from '../store/request';
import { sendRequest } from './http';
import { memberFence } from './memberFence';

/**
 * Sends a request action after the reducers have seen it, and passes the answer on under the request's type
 * with `_SUCCESS` or `_FAIL`. The dispatch resolves with that result and never rejects.
 */
export const httpStep: Middleware = () => (next) => (action) => {
  const asked = action as RequestAction;
  if (!asked.payload?.request) return next(action);
  // A request without a type concerns no reducer, and the store would refuse it.
  const pass = (passed: RequestAction | ResultAction) => asked.type && next(passed);
  const sameMember = memberFence();
  pass(asked);
  return answer(asked).then(async (result) => {
    // The store may belong to the next member by now.
    if (!sameMember()) return result;
    try {
      // Some answers are looked at before the reducers get them: who waits for this one finds it in the store.
      await pass(result);
      return result;
    } catch (error) {
      console.error(`The answer to ${asked.payload.request.url.split('?')[0]} makes no sense:`, error);
      const failure: ResultAction = { type: fail(asked.type), error, meta: result.meta };
      pass(failure);
      return failure;
    }
  });
};

async function answer(asked: RequestAction): Promise<ResultAction> {
  const meta = { previousAction: asked };
  const answered = await sendRequest(asked.payload.request);
  const { ok, body = {}, status } = answered;
  return ok
    ? { type: success(asked.type), payload: { data: body, status }, meta }
    : { type: fail(asked.type), error: answered, meta };
}
