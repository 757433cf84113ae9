/*
 * Tests layers, alerts and action sheets together in a `LayerHost`, with Back simulated by
 * `goBack` and a change of page by `layers.turnTo`. `Layers` is preloaded, as it otherwise loads
 * on demand. The open layers and the front page are kept in a module, so they outlive a single
 * test.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { Text, TextInput } from 'react-native';
import { goBack } from '../../platform/backHandler';
import { actionSheet, alert } from '../../platform/dialogs';
import { Layer, layers } from './Layer';
import { LayerHost, Layers } from './LayerHost';

beforeAll(Layers.preload);

const button = (name: string) => screen.getByRole('button', { name });
/**
 * An animated layer stays rendered until its closing has ended, so the check has to wait.
 */
const gone = (text: string) => waitFor(() => expect(screen.queryByText(text)).toBeNull());

function Page() {
  const [open, setOpen] = useState(true);
  const [name, setName] = useState('');
  return (
    <>
      <Text>下面的页面</Text>
      <Layer visible={open} label="改名" onRequestClose={() => setOpen(false)}>
        <TextInput value={name} onChangeText={setName} />
        <Text>{`你好，${name}`}</Text>
      </Layer>
    </>
  );
}

test('a layer shows its page’s state and makes the page unreachable, and Back closes only the layer', async () => {
  render(
    <LayerHost>
      <Page />
    </LayerHost>,
  );
  const page = screen.getByText('下面的页面').parentElement!;
  expect(page.hasAttribute('inert')).toBe(true);
  fireEvent.change(screen.getByRole('textbox'), { target: { value: '知夏' } });
  screen.getByText('你好，知夏');

  act(() => alert('提示', '名字太短'));
  // Back reaches the alert first. It isn't cancelable, so it stays, and the layer below it must
  // not close instead.
  act(() => void goBack());
  screen.getByText('名字太短');
  fireEvent.click(button('确定'));
  await gone('名字太短');
  screen.getByText('你好，知夏');

  act(() => void goBack());
  await gone('你好，知夏');
  expect(page.hasAttribute('inert')).toBe(false);
});

test('a page’s layers are hidden while another page is in front, and its questions close with it', async () => {
  const turnTo = (page: string, open: string[]) =>
    act(() => layers.turnTo(page, (one) => open.includes(one)));
  // A layer belongs to the page that is in front when it opens, so the page is set before
  // rendering.
  turnTo('form', []);
  render(
    <LayerHost>
      <Page />
    </LayerHost>,
  );
  fireEvent.change(screen.getByRole('textbox'), { target: { value: '知夏' } });
  act(() => alert('', '放弃编辑？'));

  // Both pages are still open here, so the layer and the question are only hidden and keep their
  // state.
  turnTo('message', ['form', 'message']);
  expect(screen.queryByRole('dialog')).toBeNull();
  expect(screen.getByText('下面的页面').closest('[inert]')).toBeNull();
  // Hidden layers give up their Back handlers, so nothing takes the key.
  expect(goBack()).toBe(false);

  turnTo('form', ['form']);
  screen.getByRole('dialog', { name: '放弃编辑？' });
  screen.getByText('你好，知夏');
  // Now `form` is no longer among the open pages, so its question closes for good.
  turnTo('message', ['message']);
  await gone('放弃编辑？');
  // Restores the initial front page for the next tests.
  turnTo('', []);
});

test('an alert closes before its button’s action runs, and by Back only if it is cancelable', async () => {
  render(<LayerHost>{null}</LayerHost>);
  const dismissed = jest.fn();
  const again = () => alert('', '还是不行');
  act(() => alert('', '再试一次？', [{ text: '取消' }, { text: '重试', onPress: again }]));
  fireEvent.click(button('重试'));
  await gone('再试一次？');
  // The alert opened by the button's action must survive the closing of the one that was answered.
  screen.getByText('还是不行');
  fireEvent.click(button('确定'));

  act(() => alert('', '可以不回答', [], { cancelable: true, onDismiss: dismissed }));
  act(() => void goBack());
  await gone('可以不回答');
  expect(dismissed).toHaveBeenCalledTimes(1);
});

test('an action sheet reports the chosen entry, or the last one if it is closed without a choice', async () => {
  render(<LayerHost>{null}</LayerHost>);
  const picked = jest.fn();
  const open = () =>
    act(() => actionSheet({ options: ['举报', '拉黑', '取消'], cancelButtonIndex: 2 }, picked));
  open();
  fireEvent.click(button('拉黑'));
  await gone('拉黑');
  open();
  act(() => void goBack());
  await gone('拉黑');
  // The tapped entry gives 1. Back gives 2, which is both the cancel index and the last entry
  // here.
  expect(picked.mock.calls).toEqual([[1], [2]]);
});
