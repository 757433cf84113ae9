/*
 * Checks which functions handOver picks. The second test leaves its `Fake` module in the shared
 * NativeModules, so the first must run before it.
 */
import { NativeModules } from 'react-native';
import { handOver } from './handOver';

const own = { show: () => 'ours', hide: () => 'ours' };

test('without the company’s native module, our own functions are used', () => {
  expect(handOver('Fake', own)).toBe(own);
});

test('a native module gets the calls that it supports, with all arguments and its own `this`', () => {
  const linked = {
    shown: [] as unknown[],
    // Needs `this.shown`, so the call would throw if handOver detached the function from its
    // module.
    show(...values: unknown[]) {
      this.shown.push(...values);
      return 'theirs';
    },
  };
  NativeModules.Fake = linked;
  const module = handOver<{ show: (...values: unknown[]) => string; hide: () => string }>('Fake', own);
  expect([module.show(1, 'two'), module.hide()]).toEqual(['theirs', 'ours']);
  expect(linked.shown).toEqual([1, 'two']);
});
