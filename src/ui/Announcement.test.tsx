/*
 * Judges by the identity of the DOM node when `Announcement` speaks: a kept label counts as
 * silence, a replaced one as a new reading.
 */
import { render, screen } from '@testing-library/react';
import { Announcement } from './Announcement';

test('a new message is read once, but not the ones from before, also after the list was empty', () => {
  const read = () => screen.getByRole('status').querySelector('[aria-label]');
  const { rerender } = render(<Announcement id="1" text="早" />);
  expect(read()).toBeNull();
  rerender(<Announcement id="2" text="在吗" />);
  const first = read();
  expect(first?.getAttribute('aria-label')).toBe('在吗');
  rerender(<Announcement />);
  rerender(<Announcement id="2" text="在吗" />);
  // `toBe` compares identity, so an equal but remounted node would fail here.
  expect(read()).toBe(first);
  // A second message with the same text must be read too.
  rerender(<Announcement id="3" text="在吗" />);
  expect(read()).not.toBe(first);
});
