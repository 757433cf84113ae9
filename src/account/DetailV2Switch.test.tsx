/*
 * Tests the switch together with the real gate, driven by what is in storage. The helper show
 * empties the storage, writes the given flags and then renders, in that order, so no case inherits
 * another's state.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { storage } from '../platform/storage';
import type { Navigation } from '../shell/navigation';
import { DetailV2Switch } from './DetailV2Switch';

/**
 * The switch uses nothing of the navigation but addListener. This one doesn't fire focus, so the
 * gate is read once, on mount.
 */
const navigation = { addListener: () => () => {} } as unknown as Navigation;

async function show(stored: Record<string, string>) {
  await storage.multiRemove(await storage.keys());
  await storage.multiSet(stored);
  render(<DetailV2Switch navigation={navigation} />);
}
const toggle = () => screen.getByRole('switch');

test.each([
  ['已由后台关闭（紧急）', 'false', { detail_v2_force_off: '1', detail_v2_server_default: '1' }],
  ['已由后台开启', 'true', { detail_v2_server_default: '1' }],
])('%s: the member has no choice', async (hint, checked, stored) => {
  await show(stored);
  await screen.findByText(hint);
  expect(toggle().getAttribute('aria-checked')).toBe(checked);
  expect(toggle().getAttribute('aria-disabled')).toBe('true');
});

test('a switch that can’t be saved returns to its earlier state', async () => {
  await show({});
  await screen.findByText('默认关闭，可提前开启试验');
  // Fails a single write; after the restore the second click has to get through.
  const save = jest.spyOn(storage, 'set').mockRejectedValueOnce(new Error('full'));
  fireEvent.click(toggle());
  // Waits for the switch, because a spinner replaces it while saving.
  expect((await screen.findByRole('switch')).getAttribute('aria-checked')).toBe('false');
  save.mockRestore();
  fireEvent.click(toggle());
  await screen.findByText('已提前开启（试验）');
  expect(toggle().getAttribute('aria-checked')).toBe('true');
});
