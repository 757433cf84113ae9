import { render, screen } from '@testing-library/react';
import { Announcement } from './Announcement';

test('what arrives is read once, but neither what was there nor what comes back', () => {
  const read = () => screen.getByRole('status').querySelector('[aria-label]');
  const { rerender } = render(<Announcement id="1" text="早" />);
  expect(read()).toBeNull();
  rerender(<Announcement id="2" text="在吗" />);
  const first = read();
  expect(first?.getAttribute('aria-label')).toBe('在吗');
  rerender(<Announcement />);
  rerender(<Announcement id="2" text="在吗" />);
  expect(read()).toBe(first);
  // The same words again are another message.
  rerender(<Announcement id="3" text="在吗" />);
  expect(read()).not.toBe(first);
});
