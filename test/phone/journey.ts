import { setTimeout as pause } from 'node:timers/promises';
import type { Service } from '../../service/server';
import { wordsOf } from './native/text';
import type { View } from './native/views';

const { device, views, call } = phone;

/**
 * The steps of a person who uses the app on a phone. The phone is simulated, and the app talks to a local
 * service of its own.
 */

let service: Service | undefined;

/** Starts a service with fresh data. */
export async function startService() {
  service = await outside.createService();
  await service.http.listen({ port: 0, host: '127.0.0.1' });
  device.address.port = Number(new URL(service.http.listeningOrigin).port);
  return service;
}

/** Ends the app, as the system does in the background. Its storage remains. */
export function end() {
  for (const ending of device.endings) ending();
  views.layout.show([]);
  jest.resetModules();
}

/** Starts the app. `before` runs when its modules are loaded, before the first screen. */
export async function start(before?: () => Promise<void>) {
  end();
  require('@react-native/js-polyfills/error-guard');
  await before?.();
  require('../../index');
  call('AppRegistry', 'runApplication', 'main', { rootTag: 1, initialProps: {} });
}

/** Starts the app with this member signed in. */
export async function startAs(phoneNumber: string) {
  const { world } = service ?? (await startService());
  const me = world.members.find((member) => member.phone === phoneNumber)!;
  await start(async () => {
    const { member } = require('../../src/shell/member') as typeof import('../../src/shell/member');
    await member.enter({ token: world.signIn(me), id: String(me.id), number: String(me.number) });
  });
  return me;
}

/** Returns the errors and warnings since the last call. */
export const faults = () => device.faults.splice(0);

afterEach(async () => {
  end();
  await service?.http.close();
  service = undefined;
  expect(faults()).toEqual([]);
});

const isHidden = ({ type, props }: View) =>
  type === 'RCTRawText' ||
  props.display === 'none' ||
  props.importantForAccessibility === 'no-hide-descendants' ||
  (type === 'RNSScreen' && props.activityState === 0);

/** Returns all visible views, from back to front. */
function inSight(roots = views.layout.views): View[] {
  return roots.flatMap((view) => (isHidden(view) ? [] : [view, ...inSight(view.children)]));
}

const nameOf = (view: View): string =>
  view.props.accessibilityLabel ?? view.props.placeholder ?? wordsOf(view);

/** A string must match the whole name. */
type Name = string | RegExp;
const isNamed = (name: Name) => (view: View) =>
  typeof name === 'string' ? nameOf(view) === name : name.test(nameOf(view));

/** Waits until `look` finds something. If it doesn't, the error lists what the screen showed. */
export async function until<Value>(look: () => Value, wanted: string): Promise<NonNullable<Value>> {
  const patience = Date.now() + 15_000;
  while (Date.now() < patience) {
    const found = look();
    if (found) return found;
    await pause(10);
  }
  const shown = inSight().map((view) => (view.children.length ? '' : nameOf(view)));
  throw new Error(`No ${wanted} on the screen, but: ${shown.filter(Boolean).join(' | ')}`);
}

/** Waits for the front view with this name. */
export const see = (name: Name, among: (view: View) => boolean = () => true) =>
  until(() => inSight().findLast((view) => among(view) && isNamed(name)(view)), String(name));

export const gone = (name: Name) => until(() => !inSight().some(isNamed(name)), `end of ${name}`);

export async function press(name: Name) {
  const view = await see(name);
  const { x, y, width, height } = views.layout.onScreen(view);
  const touch = {
    identifier: 0,
    target: view.tag,
    pageX: x + width / 2,
    pageY: y + height / 2,
    locationX: width / 2,
    locationY: height / 2,
    timestamp: performance.now(),
  };
  views.tell(view, 'topTouchStart', { ...touch, touches: [touch], changedTouches: [touch] });
  views.tell(view, 'topTouchEnd', { ...touch, touches: [], changedTouches: [touch] });
}

/** Types into a field, and fails if the keyboard covers it. */
export async function type(name: Name, text: string) {
  const field = await see(name, (view) => view.type === 'AndroidTextInput');
  views.keyboard.focus(field);
  await until(() => {
    const { y, height } = views.layout.onScreen(field);
    return y >= 0 && y + height <= views.keyboard.top;
  }, `field ${name} above the keyboard`);
  views.keyboard.write(field, text);
}

/** Presses the phone's Back key. */
export const back = () => device.emit('hardwareBackPress');

/** Returns all visible texts, from back to front. */
export const wordsInSight = () =>
  inSight()
    .filter(({ type }) => type === 'RCTText')
    .map(wordsOf)
    .join('\n');

/** Waits until no request is running and the screen has stopped changing. */
export async function quiet() {
  let drawn = views.layout.rounds;
  for (let calm = 0; calm < 5; calm++) {
    await pause(5);
    if (device.waiting.size || drawn !== views.layout.rounds) calm = 0;
    drawn = views.layout.rounds;
  }
}
