import { between } from '../../shell/commonUtils/between';

/** The scale of a picture, and the distance of its middle from the middle of the screen. */
export interface Zoom {
  scale: number;
  x: number;
  y: number;
}

/** The position of a finger, measured from the middle of the screen. */
export interface Finger {
  x: number;
  y: number;
}

export const whole: Zoom = { scale: 1, x: 0, y: 0 };

const LARGEST = 4;

const middle = (fingers: readonly Finger[]) => ({
  x: fingers.reduce((sum, { x }) => sum + x, 0) / fingers.length,
  y: fingers.reduce((sum, { y }) => sum + y, 0) / fingers.length,
});
const spread = ([one, other]: readonly Finger[]) =>
  one && other ? Math.hypot(one.x - other.x, one.y - other.y) || 1 : 1;

/** Moves and scales the picture so that the same points stay below the fingers. */
export function followed(zoom: Zoom, from: readonly Finger[], to: readonly Finger[]): Zoom {
  const scale = between((zoom.scale * spread(to)) / spread(from), 1, LARGEST);
  const grown = scale / zoom.scale;
  const start = middle(from);
  const end = middle(to);
  return { scale, x: end.x - (start.x - zoom.x) * grown, y: end.y - (start.y - zoom.y) * grown };
}

/** Enlarges the picture around the finger, or shows the whole picture again if it is enlarged. */
export function tapped(zoom: Zoom, at: Finger): Zoom {
  if (zoom.scale > 1) return whole;
  return { scale: 2.5, x: at.x * -1.5, y: at.y * -1.5 };
}

/** Moves the picture so that there is no gap between its edges and the edges of the screen. */
export function kept({ scale, x, y }: Zoom, screen: { width: number; height: number }): Zoom {
  const limit = (value: number, size: number) => {
    const most = ((scale - 1) * size) / 2;
    return between(value, -most, most) || 0;
  };
  return { scale, x: limit(x, screen.width), y: limit(y, screen.height) };
}
