/*
 * Tests how a wheel settles when scrolling and requests get in each other's way. `scroll` is
 * replaced by a mock that records the requested position without moving anything, and fake timers
 * let the wheel come to rest at once. Rows are 30 high, so row 1 is at 30 and row 2 at 60.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { Wheel } from './Wheel';

test('if a busy device pauses a wheel on its way to a requested row, the wheel still gets there', () => {
  jest.useFakeTimers();
  const onRest = jest.fn();
  render(<Wheel label="年" items={[2026, 2027]} index={0} onPass={jest.fn()} onRest={onRest} />);
  const wheel = screen.getByRole('slider');
  const scroller = wheel.firstElementChild!;
  // The wheel has just been moved, and the way to the next row hasn't begun.
  scroller.scroll = jest.fn();
  fireEvent.scroll(scroller);
  fireEvent.keyDown(wheel, { key: 'ArrowDown' });
  act(() => jest.runAllTimers());
  expect(onRest.mock.calls).toEqual([[1]]);
  expect(scroller.scroll).toHaveBeenLastCalledWith(expect.objectContaining({ top: 30 }));
});

test('a row that is just passing the middle can be chosen, and the wheel doesn’t turn on', () => {
  jest.useFakeTimers();
  const onPass = jest.fn();
  const onRest = jest.fn();
  render(<Wheel label="省" items={['安徽', '浙江', '江西']} index={0} onPass={onPass} onRest={onRest} />);
  const scroller = screen.getByRole('slider').firstElementChild!;
  scroller.scroll = jest.fn();
  const turnTo = (top: number) => {
    scroller.scrollTop = top;
    fireEvent.scroll(scroller);
  };
  turnTo(30);
  fireEvent.click(screen.getByText('浙江'));
  // The wheel still drifts to row 2 after the tap on row 1. The tap has to win, so the last
  // reports are 1 and the last requested position is 30.
  turnTo(60);
  act(() => jest.runAllTimers());
  expect(onPass).toHaveBeenLastCalledWith(1);
  expect(onRest).toHaveBeenLastCalledWith(1);
  expect(scroller.scroll).toHaveBeenLastCalledWith(expect.objectContaining({ top: 30 }));
});
