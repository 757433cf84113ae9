/*
 * Keeps a tree of boxes in step with the app's views and works out where each one lies. `show`
 * updates the boxes at once and defers the calculation to `place`, which records the changed
 * frames and then tells the listeners. Scrolling changes no frame: it only stores an offset, which
 * `onScreen` subtracts. Boxes are found by the view's tag, and each owns a Yoga node that must be
 * detached before it is freed.
 */
import { setImmediate } from 'node:timers';
import type { Yoga } from 'yoga-layout/load';
import { type Box, boxAt, type Frame, isInverted, onScreen } from './geometry';
import { createDresser } from './styles';
import { textSize } from './text';
import type { View } from './views';

interface Listeners {
  onPlaced: (view: View, frame: Frame) => void;
  onAppeared: (view: View) => void;
  onScrolled: (view: View, event: object) => void;
}

export type Layout = ReturnType<typeof createLayout>;

/** Calculates the views' places with Yoga, the layout engine that React Native uses on phones. */
export function createLayout(
  yoga: Yoga,
  size: { width: number; height: number },
  { onPlaced, onAppeared, onScrolled }: Listeners,
) {
  const boxes = new Map<number, Box>();
  const config = yoga.Config.create();
  // Rounds places and sizes to half points, as on a screen with two pixels per point.
  config.setPointScaleFactor(2);
  const dress = createDresser(yoga, config);
  const window = yoga.Node.create(config);
  let shown: Box[] = [];
  // True while a calculation is scheduled, so that several calls of `show` in a row share one.
  let due = false;
  let rounds = 0;
  /** The focused field. */
  let field: View | undefined;

  /** Updates the boxes of a view and its children. Unchanged views are the same objects and are skipped. */
  function boxOf(view: View, parent?: Box): Box {
    let box = boxes.get(view.tag);
    // Relies on a changed view, or one with a changed descendant, arriving as a new object. A view
    // altered in place would keep its old layout.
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
      // Set once for each node. The function reads `box.view` when it runs and so measures the
      // current text. Mode 0 means that the width is unlimited.
      if (!before)
        node.setMeasureFunc((width, mode) => textSize(box.view, mode ? width : Number.POSITIVE_INFINITY));
      // Yoga can't see that a text has changed and would reuse the old size. The children of a
      // text get no boxes, as a node that measures itself can't have any.
      node.markDirty();
      return box;
    }
    const old = box.children;
    const next = view.children.map((child) => boxOf(child, box));
    if (next.length !== old.length || next.some((child, index) => child !== old[index])) {
      // All old nodes are detached before the new ones go in, because Yoga refuses a node that
      // still has a parent. Boxes that are gone are freed last, when nothing refers to them.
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
    // Yoga's nodes aren't garbage collected. The children were freed first, while their boxes
    // could still be reached.
    box.node.free();
  }

  function place() {
    // Reset before the listeners run, so that a `show` they cause schedules another round.
    due = false;
    rounds += 1;
    window.setWidth(size.width);
    window.setHeight(size.height);
    window.calculateLayout(size.width, size.height);
    const changed: Box[] = [];
    // Gathers all changes first, so a listener that asks for any view's place gets the new layout.
    for (const box of shown) collect(box, changed);
    const appeared = changed.filter(({ seen }) => !seen);
    for (const box of appeared) box.seen = true;
    for (const { view, frame } of changed) if (view.props.onLayout) onPlaced(view, frame!);
    for (const { view } of appeared) onAppeared(view);
    // Android keeps the focused field visible when its list gets smaller.
    if (field && changed.some(isList)) reveal(field);
  }

  function collect(box: Box, changed: Box[]) {
    // Yoga flags the nodes it has laid out anew. Without the flag, the whole branch is skipped.
    if (!box.node.hasNewLayout()) return;
    box.node.markLayoutSeen();
    const { left, top, width, height } = box.node.getComputedLayout();
    const { frame } = box;
    // A box without a frame always differs in `x`, so the other comparisons never read an
    // undefined frame.
    if (frame?.x !== left || frame.y !== top || frame.width !== width || frame.height !== height) {
      box.frame = { x: left, y: top, width, height };
      changed.push(box);
    }
    for (const child of box.children) collect(child, changed);
  }

  const sizeOf = (box?: Box) => box?.frame ?? { width: 0, height: 0 };

  function scroll({ tag }: View, x = 0, y = 0) {
    const box = boxes.get(tag);
    if (!box) return;
    const [inner, outer] = [sizeOf(box.children[0]), sizeOf(box)];
    // Keeps the offset between 0 and the hidden length. With content of 1500 in a list of 800, a
    // wish for 900 becomes 700. Content of 500 would give -300, which becomes 0.
    const within = (offset: number, length: number) => Math.max(0, Math.min(offset, length));
    box.scrolled = { x: within(x, inner.width - outer.width), y: within(y, inner.height - outer.height) };
    onScrolled(box.view, {
      responderIgnoreScroll: true,
      contentOffset: box.scrolled,
      contentSize: inner,
      layoutMeasurement: outer,
      contentInset: { top: 0, left: 0, bottom: 0, right: 0 },
      zoomScale: 1,
    });
  }

  /** Scrolls all lists around the view until it is visible. */
  function reveal({ tag }: View) {
    const box = boxes.get(tag);
    // Goes from the inner list outwards and measures again each time, so that an outer list takes
    // the scrolling of the inner one into account.
    for (let list = box?.parent; list; list = list.parent) {
      if (!isList(list)) continue;
      const [inner, outer] = [onScreen(box), onScreen(list)];
      /** Returns the distance to scroll: how far the view lies beyond the end or before the start. */
      const beyond = (end: number, start: number) => (end > 0 ? end : Math.min(0, start));
      const x = beyond(inner.x + inner.width - outer.x - outer.width, inner.x - outer.x);
      // In a list from 100 to 500, a view from 480 to 540 gives 40, and one from 70 to 130 gives
      // -30. A view that is fully visible gives 0.
      const y = beyond(inner.y + inner.height - outer.y - outer.height, inner.y - outer.y);
      // An inverted list moves its content the other way on the screen, so the vertical distance
      // changes its sign.
      if (x || y) scroll(list.view, list.scrolled.x + x, list.scrolled.y + (isInverted(list) ? -y : y));
    }
  }

  return {
    scroll,
    reveal,
    // Scrolls now and remembers the view, so `place` can reveal it again. Without a view, that
    // ends.
    keepInSight(view?: View) {
      field = view;
      if (view) reveal(view);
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
    onScreen: ({ tag }: View) => onScreen(boxes.get(tag)),
    /** Whether a touch in the middle of the view reaches it or a child of it. */
    isInReach({ tag }: View) {
      const box = boxes.get(tag);
      const { x, y, width, height } = onScreen(box);
      // A view without width, or without a box, can't be touched. Otherwise the front box at its
      // middle is looked up, and the loop climbs from there to see whether it lies within the
      // view.
      let touched = width ? boxAt(shown, x + width / 2, y + height / 2) : undefined;
      while (touched && touched !== box) touched = touched.parent;
      return touched !== undefined;
    },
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

/**
 * Vertical and horizontal lists have different native names on Android.
 */
const isList = ({ view }: Box) => /^(RCT|AndroidHorizontal)ScrollView$/.test(view.type);
const isText = ({ type }: View) => type === 'RCTText' || type === 'AndroidTextInput';
