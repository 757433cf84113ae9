/*
 * Checks that events from the app and from native modules reach the same listeners, and that a
 * failing listener doesn't stop the others.
 */
import { DeviceEventEmitter, NativeModules } from 'react-native';

// Must be set before `./events` loads, because that module looks for the native module only once.
// An `import` would be hoisted above this line, hence the `require`.
NativeModules.KMRNNotification = { addListener() {}, removeListeners() {} };
const { events } = require('./events') as typeof import('./events');

test('every listener is called once for an event, until it is removed', () => {
  const heard: string[] = [];
  const listen = (who: string) => events.on('EMFUURL', ({ from }) => heard.push(`${who} ${from}`));
  const stop = listen('first');
  listen('second');
  events.emit('EMFUURL', { from: 'app' });
  stop();
  DeviceEventEmitter.emit('EMFUURL', { from: 'native' });
  expect(heard).toEqual(['first app', 'second app', 'second native']);
});

test('if a listener fails, the others are still called', () => {
  const complaint = jest.spyOn(console, 'error').mockImplementation(() => {});
  const other = jest.fn();
  events.on('USER_AGREEMENT_AGREED', () => {
    throw new Error('broken screen');
  });
  events.on('USER_AGREEMENT_AGREED', other);
  events.emit('USER_AGREEMENT_AGREED', {});
  expect(other).toHaveBeenCalledTimes(1);
  expect(complaint).toHaveBeenCalled();
});
