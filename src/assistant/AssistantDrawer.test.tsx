/*
 * Checks when `AssistantDrawer` reports a close as `followed` changes, first with the panel
 * closed, then with it open.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { AssistantDrawer } from './AssistantDrawer';

test('the open panel closes when a notification leads to another page', async () => {
  const onOpen = jest.fn();
  const onClose = jest.fn();
  const drawer = (followed: number) => (
    <AssistantDrawer uiConfig={null} followed={followed} onOpen={onOpen} onClose={onClose}>
      {() => null}
    </AssistantDrawer>
  );
  const { rerender } = render(drawer(0));
  // The panel is still closed here, so this change must not call `onClose`.
  rerender(drawer(1));
  fireEvent.keyDown(screen.getByRole('button'), { key: 'Enter' });
  await waitFor(() => expect(onOpen).toHaveBeenCalled());
  expect(onClose).not.toHaveBeenCalled();
  rerender(drawer(2));
  expect(onClose).toHaveBeenCalledTimes(1);
  // `onClose` runs at once, but `inert` returns only when the slide has ended.
  await waitFor(() => expect(screen.getByRole('dialog', { hidden: true }).hasAttribute('inert')).toBe(true));
});
