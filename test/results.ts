import type { RequestAction, ResultAction } from '../src/store/request';

/** Returns the result of a request as the reducers receive it. */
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

/** Returns the slice after these actions. */
export const stateAfter = <State>(
  reducer: (state: State | undefined, action: never) => State,
  ...actions: { type: string }[]
) =>
  actions.reduce<State | undefined>((state, action) => reducer(state, action as never), undefined) as State;
