import { screenWidth } from '../../shell/commonUtils/metrics';

export const CELL = (screenWidth - 60) / 3;
const GAP_RIGHT = 5;
const GAP_TOP = 10;
export const ROW_HEIGHT = CELL + GAP_TOP;
const COLUMN_WIDTH = CELL + GAP_RIGHT;

export interface Place {
  x: number;
  y: number;
}

/** The upper left corner of a cell. */
export const placeOf = (index: number, perRow: number): Place => ({
  x: (index % perRow) * COLUMN_WIDTH,
  y: Math.floor(index / perRow) * ROW_HEIGHT + GAP_TOP,
});

/** The cell over which a dragged one lies most. */
export function cellAt({ x, y }: Place, count: number, perRow: number): number {
  const column = Math.max(0, Math.min(perRow - 1, Math.round(x / COLUMN_WIDTH)));
  const row = Math.max(0, Math.round((y - GAP_TOP) / ROW_HEIGHT));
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
