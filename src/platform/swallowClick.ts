import type { ViewProps } from 'react-native';

/** After a mouse drag, browsers send a click to the element below. Phones don't, so this does nothing. */
export function swallowClick(): void {}

/** The same for releasing a finger after a long press. */
export function swallowRelease(): void {}

interface Tap {
  pageX: number;
  pageY: number;
  /** In milliseconds. */
  timestamp: number;
}

let latest: Tap | undefined;
/** The tap by which a page or layer has opened or closed. */
let first: Tap | undefined;

const isDouble = (one: Tap, next: Tap) =>
  next.timestamp - one.timestamp < 350 && Math.hypot(next.pageX - one.pageX, next.pageY - one.pageY) < 30;

/** The props for the root of the app, which then takes the second tap of a double tap itself. */
export const tapGuard: Pick<ViewProps, 'onStartShouldSetResponderCapture'> = {
  onStartShouldSetResponderCapture({ nativeEvent }) {
    const { pageX, pageY, timestamp } = nativeEvent;
    latest = { pageX, pageY, timestamp };
    return first !== undefined && isDouble(first, latest);
  },
};

/**
 * Called when a page or layer opens or closes. Ignores the second tap of a double tap, which would press what is
 * now at the same place.
 */
export function swallowSecondTap(): void {
  first = latest;
}
