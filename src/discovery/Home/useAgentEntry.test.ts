import { act, renderHook } from '@testing-library/react';
import { groupAgentApi } from '../../agent/api';
import { aiEntry } from '../../shell/aiEntry';
import type { Navigation } from '../../shell/navigation';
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

let answers: ((capabilities: object) => Promise<void>)[];
let focus: () => void;
const navigation = {
  addListener(_: string, listener: () => void) {
    focus = listener;
    return () => {};
  },
} as unknown as Navigation;

beforeEach(() => {
  answers = [];
  jest.spyOn(aiEntry, 'get').mockReturnValue('cafe_host');
  jest.spyOn(groupAgentApi, 'getCapabilities').mockImplementation(
    () =>
      new Promise((resolve) => {
        const rest = { ok: true, status: 200, errorCode: null, retryable: false };
        answers.push((data) => act(async () => resolve({ ...rest, data })));
      }),
  );
});

async function entry(login: boolean) {
  const { result } = renderHook(() => useAgentEntry(navigation, login));
  await act(async () => {});
  return result;
}

test.each([
  ['a member with an agent', open, true],
  ['a service that is off', { ...open, enabled: false }, false],
  ['a service with another contract', { ...open, projection_schema_version: 2 }, false],
])('%s', async (_, capabilities, visible) => {
  const shown = await entry(true);
  await answers[0]!(capabilities);
  expect(shown.current).toBe(visible);
});

test('a member with the assistant has no second entry', async () => {
  jest.spyOn(aiEntry, 'get').mockReturnValue('ai_assistant');
  const shown = await entry(true);
  await answers[0]!(open);
  expect(shown.current).toBe(false);
});

test('a guest has no entry, and nobody is asked', async () => {
  expect((await entry(false)).current).toBe(false);
  expect(answers).toHaveLength(0);
});

test('each new look hides the entry until its own answer comes', async () => {
  const shown = await entry(true);
  await answers[0]!(open);
  await act(async () => void focus());
  expect(shown.current).toBe(false);
  await act(async () => void focus());
  await answers[2]!({ ...open, enabled: false });
  await answers[1]!(open);
  expect(shown.current).toBe(false);
});
