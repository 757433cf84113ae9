import { between } from '../../shell/commonUtils/between';

/** Top edge of the pulled-up reply sheet, in points from the top of the host's scene. */
export const EXPANDED_TOP = 12;
const PORTRAIT_SHARE = 0.62;
const LEAST_TRAVEL = 96;
const FLING = 0.8;
/** A finger that moves less than this has only tapped. */
const LEAST_MOVE = 8;

/** Returns the top edge of the resting sheet. It leaves the host's face free and shows a few lines of the reply. */
export function collapsedTop(height: number): number {
  if (height <= 0) return 0;
  const peek = between(0.24 * height, 88, 108);
  return Math.min(Math.max(EXPANDED_TOP, height - peek), Math.max(48, PORTRAIT_SHARE * height));
}

export const travelOf = (height: number) => Math.max(LEAST_TRAVEL, collapsedTop(height) - EXPANDED_TOP);

/** Returns how far the sheet must be up, from 0 to 1, to show this many points of the reply. */
export function expansionFor(reply: number, height: number): number {
  const distance = collapsedTop(height) - EXPANDED_TOP;
  const missing = reply - (height - collapsedTop(height));
  if (distance <= 0 || missing <= 0) return 0;
  // Just below its highest place the sheet's edge would lie across the host's status line.
  return missing / distance > 0.85 ? 1 : missing / distance;
}

/** Returns how far the sheet is up, from 0 to 1, after the finger has moved this far down. */
export const expansionAfter = (start: number, dy: number, travel: number): number =>
  between(travel ? start - dy / travel : start, 0, 1);

/** Whether the sheet goes up when it is released. The speed is in points per millisecond, downward positive. */
export function endsExpanded(expansion: number, speed = 0): boolean {
  if (Math.abs(speed) > FLING) return speed < 0;
  return expansion >= 0.45;
}

export const isTap = (dy: number, speed: number) => Math.abs(dy) < LEAST_MOVE && Math.abs(speed) <= FLING;

/** Whether a movement moves the sheet, and not the reply on it. */
export function isForSheet(
  { dx, dy }: { dx: number; dy: number },
  isExpanded: boolean,
  scrolled: number,
): boolean {
  if (Math.abs(dy) < LEAST_MOVE || Math.abs(dy) < Math.abs(dx)) return false;
  return isExpanded ? dy > 0 && scrolled <= 0 : dy < 0;
}
