/*
 * Checks the zoom arithmetic with plain numbers, without rendering anything. The first test
 * follows two fingers, and the table passes each result through `kept` to see it limited to the
 * screen.
 */
import { followed, kept, tapped, whole } from './pictureZoom';

const screen = { width: 400, height: 800 };

test('the same points of the picture stay below the fingers', () => {
  const zoom = { scale: 1.5, x: 30, y: -20 };
  const from = [
    { x: -50, y: 0 },
    { x: 50, y: 0 },
  ];
  const to = [
    { x: -60, y: 40 },
    { x: 140, y: 40 },
  ];
  // The fingers go from 100 to 200 apart, so the scale is 1.5 * 200 / 100 = 3. Their middle moves
  // to (40, 40), which puts the picture at x 100 and y 0.
  const now = followed(zoom, from, to);
  expect(now.scale).toBe(3);
  /** Returns the point of the picture that is visible at a position on the screen. */
  const seen = ({ scale, x, y }: typeof zoom, at: { x: number; y: number }) => [
    (at.x - x) / scale,
    (at.y - y) / scale,
  ];
  expect(seen(now, to[0]!)).toEqual(seen(zoom, from[0]!));
  expect(seen(now, to[1]!)).toEqual(seen(zoom, from[1]!));
});

test.each([
  [
    'never smaller than the screen',
    followed(
      whole,
      [
        { x: -90, y: 0 },
        { x: 90, y: 0 },
      ],
      [
        { x: -9, y: 0 },
        { x: 9, y: 0 },
      ],
    ),
    whole,
  ],
  [
    'a picture moved too far returns to the edge',
    { scale: 2, x: 999, y: -999 },
    { scale: 2, x: 200, y: -400 },
  ],
  ['a double tap in a corner', tapped(whole, { x: 200, y: 400 }), { scale: 2.5, x: -300, y: -600 }],
  ['the second double tap', tapped({ scale: 2.5, x: 10, y: 10 }, { x: 5, y: 5 }), whole],
])('%s', (_, zoom, expected) => {
  // At scale 2.5 the limits are 300 and 600, which the corner tap reaches exactly.
  expect(kept(zoom, screen)).toEqual(expected);
});
