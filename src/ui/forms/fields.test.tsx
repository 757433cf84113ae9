/*
 * Renders form fields and whole forms into a DOM and works them by clicks. The field tests compare
 * what the callbacks receive, and the form tests check when the form is `inert` and when `onPress`
 * runs. Promises that the tests settle themselves hold a form in its waiting state for as long as
 * needed.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { TextInput } from 'react-native';
import { reading } from '../../platform/reading';
import type { Navigation } from '../../shell/navigation';
import { FormPage } from './FormPage';
import { OptionSelectField } from './OptionSelectField';
import { IdeaPickerField } from './RecordPickerField';
import { SubmitButton } from './SubmitButton';

it('reports the options in the order in which they were chosen', () => {
  const reported: (string | string[])[] = [];
  // Each report becomes the `value` of the next render, so a click builds on the result of the one
  // before. The second click on "B" therefore removes it from B, A and leaves A.
  const field = () => (
    <OptionSelectField
      multi
      title=""
      options={['A', 'B']}
      value={reported.at(-1)}
      onSelect={(value) => reported.push(value)}
    />
  );
  const { rerender } = render(field());
  for (const name of ['B', 'A', 'B', 'A']) {
    fireEvent.click(screen.getByRole('checkbox', { name }));
    rerender(field());
  }
  expect(reported).toEqual([['B'], ['B', 'A'], ['A'], []]);
});

it('reports a chosen project, and nothing if the member returns without a choice', () => {
  const navigate = jest.fn();
  const onChange = jest.fn();
  const props = { title: '', onChange, navigation: { navigate } as unknown as Navigation };
  const { rerender } = render(<IdeaPickerField {...props} ideaString="小仓管家^12" />);
  fireEvent.click(screen.getByRole('button', { name: '选择项目 小仓管家' }));
  const [route, { callBack }] = navigate.mock.calls[0];
  expect(route).toBe('MyIdea');
  // A return without a choice calls back with no arguments. Only the second call may reach
  // `onChange`.
  callBack();
  callBack(12, '小仓管家');
  expect(onChange.mock.calls).toEqual([[12, '小仓管家']]);

  rerender(<IdeaPickerField {...props} disabled />);
  fireEvent.click(screen.getByRole('button'));
  expect(navigate).toHaveBeenCalledTimes(1);
});

it('changes nothing while the form is being sent', async () => {
  // Replaced by the promise's `resolve` when `send` runs, so the form stays in the sending state
  // until the test calls `answer`.
  let answer = () => {};
  const send = () => new Promise<void>((resolve) => (answer = resolve));
  render(
    <FormPage>
      <TextInput />
      <SubmitButton title="提交" onPress={send} />
      <SubmitButton title="删除" onPress={() => {}} />
    </FormPage>,
  );
  const isClosed = () => screen.getByRole('textbox', { hidden: true }).closest('[inert]') !== null;
  await act(async () => void fireEvent.click(screen.getByRole('button', { name: '提交' })));
  expect(isClosed()).toBe(true);
  await act(async () => answer());
  expect(isClosed()).toBe(false);
});

it('is sent only after the chosen files have been read, and stays open until then', async () => {
  const send = jest.fn();
  let end = () => {};
  render(
    <FormPage>
      <TextInput />
      <SubmitButton title="提交" onPress={send} />
    </FormPage>,
  );
  // Reading counts as running until `end` is called, so the first press falls into that time.
  act(() => void reading.during(new Promise<void>((resolve) => (end = resolve))));
  const press = () => fireEvent.click(screen.getByRole('button', { name: '提交' }));
  press();
  expect(send).not.toHaveBeenCalled();
  expect(screen.getByRole('textbox').closest('[inert]')).toBeNull();
  end();
  // The end of the promise takes effect asynchronously, so the press is repeated until one gets
  // through.
  await waitFor(() => {
    press();
    expect(send).toHaveBeenCalledTimes(1);
  });
});
