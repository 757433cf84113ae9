import { setImmediate } from 'node:timers';
import type { Node, Yoga } from 'yoga-layout/load';
import { textSize } from './text';
import type { View } from './views';

export interface Frame {
  x: number;
  y: number;
  width: number;
  height: number;
}

interface Box {
  node: Node;
  view: View;
  parent?: Box;
  children: Box[];
  /** The last reported place of the view within its parent. */
  frame?: Frame;
  seen?: true;
  scrolled: { x: number; y: number };
}

interface Listeners {
  onPlaced: (view: View, frame: Frame) => void;
  onAppeared: (view: View) => void;
  onScrolled: (view: View, event: object) => void;
}

export type Layout = ReturnType<typeof createLayout>;

type Sides = 'Left' | 'Top' | 'Right' | 'Bottom' | 'Start' | 'End' | 'Horizontal' | 'Vertical';

/** Calculates the views' places with Yoga, the layout engine that React Native uses on phones. */
export function createLayout(
  yoga: Yoga,
  size: { width: number; height: number },
  { onPlaced, onAppeared, onScrolled }: Listeners,
) {
  const boxes = new Map<number, Box>();
  const config = yoga.Config.create();
  config.setPointScaleFactor(2);
  const blank = yoga.Node.create(config);
  const window = yoga.Node.create(config);
  let shown: Box[] = [];
  let due = false;
  let rounds = 0;
  /** The focused field. */
  let field: View | undefined;

  const edges = {
    Left: yoga.EDGE_LEFT,
    Top: yoga.EDGE_TOP,
    Right: yoga.EDGE_RIGHT,
    Bottom: yoga.EDGE_BOTTOM,
    Start: yoga.EDGE_START,
    End: yoga.EDGE_END,
    Horizontal: yoga.EDGE_HORIZONTAL,
    Vertical: yoga.EDGE_VERTICAL,
  };
  const sides = Object.entries(edges) as [Sides, number][];
  const positions = {
    left: 'Left',
    top: 'Top',
    right: 'Right',
    bottom: 'Bottom',
    start: 'Start',
    end: 'End',
  };
  /** Returns Yoga's constant for a value of a style, such as ALIGN_FLEX_START. */
  const named = (kind: string, word: string) =>
    (yoga as unknown as Record<string, number>)[`${kind}_${word.replace('-', '_').toUpperCase()}`] as never;

  function dress(node: Node, { type, props }: View) {
    node.copyStyle(blank);
    const style = type === 'RCTScrollView' ? { overflow: 'scroll', ...props } : props;
    const set = <Value>(name: string, apply: (value: Value) => void) => {
      const value = style[name];
      if (value !== undefined && value !== null) apply(value);
    };
    set<number>('flex', (value) => node.setFlex(value));
    set<number>('flexGrow', (value) => node.setFlexGrow(value));
    set<number>('flexShrink', (value) => node.setFlexShrink(value));
    set<number>('flexBasis', (value) => node.setFlexBasis(value));
    set<number>('width', (value) => node.setWidth(value));
    set<number>('height', (value) => node.setHeight(value));
    set<number>('minWidth', (value) => node.setMinWidth(value));
    set<number>('minHeight', (value) => node.setMinHeight(value));
    set<number>('maxWidth', (value) => node.setMaxWidth(value));
    set<number>('maxHeight', (value) => node.setMaxHeight(value));
    set<number | string>('aspectRatio', (value) => node.setAspectRatio(Number(value)));
    set<string>('flexDirection', (value) => node.setFlexDirection(named('FLEX_DIRECTION', value)));
    set<string>('flexWrap', (value) => node.setFlexWrap(named('WRAP', value)));
    set<string>('alignItems', (value) => node.setAlignItems(named('ALIGN', value)));
    set<string>('alignSelf', (value) => node.setAlignSelf(named('ALIGN', value)));
    set<string>('alignContent', (value) => node.setAlignContent(named('ALIGN', value)));
    set<string>('justifyContent', (value) => node.setJustifyContent(named('JUSTIFY', value)));
    set<string>('display', (value) => node.setDisplay(named('DISPLAY', value)));
    set<string>('overflow', (value) => node.setOverflow(named('OVERFLOW', value)));
    set<string>('position', (value) => node.setPositionType(named('POSITION_TYPE', value)));
    set<number>('gap', (value) => node.setGap(yoga.GUTTER_ALL, value));
    set<number>('rowGap', (value) => node.setGap(yoga.GUTTER_ROW, value));
    set<number>('columnGap', (value) => node.setGap(yoga.GUTTER_COLUMN, value));
    set<number>('margin', (value) => node.setMargin(yoga.EDGE_ALL, value));
    set<number>('padding', (value) => node.setPadding(yoga.EDGE_ALL, value));
    set<number>('borderWidth', (value) => node.setBorder(yoga.EDGE_ALL, value));
    set<number>('inset', (value) => node.setPosition(yoga.EDGE_ALL, value));
    for (const [side, edge] of sides) {
      set<number>(`margin${side}`, (value) => node.setMargin(edge, value));
      set<number>(`padding${side}`, (value) => node.setPadding(edge, value));
      set<number>(`border${side}Width`, (value) => node.setBorder(edge, value));
    }
    for (const [name, side] of Object.entries(positions))
      set<number>(name, (value) => node.setPosition(edges[side as Sides], value));
  }

  /**
   * Updates the boxes of a view and its children. Unchanged views are the same objects as before, so they are
   * skipped.
   */
  function boxOf(view: View, parent?: Box): Box {
    let box = boxes.get(view.tag);
    if (box?.view === view) return box;
    const before = box?.view;
    if (!box) {
      box = { node: yoga.Node.create(config), view, children: [], scrolled: { x: 0, y: 0 } };
      boxes.set(view.tag, box);
    }
    box.view = view;
    box.parent = parent;
    const { node } = box;
    if (before?.props !== view.props) dress(node, view);
    if (isText(view)) {
      if (!before)
        node.setMeasureFunc((width, mode) => textSize(box.view, mode ? width : Number.POSITIVE_INFINITY));
      node.markDirty();
      return box;
    }
    const old = box.children;
    const next = view.children.map((child) => boxOf(child, box));
    if (next.length !== old.length || next.some((child, index) => child !== old[index])) {
      for (const child of old) node.removeChild(child.node);
      for (const [index, child] of next.entries()) node.insertChild(child.node, index);
      for (const child of old) if (!next.includes(child)) discard(child);
      box.children = next;
    }
    return box;
  }

  function discard(box: Box) {
    for (const child of box.children) discard(child);
    boxes.delete(box.view.tag);
    box.node.free();
  }

  function place() {
    due = false;
    rounds += 1;
    window.setWidth(size.width);
    window.setHeight(size.height);
    window.calculateLayout(size.width, size.height);
    const changed: Box[] = [];
    for (const box of shown) collect(box, changed);
    const appeared = changed.filter(({ seen }) => !seen);
    for (const box of appeared) box.seen = true;
    for (const { view, frame } of changed) if (view.props.onLayout) onPlaced(view, frame!);
    for (const { view } of appeared) onAppeared(view);
    if (changed.length) scrollToField();
  }

  function collect(box: Box, changed: Box[]) {
    if (!box.node.hasNewLayout()) return;
    box.node.markLayoutSeen();
    const { left, top, width, height } = box.node.getComputedLayout();
    const { frame } = box;
    if (frame?.x !== left || frame.y !== top || frame.width !== width || frame.height !== height) {
      box.frame = { x: left, y: top, width, height };
      changed.push(box);
    }
    for (const child of box.children) collect(child, changed);
  }

  function onScreen({ tag }: View): Frame {
    const box = boxes.get(tag);
    let { x, y, width, height } = box?.frame ?? { x: 0, y: 0, width: 0, height: 0 };
    for (let outer = box?.parent; outer; outer = outer.parent) {
      x += (outer.frame?.x ?? 0) - outer.scrolled.x;
      y += (outer.frame?.y ?? 0) - outer.scrolled.y;
    }
    return { x, y, width, height };
  }

  const sizeOf = (box?: Box) => box?.frame ?? { width: 0, height: 0 };

  function scroll({ tag }: View, x = 0, y = 0) {
    const box = boxes.get(tag);
    if (!box) return;
    const [inner, outer] = [sizeOf(box.children[0]), sizeOf(box)];
    const within = (offset: number, length: number) => Math.max(0, Math.min(offset, length));
    box.scrolled = { x: within(x, inner.width - outer.width), y: within(y, inner.height - outer.height) };
    onScrolled(box.view, {
      contentOffset: box.scrolled,
      contentSize: inner,
      layoutMeasurement: outer,
      contentInset: { top: 0, left: 0, bottom: 0, right: 0 },
      zoomScale: 1,
    });
  }

  /**
   * Scrolls the list around the focused field until the field is visible, as Android does when a field gets the
   * focus or the list shrinks.
   */
  function scrollToField() {
    if (!field) return;
    let list = boxes.get(field.tag)?.parent;
    while (list && list.view.type !== 'RCTScrollView') list = list.parent;
    if (!list) return;
    const [inner, outer] = [onScreen(field), onScreen(list.view)];
    const below = inner.y + inner.height - outer.y - outer.height;
    const above = outer.y - inner.y;
    const by = below > 0 ? below : above > 0 ? -above : 0;
    if (by) scroll(list.view, list.scrolled.x, list.scrolled.y + by);
  }

  return {
    scroll,
    keepInSight(view?: View) {
      field = view;
      scrollToField();
    },
    show(views: View[]) {
      const next = views.map((view) => boxOf(view));
      for (const { node } of shown) window.removeChild(node);
      for (const [index, { node }] of next.entries()) window.insertChild(node, index);
      for (const box of shown) if (!next.includes(box)) discard(box);
      shown = next;
      if (due) return;
      due = true;
      setImmediate(place);
    },
    onScreen,
    inParent: ({ tag }: View) => {
      const { x, y } = boxes.get(tag)?.frame ?? { x: 0, y: 0 };
      return { left: x, top: y };
    },
    /** How often the layout has changed. */
    get rounds() {
      return rounds;
    },
    get views() {
      return shown.map(({ view }) => view);
    },
  };
}

const isText = ({ type }: View) => type === 'RCTText' || type === 'AndroidTextInput';
