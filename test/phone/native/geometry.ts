import type { Node } from 'yoga-layout/load';
import type { View } from './views';

export interface Frame {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** A view with its place in the layout. */
export interface Box {
  node: Node;
  view: View;
  parent?: Box;
  children: Box[];
  /** The last reported place of the view within its parent. */
  frame?: Frame;
  seen?: true;
  scrolled: { x: number; y: number };
}

const NOWHERE: Frame = { x: 0, y: 0, width: 0, height: 0 };

type Change = Partial<Record<'translateX' | 'translateY' | 'scale' | 'scaleX' | 'scaleY', number>>;

/** Whether the box is drawn upside down, as inverted lists are. */
export const isInverted = ({ view }: Box) =>
  ((view.props.transform ?? []) as Change[]).some(({ scale = 1, scaleY = scale }) => scaleY < 0);

/** Returns the place on the screen, with the scroll offsets and transforms of all parents. */
export function onScreen(box: Box | undefined): Frame {
  let { x, y, width, height } = box?.frame ?? NOWHERE;
  if (!box) return NOWHERE;
  [x, y] = [0, 0];
  for (let at: Box | undefined = box; at; at = at.parent) {
    const frame = at.frame ?? NOWHERE;
    for (const change of [...((at.view.props.transform ?? []) as Change[])].reverse()) {
      const { translateX = 0, translateY = 0, scale = 1, scaleX = scale, scaleY = scale } = change;
      const [middleX, middleY] = [frame.width / 2, frame.height / 2];
      x = middleX + (x - middleX) * scaleX - (scaleX < 0 ? width : 0) + Number(translateX);
      y = middleY + (y - middleY) * scaleY - (scaleY < 0 ? height : 0) + Number(translateY);
      width *= Math.abs(scaleX);
      height *= Math.abs(scaleY);
    }
    x += frame.x - (at.parent?.scrolled.x ?? 0);
    y += frame.y - (at.parent?.scrolled.y ?? 0);
  }
  return { x, y, width, height };
}

const holds = ({ x, y, width, height }: Frame, left: number, top: number) =>
  left >= x && left < x + width && top >= y && top < y + height;

const clips = ({ type, props }: View) => type.includes('Scroll') || props.overflow === 'hidden';

export const isHidden = ({ type, props }: View) =>
  props.display === 'none' || (type === 'RNSScreen' && props.activityState === 0);

/** Returns the front box that gets a touch at this point of the screen. */
export function boxAt(boxes: Box[], left: number, top: number): Box | undefined {
  const order = ({ view }: Box) => Number(view.props.zIndex ?? 0);
  for (const box of boxes.toSorted((one, other) => order(one) - order(other)).reverse()) {
    const { view, children } = box;
    const { pointerEvents = 'auto' } = view.props;
    if (pointerEvents === 'none' || isHidden(view)) continue;
    const inside = holds(onScreen(box), left, top);
    if (!inside && clips(view)) continue;
    const inner = pointerEvents === 'box-only' ? undefined : boxAt(children, left, top);
    if (inner) return inner;
    if (inside && pointerEvents !== 'box-none') return box;
  }
  return undefined;
}
