/*
 * Times how long the root reducer takes to append ten rows to a list of 5,000, without a browser
 * or a service. The answers are built by hand in the form of a finished request, with the original
 * action in `meta`.
 */
import * as homeActions from '../../src/store/actions/homeActions';
import type { PartnerRow } from '../../src/store/records/home';
import type { RequestAction } from '../../src/store/request';
import { type RootState, rootReducer } from '../../src/store/rootReducer';
import { type Row, timed } from './table';

const answer = (sent: RequestAction<object>, count: number) => ({
  type: `${sent.type}_SUCCESS`,
  payload: {
    data: { data: Array.from({ length: count }, (_, id) => ({ id }) as PartnerRow), more_data: true },
  },
  meta: { previousAction: sent },
});

export const lists = async (): Promise<Row[]> => {
  const long: RootState = rootReducer(undefined, answer(homeActions.fetchUserList(1), 5000));
  const next = answer(homeActions.fetchNextUserList(2), 10);
  // Each run starts from the same `long` state and drops the result, so the list does not grow
  // between runs.
  return [
    {
      what: '10 rows appended to a list of 5,000',
      value: await timed(501, () => rootReducer(long, next)),
      unit: 'ms',
      limit: 1,
    },
  ];
};
