/*
 * Runs the countdown on fake timers, so that minutes pass at once and the clock moves along with
 * them. Both tests read the text of the timer, in which digits and units follow each other
 * directly.
 */
import { act, render, screen } from '@testing-library/react';
import type { JobDescriptionRecord } from '../../store/records/need';
import { TopPlace } from './TopPlace';

const need = (tags?: string[]) => ({ id: 1, type: 'hiring', tags }) as unknown as JobDescriptionRecord;

/**
 * Gives undefined once the mark is gone, since `queryByRole` returns null instead of throwing.
 */
const timeShown = () => screen.queryByRole('timer')?.textContent;

test('a need counts down its time at the top and then loses its mark', () => {
  jest.useFakeTimers();
  const { container } = render(<TopPlace need={need()} seconds={121} />);
  // The steps add up to 0, 1, 2, 61, 62, 120 and 121 seconds, which covers both changes of the
  // minute and the end.
  const shown = [0, 1, 1, 59, 1, 58, 1].map((seconds) => {
    act(() => jest.advanceTimersByTime(seconds * 1000));
    return timeShown();
  });
  expect(shown).toEqual(['02MM01SS', '02MM00SS', '01MM59SS', '01MM00SS', '00MM59SS', '00MM01SS', undefined]);
  expect(container.textContent).toBe('');
});

test('a need that is put on top again after its time gets its mark back', () => {
  jest.useFakeTimers();
  // Each answer of the service has its own list of tags.
  const answer = (seconds: number) => <TopPlace need={need([])} seconds={seconds} />;
  const { rerender } = render(answer(1));
  act(() => jest.advanceTimersByTime(1000));
  expect(screen.queryByRole('timer')).toBeNull();
  // The new list of tags has no stored end yet, so 1800 seconds count from now. The first list
  // would bring back the end that has passed.
  rerender(answer(1800));
  expect(timeShown()).toBe('30MM00SS');
  act(() => jest.advanceTimersByTime(1000));
  expect(timeShown()).toBe('29MM59SS');
});
