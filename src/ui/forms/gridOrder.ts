import { between } from '../../shell/commonUtils/between';
import { screenWidth } from '../../shell/commonUtils/metrics';

/** How the cells lie. */
export interface Grid {
  perRow: number;
  /** The size of a cell with the gap beside and below it. */
  width: number;
  height: number;
  /** Free above the first row. */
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

/** The upper left corner of a cell. */
export const placeOf = (index: number, { perRow, width, height, top }: Grid): Place => ({
  x: (index % perRow) * width,
  y: Math.floor(index / perRow) * height + top,
});

/** The cell over which a dragged one lies most. */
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

/** A key for each picture; the same address may stand in the grid twice. */
export function keysOf(pictures: readonly string[]): string[] {
  const seen = new Map<string, number>();
  return pictures.map((picture) => {
    const count = seen.get(picture) ?? 0;
    seen.set(picture, count + 1);
    return `${count} ${picture}`;
  });
}
