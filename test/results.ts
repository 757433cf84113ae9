import { fail, success } from '../src/store/actionTypes';
import type { RequestAction, ResultAction } from '../src/store/request';

/** Returns the result of a request as the reducers receive it. */
export const answered = (sent: RequestAction<object>, data: object): ResultAction => ({
  type: success(sent.type),
  payload: { data },
  meta: { previousAction: sent },
});

export const failed = (sent: RequestAction<object>): ResultAction => ({
  type: fail(sent.type),
  error: new Error('Network Error'),
  meta: { previousAction: sent },
});

/** Returns the slice after these actions. */
export const stateAfter = <State>(
  reducer: (state: State | undefined, action: never) => State,
  ...actions: { type: string }[]
) =>
  actions.reduce<State | undefined>((state, action) => reducer(state, action as never), undefined) as State;
