/*
 * Opens an alert through the store and leaves it by the action button, the cancel button or the
 * close button. The store must be reset each time, while `onPress` gets what the pressed button
 * carries.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { send, store } from '../../shell/store';
import { showHideAlert } from '../../store/actions/loginActions';
import { GlobalAlertModal } from './GlobalAlertModal';
import { LayerHost, Layers } from './LayerHost';

beforeAll(Layers.preload);

test.each([
  ['去开通', [{ check_vip_purchase: 1 }]],
  ['以后再说', [undefined]],
  ['关闭', undefined],
])('"%s" closes the alert and reports the button’s target', (name, led) => {
  const onPress = jest.fn();
  render(
    <Provider store={store}>
      <LayerHost>
        <GlobalAlertModal onPress={onPress} />
      </LayerHost>
    </Provider>,
  );
  const buttons = [
    { title: '以后再说', type: 'cancel' },
    { title: '去开通', redirect: { check_vip_purchase: 1 } },
  ];
  act(() => void send(showHideAlert(true, { title: '会员', buttons })));
  fireEvent.click(screen.getByRole('button', { name }));
  expect(store.getState().Login).toMatchObject({ showAlert: false, alert: {} });
  // The close button doesn't call `onPress`, so there is no first call. The cancel button calls it
  // with an undefined target.
  expect(onPress.mock.calls[0]).toEqual(led);
});
