/*
 * Walks through the first consent with the app's store: the agreement appears, hides while the
 * page is covered, returns, and closes after the answer. The stored value and the announced event
 * are checked along the way.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { events } from '../../platform/events';
import { storage } from '../../platform/storage';
import { http } from '../../shell/http';
import { FocusedContext, type Navigation } from '../../shell/navigation';
import { store } from '../../shell/store';
import { LayerHost } from '../../ui/layers/LayerHost';
import { HomeModals } from '.';

test('consent is stored and announced once, and no other notice follows', async () => {
  // Each request through http gets this answer with an upgrade on offer. That makes the last check
  // meaningful: without the rule of one notice per visit, the upgrade would follow the consent.
  http.defaults.adapter = async (config) => ({
    data: { data: { need_upgrade: true, description: '更快了' } },
    status: 200,
    statusText: 'OK',
    headers: {},
    config,
  });
  const told = jest.fn();
  events.on('USER_AGREEMENT_AGREED', told);
  const view = (inFront: boolean) => (
    <Provider store={store}>
      <LayerHost>
        <FocusedContext value={inFront}>
          <HomeModals navigation={{} as Navigation} onSelf={() => {}} />
        </FocusedContext>
      </LayerHost>
    </Provider>
  );
  const { rerender } = render(view(true));
  await screen.findByRole('dialog', { name: '温馨提示' });

  // The full agreement covers the list.
  act(() => rerender(view(false)));
  expect(screen.queryByRole('dialog')).toBeNull();
  // Hiding the agreement is no answer, so nothing may be stored yet.
  expect(await storage.get('agreement_agreed')).toBeNull();
  act(() => rerender(view(true)));

  await act(async () => fireEvent.click(screen.getByRole('button', { name: '同意' })));
  expect(told).toHaveBeenCalledTimes(1);
  expect(await storage.get('agreement_agreed')).toBe('agreed');
  expect(screen.queryByRole('dialog')).toBeNull();
});
