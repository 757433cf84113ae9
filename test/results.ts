import type { RequestAction, ResultAction } from '../src/store/request';

/** The result of a request as the HTTP step passes it to the reducers. */
export const answered = (sent: RequestAction<object>, data: object): ResultAction => ({
  type: `${sent.type}_SUCCESS`,
  payload: { data },
  meta: { previousAction: sent },
});

export const failed = (sent: RequestAction<object>): ResultAction => ({
  type: `${sent.type}_FAIL`,
  error: new Error('Network Error'),
  meta: { previousAction: sent },
});

/** The slice after these actions. */
export const stateAfter = <State>(
  reducer: (state: State | undefined, action: never) => State,
  ...actions: { type: string }[]
) =>
  actions.reduce<State | undefined>((state, action) => reducer(state, action as never), undefined) as State;
