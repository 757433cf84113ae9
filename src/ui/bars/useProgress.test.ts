/*
 * Drives `useProgress` with fake timers through a range from 50 to 250 and compares the value it
 * ends at.
 */
import { act, renderHook } from '@testing-library/react';
import { Animated } from 'react-native';
import { useProgress } from './useProgress';

// Columns are name, scroll offsets, wait after each, and result. Offset 100 gives (100 - 50) / 200
// = 0.25, and 180 gives 0.65, beyond the middle.
test.each([
  ['follows the page', [100], 0, 0.25],
  ['returns to the start if the page stops before the middle', [100], 1000, 0],
  ['moves to the end if the page stops after the middle', [180], 1000, 1],
  ['stays at the end if the page then scrolls on', [180, 500], 1000, 1],
  ['returns to the start if the page then scrolls back', [180, 0], 1000, 0],
])('%s', async (_, offsets, wait, expected) => {
  jest.useFakeTimers();
  const offset = new Animated.Value(0);
  const { result } = renderHook(() => useProgress(offset, 50, 250));
  for (const to of offsets) {
    offset.setValue(to);
    // A wait of 1000 ms outlasts both the pause and the animation.
    await act(() => jest.advanceTimersByTimeAsync(wait));
  }
  expect((result.current as unknown as { __getValue(): number }).__getValue()).toBeCloseTo(expected);
  jest.useRealTimers();
});
