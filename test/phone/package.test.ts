/*
 * Checks the Android manifest without building the package. Expo's command line computes the
 * manifest from the app's config, and the rights that native packages declare are read from their
 * own manifest files. The test joins both lists, takes away the refused rights and compares the
 * rest with a fixed list. A new dependency that brings another right therefore fails here until it
 * is refused or listed.
 */
import { execFileSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const root = join(__dirname, '../..');

/** What Expo's tools write into the manifest of the Android package. */
function manifest() {
  const expo = join(root, 'node_modules/.bin/expo');
  // Keeps Expo's tool from using the network during the test.
  const env = { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' };
  const config = JSON.parse(
    execFileSync(expo, ['config', '--type', 'introspect', '--json'], { cwd: root, env, encoding: 'utf8' }),
  );
  const { autolinkedModules, modResults } = config._internal;
  return { modules: autolinkedModules as string[], ...modResults.android.manifest.manifest };
}

interface Element {
  $: Record<string, string>;
}

/**
 * Shortens android.permission.CAMERA to CAMERA. A name with another prefix stays whole.
 */
const nameOf = ({ $ }: Element) => $['android:name']!.replace('android.permission.', '');

/** The rights that a native package adds by itself. */
function rightsOf(name: string): string[] {
  // A package without this file adds no rights.
  const file = join(root, 'node_modules', name, 'android/src/main/AndroidManifest.xml');
  const text = existsSync(file) ? readFileSync(file, 'utf8') : '';
  return [...text.matchAll(/<uses-permission\s+android:name="android\.permission\.(\w+)"/g)].map(
    ([, right]) => right!,
  );
}

test('the Android package opens PDFs and its own address, asks for no unused right and stays out of backups', () => {
  const { modules, 'uses-permission': rights, application } = manifest();
  const [{ $: settings, activity }] = application;
  // A refused right stays in the manifest as an entry marked for removal, so it is in the list of
  // rights too and has to be subtracted below.
  const refused = rights.filter(({ $ }: Element) => $['tools:node'] === 'remove').map(nameOf);
  const asked = new Set([...rights.map(nameOf), ...modules.flatMap(rightsOf)]);
  expect([...asked].filter((right) => !refused.includes(right)).sort()).toEqual([
    'ACCESS_NETWORK_STATE',
    'CAMERA',
    'INTERNET',
    'POST_NOTIFICATIONS',
    'READ_EXTERNAL_STORAGE',
    'VIBRATE',
    'WRITE_EXTERNAL_STORAGE',
  ]);
  expect(settings['android:allowBackup']).toBe('false');
  // Filters without data, such as the one for the launcher, contribute nothing.
  const opened = activity[0]['intent-filter'].flatMap(({ data = [] }: { data?: Element[] }) =>
    data.map(({ $ }) => $),
  );
  expect(opened).toEqual([
    { 'android:scheme': 'kinmora' },
    { 'android:scheme': 'content', 'android:mimeType': 'application/pdf' },
  ]);
});
