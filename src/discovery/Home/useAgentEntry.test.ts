/*
 * Feeds the hook a series of service answers and checks that its value follows each one, and
 * finally the sign-out, without mounting it again.
 */
import { act, renderHook } from '@testing-library/react';
import { answerSilently } from '../../../test/silent';
import { aiEntry } from '../../shell/aiEntry';
import { member } from '../../shell/member';
import { useAgentEntry } from './useAgentEntry';

const open = {
  surface: 'android_app',
  enabled: true,
  conversation_scope: 'global',
  projection_schema_version: 1,
  grounding_protocol_version: 'ga-grounding-v1',
  streaming: true,
  actions: {},
};
const assistant = { supported: true, schema_version: 1, effective_entry: 'ai_assistant' };

test('the button to the venue appears when the service allows it for this member', async () => {
  await member.enter({ token: 'T', id: '1', number: '1' });
  const { result } = renderHook(useAgentEntry);
  // Sets the next answer, lets `aiEntry` fetch it inside `act` so that the hook re-renders, and
  // returns the new value. Undefined stands for an answer without a body.
  const after = async (capabilities: object | undefined) => {
    answerSilently(() => capabilities && { body: { data: capabilities } });
    await act(async () => void (await aiEntry.look()));
    return result.current;
  };
  expect(result.current).toBe(false);
  expect(await after(undefined)).toBe(false);
  expect(await after(open)).toBe(true);
  // Each changed copy of `open` differs from it in one field, so that field alone must close the
  // entry.
  expect(await after({ ...open, projection_schema_version: 2 })).toBe(false);
  expect(await after(open)).toBe(true);
  expect(await after({ ...open, enabled: false })).toBe(false);
  expect(await after({ ...open, ai_assistant: assistant })).toBe(false);
  expect(await after(open)).toBe(true);
  await act(() => member.leave());
  expect(result.current).toBe(false);
});
