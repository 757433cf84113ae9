// The steps of a person who uses the app on a phone. The phone is simulated, and the app talks to a local service
// of its own.
import { statSync } from 'node:fs';
import { basename, join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { pathToFileURL } from 'node:url';
import type { Service } from '../../service/server';
import type { Given, RouteName } from '../../src/shell/navigation';
import { isHidden } from './native/geometry';
import { wordsOf } from './native/text';
import type { View } from './native/views';

const { device, views, call } = phone;

let service: Service | undefined;

/** Starts a service with fresh data. */
export async function startService() {
  const { createService } = outside.service('server') as typeof import('../../service/server');
  service = await createService();
  await service.http.listen({ port: 0, host: '127.0.0.1' });
  device.address.port = Number(new URL(service.http.listeningOrigin).port);
  return service;
}

const TAPPED = 'onDidReceiveNotificationResponse';

/** Ends the app, as the system does in the background. Its storage remains. */
export function end() {
  for (const ending of device.endings) ending();
  globalThis.expo.modules.ExpoNotificationsEmitter?.removeAllListeners(TAPPED);
  jest.resetModules();
  return views.clear();
}

/** Loads the app's code: the sources, or what Expo Go loads, which `scripts/expoGo.js` has fetched. */
function load() {
  const { EXPO_GO_CODE } = process.env;
  if (EXPO_GO_CODE) outside.run(EXPO_GO_CODE);
  else require('../../index');
}

/** Starts the app. `before` runs when its modules are loaded, before the first screen. */
export async function start(before?: () => Promise<void>) {
  const rootTag = end();
  require('@react-native/js-polyfills/error-guard');
  await before?.();
  load();
  call('AppRegistry', 'runApplication', 'main', { rootTag, initialProps: {} });
}

device.reload = start;

/** Starts the app without its launch screen, as after a restart by the app itself. */
export const startAtOnce = (before?: () => Promise<void>) =>
  start(async () => {
    const { storage } = require('../../src/platform/storage') as typeof import('../../src/platform/storage');
    await storage.set('kinmora_restarted', 'yes');
    await before?.();
  });

/** Starts the app with this member signed in, and waits for the first tab. */
export async function startAs(phoneNumber: string) {
  const { world } = service ?? (await startService());
  const me = world.members.find((member) => member.phone === phoneNumber)!;
  await startAtOnce(async () => {
    const { storage } = require('../../src/platform/storage') as typeof import('../../src/platform/storage');
    await storage.multiSet({ agreement_agreed: 'agreed', user_profile_finished: 'finished' });
    const { member } = require('../../src/shell/member') as typeof import('../../src/shell/member');
    await member.enter({ token: world.signIn(me), id: String(me.id), number: String(me.number) });
  });
  // The launch screen has only one text, the logo's label.
  await until(() => wordsInSight().includes('\n'), 'first tab');
  return me;
}

/** Opens a screen above the page in front. */
export function open<Name extends RouteName>(name: Name, ...params: Given<Name>) {
  const { navigationRef } =
    require('../../src/shell/navigation') as typeof import('../../src/shell/navigation');
  navigationRef.current?.push(name, ...params);
}

/** Returns the errors and warnings since the last call. */
export const faults = () => device.faults.splice(0);

afterEach(async () => {
  end();
  await service?.http.close();
  service = undefined;
  device.startedWith = null;
  expect(faults()).toEqual([]);
});

const isOutOfSight = (view: View) =>
  isHidden(view) ||
  view.type === 'RCTRawText' ||
  view.props.importantForAccessibility === 'no-hide-descendants';

/** Returns all visible views, from back to front. */
function inSight(roots = views.layout.views): View[] {
  return roots.flatMap((view) => (isOutOfSight(view) ? [] : [view, ...inSight(view.children)]));
}

const nameOf = (view: View): string =>
  view.props.accessibilityLabel ?? view.props.placeholder ?? wordsOf(view);

type Name = string | RegExp;
/** A string must match the whole name. */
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
  throw new Error(`No ${wanted} on the screen, but: ${wordsInSight()}`);
}

/** Waits for the front view with this name. */
const find = (name: Name, among: (view: View) => boolean) =>
  until(() => inSight().findLast((view) => among(view) && isNamed(name)(view)), String(name));

/** Waits until the screen shows these words, alone or within a longer text. */
export const see = (words: string) => until(() => wordsInSight().includes(words), words);
export const gone = (words: string) => until(() => !wordsInSight().includes(words), `end of ${words}`);

const isReady = ({ props: { onResponderGrant, accessibilityState } }: View) =>
  onResponderGrant && !accessibilityState?.disabled && !accessibilityState?.busy;

/** Waits for the front view of a native type. */
export const shown = (type: string) => until(() => inSight().findLast((view) => view.type === type), type);

/** The time of the latest touch, in milliseconds. */
let touched = 0;

/**
 * Waits until something with this name can be pressed, scrolls to it and touches it. Two presses are a second apart,
 * although the test doesn't wait for that. Otherwise they could be taken for a double tap.
 */
export async function press(name: Name, pause = 1000) {
  const view = await find(name, (one) => {
    if (!isReady(one) || !isNamed(name)(one)) return false;
    if (!views.layout.isInReach(one)) views.layout.reveal(one);
    return views.layout.isInReach(one);
  });
  const { x, y, width, height } = views.layout.onScreen(view);
  touched += pause;
  const touch = {
    identifier: 0,
    target: view.tag,
    pageX: x + width / 2,
    pageY: y + height / 2,
    locationX: width / 2,
    locationY: height / 2,
    timestamp: touched,
  };
  views.tell(view, 'topTouchStart', { ...touch, touches: [touch], changedTouches: [touch] });
  views.tell(view, 'topTouchEnd', { ...touch, touches: [], changedTouches: [touch] });
}

const isField = ({ type, props }: View) => type === 'AndroidTextInput' && props.editable !== false;

function isAboveKeyboard(field: View) {
  const { y, height } = views.layout.onScreen(field);
  return y >= 0 && y + height <= views.keyboard.top;
}

/** Returns the names of the text fields that the keyboard covers when they have the focus. */
export async function coveredFields() {
  const covered: string[] = [];
  for (const field of inSight().filter(isField)) {
    views.keyboard.focus(field);
    await quiet();
    if (!isAboveKeyboard(field)) covered.push(nameOf(field));
    views.keyboard.blur(field);
    await quiet();
  }
  return covered;
}

/** Types into a field, and fails if the keyboard covers it. */
export async function type(name: Name, text: string) {
  const field = await find(name, isField);
  views.keyboard.focus(field);
  await until(() => isAboveKeyboard(field), `field ${name} above the keyboard`);
  views.keyboard.write(field, text);
}

/** Follows a link on the web page that the app shows. */
export async function follow(words: string) {
  const page = await shown('RNCWebView');
  await views.webPages.follow(page, await until(() => views.webPages.linkOn(page, words), words));
}

/** Returns a file that the tests can use. The path is relative to `service/`. */
const sample = (path: string) => join(__dirname, '../../service', path);

/** Opens a file with the app from another app, which starts it if necessary. */
export async function openWith(path: string) {
  const url = pathToFileURL(sample(path)).href.replace('file:', 'content:');
  if (views.layout.views.length) return device.emit('url', { url });
  device.startedWith = url;
  await start();
}

/** Sets the file that the next picker returns. */
export function chooses(path: string) {
  const file = sample(path);
  const { href } = pathToFileURL(file);
  const size = statSync(file).size;
  const name = basename(file);
  device.chosen = [{ uri: href, name, fileName: name, size, fileSize: size, width: 320, height: 240 }];
}

/** Taps a notification. If the app isn't running, the next start gets it. */
export function tapNotification(data: object) {
  const request = { identifier: 'one', trigger: null, content: { title: '', body: '', data } };
  const tap = { actionIdentifier: 'default', notification: { date: 0, request } };
  const { ExpoNotificationsEmitter } = globalThis.expo.modules;
  if (views.layout.views.length) ExpoNotificationsEmitter.emit(TAPPED, tap);
  else device.startedBy = tap;
}

/** Presses the phone's Back key. If the keyboard is open, that only closes it, as on a real phone. */
export async function back() {
  await quiet();
  if (!views.keyboard.hide()) device.emit('hardwareBackPress');
}

/** Returns all visible texts and labels, from back to front. */
export const wordsInSight = () =>
  inSight()
    .filter(({ type, props }) => type === 'RCTText' || props.accessibilityLabel || props.placeholder)
    .map(nameOf)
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
