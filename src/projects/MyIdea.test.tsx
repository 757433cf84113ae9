/*
 * Runs the project list in choosing mode and checks what a tap on a row leads to: the project is
 * handed over, a question comes first, another page opens, or the choice is refused. An http
 * adapter returns fixed rows, so the real store and its actions work without a network. `choose`
 * renders the screen, taps a row and answers the dialog if there is one, and the tests then look
 * at the callback and navigation mocks.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { dialogs } from '../platform/dialogs';
import { http } from '../shell/http';
import type { Navigation, ParamsOf } from '../shell/navigation';
import { store } from '../shell/store';
import MyIdea from './MyIdea';

const rows = [
  { id: 1, title: '小店地图', status: 'accepted' },
  { id: 2, title: '夜班本', status: 'pending' },
  { id: 3, title: '排产招募', slogan: '', project: true, status: 'active' },
];
const callBack = jest.fn();
const navigation = { navigate: jest.fn(), replace: jest.fn(), goBack: jest.fn() };

beforeEach(() => {
  jest.clearAllMocks();
  // Urls with "my_ideas" get the three rows, and other urls get an empty object.
  http.defaults.adapter = async (config) => ({
    data: { data: config.url?.includes('my_ideas') ? rows : {}, meta: { current_page: 1, total_pages: 1 } },
    status: 200,
    statusText: '',
    headers: {},
    config,
  });
});

/** Taps a row, then the last button of the question or notice that opens. */
async function choose(title: string, params: ParamsOf<'MyIdea'>) {
  render(
    <Provider store={store}>
      <MyIdea
        navigation={navigation as unknown as Navigation}
        route={{ key: '1', name: 'MyIdea', params: { callBack, ...params } }}
      />
    </Provider>,
  );
  fireEvent.click(await screen.findByText(title));
  const asked = dialogs.get().at(-1);
  // Without an open alert the tap has acted directly, which the table below expects as undefined.
  if (asked?.kind !== 'alert') return undefined;
  asked.close();
  // The confirming button must be last. A notice's button has no onPress, hence the optional call.
  asked.buttons.at(-1)?.onPress?.();
  return asked.message;
}

test.each([
  ['an accepted project at once', {}, undefined],
  ['one after a question', { showAlert: true }, '确定要投递小店地图项目吗?'],
])('hands over %s', async (_, params, question) => {
  expect(await choose('小店地图', params)).toBe(question);
  expect(callBack.mock.calls).toEqual([[1, '小店地图']]);
  expect(navigation.goBack).toHaveBeenCalledTimes(1);
});

test('choosing a project for the through-train closes the list', async () => {
  await choose('小店地图', { forZTC: true });
  expect(navigation.replace).toHaveBeenCalledWith('BusCheckIn', { ideaId: 1 });
  expect(callBack).not.toHaveBeenCalled();
});

test('projects that aren’t reviewed and listings can’t be chosen', async () => {
  expect(await choose('夜班本', {})).toBe('当前项目还没有通过审核，请选择其他项目');
  // `choose` has left the screen rendered, so the listing is tapped in the same list.
  fireEvent.click(screen.getByRole('button', { name: /^排产招募/ }));
  expect(navigation.navigate).toHaveBeenCalledWith('RecruitDetail', { recruitId: 3, callBack });
  expect(callBack).not.toHaveBeenCalled();
  expect(navigation.goBack).not.toHaveBeenCalled();
});
