/*
 * Mounts the editor three times for the same circle to follow what happens to unsaved text between
 * the mounts.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { AssistantContext, type AssistantScene } from './AssistantContext';
import { CircleEditor } from './CircleEditor';
import type { AssistantCircle } from './core';

const circle = { id: 1, version: 1, status: 'active', title: '看账', description: '' } as AssistantCircle;
/**
 * `t` returns the key itself, so the test finds fields and buttons by their text keys.
 */
const scene = { state: { busy: false, error: null }, t: (key: string) => key } as AssistantScene;
const field = () => screen.getByRole<HTMLInputElement>('textbox', { name: 'circle_title_label' });

test('what is typed stays if something else closes the panel, until the member goes back', () => {
  const open = () =>
    render(
      <AssistantContext value={scene}>
        <CircleEditor circle={circle} onClose={() => {}} />
      </AssistantContext>,
    );
  const first = open();
  fireEvent.change(field(), { target: { value: '一起看账' } });
  // Unmounting without a press on the back button stands for something else closing the panel.
  first.unmount();

  const second = open();
  expect(field().value).toBe('一起看账');
  fireEvent.click(screen.getByText('back'));
  second.unmount();

  open();
  expect(field().value).toBe('看账');
});
