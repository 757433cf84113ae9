import { act, render, screen } from '@testing-library/react';
import type { JobDescriptionRecord } from '../../store/records/need';
import { TopPlace } from './TopPlace';

test('a need counts down its time at the top and then loses its mark', () => {
  jest.useFakeTimers();
  const { container } = render(
    <TopPlace need={{ id: 1, type: 'hiring' } as JobDescriptionRecord} seconds={121} />,
  );
  const shown = [0, 1, 1, 59, 1, 58, 1].map((seconds) => {
    act(() => jest.advanceTimersByTime(seconds * 1000));
    return screen.queryByRole('timer')?.textContent;
  });
  expect(shown).toEqual(['02MM01SS', '02MM00SS', '01MM59SS', '01MM00SS', '00MM59SS', '00MM01SS', undefined]);
  expect(container.textContent).toBe('');
});
