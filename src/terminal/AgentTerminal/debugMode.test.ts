/*
 * Checks that debug mode asks for admin mode before it lets the visit enter, and only when it
 * should. open builds the mode around a small state in memory and notes the calls in order, so the
 * tests compare their sequence.
 */
import { talk } from '../../../test/terminal';
import { storage } from '../../platform/storage';
import { createDebugMode } from './debugMode';
import { createScreenState } from './screenState';

function open(groupAgentState = talk(), allowed = true) {
  let state = { ...createScreenState(), groupAgentState };
  const order: string[] = [];
  const mode = createDebugMode({
    facade: {
      setAdminMode: async () => {
        // Noted before the answer is given, so a refused request counts too.
        order.push('admin');
        return { ok: allowed };
      },
      setSelfTestActive: () => ({ ok: true }),
    },
    visits: { resumeEntry: () => order.push('enter') },
    get: () => state,
    set: (change) => {
      // Replaces the object, which is why get and isOn read the variable anew at each call.
      state = { ...state, ...change };
    },
    isOpen: () => true,
    toast() {},
    setVenueMode() {},
  });
  return { mode, order, isOn: () => state.debugEnabled };
}

/**
 * Has to be awaited before restore, which depends on these stored strings.
 */
const keep = (debug: string, admin: string) =>
  storage.multiSet({ group_agent_debug_mode: debug, group_agent_admin_mode: admin });
const adminFlag = () => storage.get('group_agent_admin_mode');

// Admin mode is requested only if both flags are 'true', yet the visit enters in all three cases.
test.each([
  ['false', 'true', ['enter'], false],
  ['true', 'false', ['enter'], true],
  ['true', 'true', ['admin', 'enter'], true],
])(
  'with debug mode %s and admin mode %s, the greeting comes in the right conversation',
  async (debug, admin, expected, isOn) => {
    await keep(debug, admin);
    const screen = open();
    await screen.mode.restore();
    expect([screen.order, screen.isOn()]).toEqual([expected, isOn]);
  },
);

test('admin mode waits for the ordinary conversation, is requested once, and a refusal is stored', async () => {
  await keep('true', 'true');
  const { mode, order } = open(talk({ historyStatus: 'loading' }), false);
  await mode.restore();
  expect(order).toEqual([]);
  // The second call starts before the first has finished, and still only one request may be noted.
  await Promise.all([mode.observe(talk()), mode.observe(talk())]);
  expect(order).toEqual(['admin', 'enter']);
  expect(await adminFlag()).toBe('false');
});
