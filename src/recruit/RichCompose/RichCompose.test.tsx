/*
 * Tests the article page with a plain text area in place of the rich editor and an HTTP adapter
 * that plays the service with a single draft. The first two tests go through the page, the copy
 * kept on the device and the service, and the table at the end tests `newestOf` alone. Tests set
 * `draft` before they open the page, and a request with a body overwrites it.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';
import { dialogs } from '../../platform/dialogs';
import { http } from '../../shell/http';
import type { Navigation } from '../../shell/navigation';
import { store } from '../../shell/store';
import RichCompose from '.';
import type { EditorProps } from './editorProps';
import { newestOf, unsavedArticle } from './unsavedArticle';

// Jest moves this call above the imports, and the factory may not use variables from outside, so
// it fetches React itself.
jest.mock('./Editor', () => {
  const { useEffect, useImperativeHandle, useState } = jest.requireActual('react');
  return function Editor({ ref, onReady, onChange }: EditorProps) {
    const [text, setText] = useState('');
    // Typing and `setContent` both come through here, because the real editor also reports a
    // change when its content is set.
    const set = (next: string) => {
      setText(next);
      onChange(next);
    };
    useImperativeHandle(ref, () => ({ setContent: set }));
    // Runs once after mounting. The handle is attached by then, since React sets imperative
    // handles before it runs such effects.
    useEffect(() => void onReady(), []);
    return <textarea aria-label="正文" value={text} onChange={({ target }) => set(target.value)} />;
  };
});

let draft: { title?: string; draft?: string };
const navigation = { goBack: jest.fn() } as unknown as Navigation;

beforeEach(async () => {
  // Otherwise an article kept by one test would turn up in the next.
  await unsavedArticle.forget();
  http.defaults.adapter = async (config) => {
    const body = config.data && JSON.parse(config.data);
    // The text is sent as `body` but comes back as `draft`.
    if (body) draft = { title: body.title, draft: body.body };
    return { data: draft, status: 200, statusText: '', headers: {}, config };
  };
});

const open = () =>
  render(
    <Provider store={store}>
      <RichCompose navigation={navigation} route={{ key: '1', name: 'RichCompose', params: {} }} />
    </Provider>,
  );
const text = () => screen.findByRole<HTMLTextAreaElement>('textbox', { name: '正文' });
const type = async (value: string) => fireEvent.change(await text(), { target: { value } });
const shows = (value: string) => waitFor(async () => expect((await text()).value).toBe(value));

test('only unsaved changes are kept on the device', async () => {
  draft = { title: '开店', draft: '第一段' };
  const { unmount } = open();
  await shows('第一段');
  await type('第一段x');
  await waitFor(async () => expect((await unsavedArticle.read())?.body).toBe('第一段x'));
  // Back at the saved text nothing is unsaved, so the kept copy has to go. If it stayed, it would
  // compete with the longer draft below.
  await type('第一段');
  await waitFor(async () => expect(await unsavedArticle.read()).toBeUndefined());
  unmount();
  draft = { title: '开店', draft: '第一段，在电脑上写的两千字' };
  open();
  await shows('第一段，在电脑上写的两千字');
});

test('if there are two versions of an article, the member chooses one', async () => {
  // `base` is the text that the kept version grew from. The service's draft differs from it too,
  // so both sides have changes of their own and neither may win silently.
  await unsavedArticle.keep({ title: '手机上的', body: '第一段，手机', base: '第一段' });
  draft = { title: '电脑上的', draft: '第一段，电脑' };
  open();
  await shows('第一段，电脑');
  const asked = await waitFor(() => {
    const dialog = dialogs.get().at(-1);
    // The rejection makes `waitFor` try again until the newest dialog is an alert.
    return dialog?.kind === 'alert' ? dialog : Promise.reject();
  });
  expect(asked.message).toContain('《手机上的》');
  // Showing the service's version must not overwrite the kept one before the member has chosen.
  expect((await unsavedArticle.read())?.body).toBe('第一段，手机');
  await act(async () => asked.buttons.find(({ text }) => text === '换成它')?.onPress?.());
  await shows('第一段，手机');
});

/**
 * `onOld` continues `old`, as its `base` says, and `later` is unrelated to both. With `onOld` kept
 * and `later` saved, the base "old" isn't the saved text, so `later` is the newest and `onOld` is
 * returned as `other`.
 */
const old = { title: '', body: 'old', base: '' };
const onOld = { title: '', body: 'old and more', base: 'old' };
const later = { title: '', body: 'later' };
test.each([
  ['the saved draft', { saved: old }, { newest: old }],
  [
    'what was kept, when the draft is still the one it grew from',
    { kept: onOld, saved: old },
    { newest: onOld },
  ],
  ['a draft saved since', { kept: onOld, saved: later }, { newest: later, other: onOld }],
  ['what was kept, when the service is silent', { kept: onOld }, { newest: onOld }],
  ['what is being typed', { typed: old, saved: later }, { newest: old, other: later }],
  ['what is being typed', { typed: old, kept: onOld, saved: later }, { newest: old, other: onOld }],
])('the newest article is %s', (_, drafts, expected) => expect(newestOf(drafts)).toEqual(expected));
