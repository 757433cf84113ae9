import { between } from '../../shell/commonUtils/between';
import { screenWidth } from '../../shell/commonUtils/metrics';

/** The measurements of a grid of pictures. */
export interface Grid {
  perRow: number;
  /** The size of a cell, including the gaps on its right and below it. */
  width: number;
  height: number;
  /** The space above the first row. */
  top: number;
}

export const CELL = (screenWidth - 60) / 3;
const GAP_TOP = 10;
export const pictureGrid = (perRow: number): Grid => ({
  perRow,
  width: CELL + 5,
  height: CELL + GAP_TOP,
  top: GAP_TOP,
});

export interface Place {
  x: number;
  y: number;
}

/** Returns the position of a cell's upper left corner. */
export const placeOf = (index: number, { perRow, width, height, top }: Grid): Place => ({
  x: (index % perRow) * width,
  y: Math.floor(index / perRow) * height + top,
});

/** Returns the index of the cell that a dragged picture covers most. */
export function cellAt({ x, y }: Place, count: number, { perRow, width, height, top }: Grid): number {
  const column = between(Math.round(x / width), 0, perRow - 1);
  const row = Math.max(0, Math.round((y - top) / height));
  return Math.min(count - 1, row * perRow + column);
}

export function moved<T>(list: readonly T[], from: number, to: number): T[] {
  const next = list.filter((_, index) => index !== from);
  next.splice(to, 0, list[from]!);
  return next;
}

/** Returns a different key for each picture, even if an address occurs twice. */
export function keysOf(pictures: readonly string[]): string[] {
  const seen = new Map<string, number>();
  return pictures.map((picture) => {
    const count = seen.get(picture) ?? 0;
    seen.set(picture, count + 1);
    return `${count} ${picture}`;
  });
}
