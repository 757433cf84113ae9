import type { Middleware } from 'redux';
import { fail, success } from '../store/actionTypes';
import type { RequestAction, ResultAction } from '../store/request';
import { sendRequest } from './http';
import { memberFence } from './memberFence';

/**
 * Sends an action's request after passing the action on to the reducers. The result is dispatched under the
 * same type with `_SUCCESS` or `_FAIL`. The caller gets it too, and the promise never rejects.
 */
export const httpStep: Middleware = () => (next) => (action) => {
  const asked = action as RequestAction;
  if (!asked.payload?.request) return next(action);
  // Without a type only the caller gets the result, because Redux refuses such actions.
  const pass = (passed: RequestAction | ResultAction) => asked.type && next(passed);
  const sameMember = memberFence();
  pass(asked);
  return answer(asked).then(async (result) => {
    // By now the store may contain the data of another member.
    if (!sameMember()) return result;
    try {
      // The page cache may delay the result: wait until the reducers have it.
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
