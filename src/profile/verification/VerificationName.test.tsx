/*
 * Renders the name form with the real store and replaces the network, the navigation and the
 * outside web page. Each test types a name and number, starts the quick check, and then plays the
 * return from outside by emitting an event. The recorded requests show how often the result was
 * asked for. Store and spies are shared, so they are reset before each test.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';
import { events } from '../../platform/events';
import { KMNativeBridge } from '../../platform/KMNativeBridge';
import { http } from '../../shell/http';
import type { Navigation } from '../../shell/navigation';
import { store } from '../../shell/store';
import { cleanProfileState, storeBizNO } from '../../store/actions/profileActions';
import VerificationName from './VerificationName';

/**
 * The form's hooks may subscribe, so addListener has to return a function that can be called to
 * unsubscribe.
 */
const navigation = { navigate: jest.fn(), goBack: jest.fn(), addListener: () => () => {} };
const func = jest.fn();

/** The path and body of each request. */
let asked: unknown[];
/**
 * Read anew for each request, so a test can change the answer between two requests.
 */
let answer: () => Promise<object>;

beforeEach(() => {
  jest.clearAllMocks();
  // The store outlives a test; a number stored by one would otherwise still be there in the next.
  store.dispatch(cleanProfileState());
  jest.spyOn(KMNativeBridge, 'pushToWebView').mockResolvedValue(undefined);
  asked = [];
  answer = async () => ({ data: { biz_no: 'b1', certify_url: 'https://check' } });
  // Records the request before waiting for the answer, so requests that are still pending count
  // too. If answer rejects, the request fails as it would on a broken network.
  http.defaults.adapter = async (config) => {
    asked.push([config.url, JSON.parse(config.data)]);
    return { data: await answer(), status: 200, statusText: '', headers: {}, config };
  };
});

/**
 * A credit of 1 gives the button without a price, and 0 the one that names 9.9.
 */
function show(credit: number) {
  const speedVerify = { credit, price: 9.9, image: '', product_name: 'speed_verify' };
  const route = { key: '1', name: 'VerificationName' as const, params: { speedVerify, func } };
  render(
    <Provider store={store}>
      <VerificationName navigation={navigation as unknown as Navigation} route={route} />
    </Provider>,
  );
}

const comeBack = () => act(async () => events.emit('EMFUURL', {}));

function type(number: string) {
  fireEvent.change(screen.getByRole('textbox', { name: '真实姓名' }), { target: { value: '苏禾' } });
  fireEvent.change(screen.getByRole('textbox', { name: '身份证号' }), { target: { value: number } });
}

it('requests the result of its check once, even if the outside page returns several times', async () => {
  show(1);
  // No check has been started yet, so this return must not request anything.
  await comeBack();
  expect(asked).toEqual([]);
  type('530802199001010011');
  fireEvent.click(screen.getByRole('button', { name: '极速认证' }));
  await waitFor(() => expect(KMNativeBridge.pushToWebView).toHaveBeenCalledWith('https://check'));
  expect(asked).toEqual([
    [
      '/micro/zhimas',
      expect.objectContaining({ cert_name: '苏禾', cert_type: 'IDENTITY_CARD', use_credit: true }),
    ],
  ]);

  // Keeps the answer open until arrive is called, so that the next two returns fall into the time
  // when the query is pending. The third comes after the answer.
  let arrive = (_: object) => {};
  answer = () =>
    new Promise((resolve) => {
      arrive = resolve;
    });
  await comeBack();
  await comeBack();
  await act(async () => arrive({}));
  await comeBack();
  // Skips the request that started the check; three returns must leave a single query.
  expect(asked.slice(1)).toEqual([['/micro/zhimas/query', { biz_no: 'b1' }]]);
  expect(func).toHaveBeenCalledTimes(1);
  expect(navigation.goBack).toHaveBeenCalledTimes(1);
});

it('requests the result of a paid check, and keeps the typed text if it failed', async () => {
  show(0);
  type('530802199001010011');
  fireEvent.click(screen.getByRole('button', { name: '极速认证(9.9元/次)' }));
  await waitFor(() => expect(navigation.navigate.mock.calls[0]?.[0]).toBe('VerificationNameIns'));
  // Stands for the payment pages, which aren't rendered here: the number of the paid check reaches
  // the form through the store.
  store.dispatch(storeBizNO('paid'));
  answer = () => Promise.reject(new Error('Network Error'));
  await comeBack();
  // A second return after the failure must not repeat the query.
  await comeBack();
  expect(asked).toEqual([['/micro/zhimas/query', { biz_no: 'paid' }]]);
  expect(navigation.goBack).not.toHaveBeenCalled();
  expect(screen.getByRole('textbox', { name: '真实姓名' })).toHaveProperty('value', '苏禾');
});
