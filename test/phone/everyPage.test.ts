/*
 * Opens each route in turn on one running app and collects all complaints, so that a single run
 * names every faulty page. A page fails if it shows a raw value such as "NaN", if the keyboard
 * covers a field, or if an error or warning was logged.
 */
import type { RouteName } from '../../src/shell/navigation';
import { paramsFor } from '../pageParams';
import { coveredFields, faults, quiet, startAs, wordsInSight } from './journey';

/** Enough for more than a hundred pages on a busy machine. */
const PATIENCE = 120_000;

test.each([
  ['everything', '13800000001'],
  ['nothing', '13800000005'],
])(
  'every page opens for a member who has %s, without a warning',
  async (_, number) => {
    const me = await startAs(number);
    // `startAs` resets the module registry, so these are loaded afterwards; earlier imports would
    // be other instances than the running app's.
    const { routes } = require('../../src/routes') as typeof import('../../src/routes');
    const { navigationRef } =
      require('../../src/shell/navigation') as typeof import('../../src/shell/navigation');
    const { send } = require('../../src/shell/store') as typeof import('../../src/shell/store');
    const { fetchUserDetail } =
      require('../../src/store/actions/homeActions') as typeof import('../../src/store/actions/homeActions');
    const ownRecord = (await send(fetchUserDetail(me.id)))?.payload?.data?.data;
    await quiet();

    const wrong: string[] = [];
    for (const name of Object.keys(routes) as RouteName[]) {
      navigationRef.current?.push(name, paramsFor(name, ownRecord) as never);
      await quiet();
      const odd = /.{0,25}(undefined|null|NaN|\[object).{0,25}/.exec(wordsInSight());
      if (odd) wrong.push(`${name} shows "${odd[0]}"`);
      for (const field of await coveredFields()) wrong.push(`${name}: the keyboard covers "${field}"`);
      // `faults` empties the list, so each fault is charged to the page that was open.
      wrong.push(...faults().map((fault) => `${name}: ${fault}`));
      // Also removes pages that this one opened itself.
      navigationRef.current?.pop(9);
    }
    expect(wrong).toEqual([]);
  },
  PATIENCE,
);
