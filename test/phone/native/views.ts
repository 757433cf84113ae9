import type { Yoga } from 'yoga-layout/load';
import type { Device } from './device';
import { createKeyboard } from './keyboard';
import { createLayout } from './layout';
import { createWebPages } from './webPages';

/**
 * A view as React Native passes it on. It is never modified: a changed view is a new object with the same tag.
 */
export interface View {
  tag: number;
  type: string;
  // biome-ignore lint/suspicious/noExplicitAny: whatever the app gives it
  props: Record<string, any>;
  /** Tells React Native which component an event belongs to. */
  handle: unknown;
  children: View[];
}

export type Tell = (view: View, type: string, event?: object) => void;
type Send = (handle: unknown, type: string, event: object) => void;

/** The events with which these views report that their content has loaded. Sent as soon as they appear. */
const LOADED: Record<string, (props: View['props']) => [event: string, value: object][]> = {
  RCTImageView: () => [
    ['topLoad', { source: {} }],
    ['topLoadEnd', {}],
  ],
  ViewManagerAdapter_ExpoImage: () => [['topLoad', { source: { width: 320, height: 240 } }]],
};

/** Stands in for the native side of the screen: holds the views, places them and sends their events. */
export function createViews(yoga: Yoga, device: Device) {
  let send: Send = () => {};
  /** The root tag of the running app. An app that has ended may still render. */
  let shown = 1;
  const tell: Tell = (view, type, event) => send(view.handle, type, { target: view.tag, ...event });
  const layout = createLayout(yoga, device.window, {
    onPlaced: (view, frame) => tell(view, 'topLayout', { layout: frame }),
    onAppeared: (view) => {
      if (view.type === 'RNCWebView') webPages.load(view, view.props.newSource.uri).catch(() => {});
      for (const [event, value] of LOADED[view.type]?.(view.props) ?? []) tell(view, event, value);
    },
    onScrolled: (view, event) => tell(view, 'topScroll', event),
  });
  const webPages = createWebPages(device, tell);
  const keyboard = createKeyboard(device, layout, tell);
  const withProps = (view: View, props: object) => ({ ...view.props, ...props });

  /** The functions that refs to views call. */
  const references = {
    linkRootNode: (tag: number) => ({ tag }),
    measure(view: View, report: (...frame: number[]) => void) {
      const { x, y, width, height } = layout.onScreen(view);
      const { left, top } = layout.inParent(view);
      report(left, top, width, height, x, y);
    },
    measureInWindow(view: View, report: (...frame: number[]) => void) {
      const { x, y, width, height } = layout.onScreen(view);
      report(x, y, width, height);
    },
    measureLayout(view: View, outer: View, _fail: () => void, report: (...frame: number[]) => void) {
      const [inner, whole] = [layout.onScreen(view), layout.onScreen(outer)];
      report(inner.x - whole.x, inner.y - whole.y, inner.width, inner.height);
    },
    setNativeProps() {},
  };

  const manager = {
    createNode: (tag: number, type: string, _root: number, props: object | null, handle: unknown): View => ({
      tag,
      type,
      props: props ?? {},
      handle,
      children: [],
    }),
    cloneNodeWithNewChildren: (view: View): View => ({ ...view, children: [] }),
    cloneNodeWithNewProps: (view: View, props: object): View => ({ ...view, props: withProps(view, props) }),
    cloneNodeWithNewChildrenAndProps: (view: View, props: object): View => ({
      ...view,
      props: withProps(view, props),
      children: [],
    }),
    createChildSet: (): View[] => [],
    appendChild(parent: View, child: View) {
      parent.children.push(child);
      return parent;
    },
    appendChildToSet: (set: View[], child: View) => void set.push(child),
    completeRoot(root: number, set: View[]) {
      if (root === shown) layout.show(set);
    },
    registerEventHandler(handler: Send) {
      send = handler;
    },
    dispatchCommand(view: View, command: string, [x, y]: number[]) {
      if (command === 'focus') keyboard.focus(view);
      else if (command === 'blur') keyboard.blur(view);
      else if (command === 'scrollTo') layout.scroll(view, x, y);
      else if (command === 'scrollToEnd') layout.scroll(view, 1e9, 1e9);
    },
    setIsJSResponder() {},
    sendAccessibilityEvent() {},
    unstable_DefaultEventPriority: 32,
    unstable_DiscreteEventPriority: 2,
    unstable_ContinuousEventPriority: 8,
    unstable_IdleEventPriority: 268435456,
    unstable_getCurrentEventPriority: () => 32,
  };
  /** Removes all views and returns the root tag for the next app. */
  function clear() {
    layout.show([]);
    shown += 10;
    return shown;
  }
  return { clear, manager, references, tell, layout, keyboard, webPages };
}
