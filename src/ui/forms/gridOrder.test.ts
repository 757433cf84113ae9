/*
 * Checks the arithmetic behind dragging in a grid: from index to position, from position back to
 * index, and the new order.
 */
import { cellAt, moved, pictureGrid, placeOf } from './gridOrder';

const grid = pictureGrid(3);

it('places three cells in a row', () => {
  expect([0, 2, 3, 4].map((index) => placeOf(index, grid))).toEqual([
    { x: 0, y: 10 },
    { x: 2 * grid.width, y: 10 },
    { x: 0, y: 10 + grid.height },
    { x: grid.width, y: 10 + grid.height },
  ]);
});

it('finds the cell below a dragged one, also outside the grid', () => {
  const { x, y } = placeOf(4, grid);
  expect(cellAt({ x: x + 20, y: y - 20 }, 6, grid)).toBe(4);
  expect(cellAt({ x: -90, y: -90 }, 6, grid)).toBe(0);
  // The column is limited to the last one, and the index to the last of five cells.
  expect(cellAt({ x: 9999, y: 9999 }, 5, grid)).toBe(4);
});

it('moves one entry and keeps the order of the others', () => {
  // The target index counts after the removal: "a" goes to index 2 of b, c, d.
  expect(moved(['a', 'b', 'c', 'd'], 0, 2)).toEqual(['b', 'c', 'a', 'd']);
  expect(moved(['a', 'b', 'c', 'd'], 3, 1)).toEqual(['a', 'd', 'b', 'c']);
});
