/*
 * Checks the address of the small version and the size of a single picture as plain functions,
 * then renders `FallbackImage` and `GridImageCell` to see which address is shown and what a press
 * reports.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import noAvatar from '../../image/no_avatar.png';
import { FallbackImage } from '../FallbackImage';
import { fitted } from './AutoScaledImage';
import { GridImageCell } from './GridImageCell';
import { withOssImageStyle } from './withOssImageStyle';

// The first existing parameter is replaced in its place, even if it has no value, and repeats are
// dropped. Empty pairs disappear, the fragment stays last, and an empty or non-string address
// comes back unchanged.
test.each([
  ['https://a/b.jpg', 'https://a/b.jpg?x-oss-process=style/small'],
  ['https://a/b.jpg?', 'https://a/b.jpg?x-oss-process=style/small'],
  ['b.jpg?v=1&&w=2#top?x=1', 'b.jpg?v=1&w=2&x-oss-process=style/small#top?x=1'],
  ['b.jpg?x-oss-process=image/info&v=1', 'b.jpg?x-oss-process=style/small&v=1'],
  ['b.jpg?x-oss-process&v=1&x-oss-process=style/small', 'b.jpg?x-oss-process=style/small&v=1'],
  ['', ''],
  [undefined, undefined],
  [7, 7],
])('the small version of %p', (address, small) => {
  expect(withOssImageStyle(address)).toBe(small);
});

// The first picture loses its proportions, from 10:1 to 2:1. The others keep theirs, 5:4 and 1:2.
test.each([
  [
    { width: 2000, height: 200 },
    { width: 200, height: 100 },
  ],
  [
    { width: 300, height: 240 },
    { width: 150, height: 120 },
  ],
  [
    { width: 600, height: 1200 },
    { width: 120, height: 240 },
  ],
])('a single picture of %p', (own, shown) => {
  expect(fitted(own, { width: 400, height: 800 })).toEqual(shown);
});

/**
 * `getByRole` throws unless exactly one element matches, so this also proves that a single picture
 * is rendered.
 */
const address = () => screen.getByRole('presentation').getAttribute('src');

test.each([undefined, null, {}, { uri: '' }, { uri: null }])(
  '%p has no address, so the other picture is shown',
  (source) => {
    render(<FallbackImage source={source} alt={noAvatar} />);
    expect(address()).toBe('/assets/no_avatar.png');
  },
);

test('a picture that can’t be loaded is replaced until the address changes', () => {
  const { rerender } = render(<FallbackImage source={{ uri: 'a.png' }} alt={noAvatar} />);
  expect(address()).toBe('a.png');
  fireEvent.error(screen.getByRole('presentation'));
  expect(address()).toBe('/assets/no_avatar.png');
  rerender(<FallbackImage source={{ uri: 'b.png' }} alt={noAvatar} />);
  expect(address()).toBe('b.png');
});

test('a cell reports its position and text, and isn’t shown without an address', () => {
  const onPress = jest.fn();
  render(<GridImageCell url="a.png" index={2} text="文字" onPress={onPress} />);
  // An object isn't a valid `url`, so this cell renders nothing. Otherwise the query for the
  // button would find two and throw.
  render(<GridImageCell url={{ uri: 'a.png' }} index={3} onPress={onPress} />);
  fireEvent.click(screen.getByRole('button'));
  expect(onPress.mock.calls).toEqual([[2, '文字']]);
});
