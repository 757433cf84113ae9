import { type ReactNode, useId, useLayoutEffect } from 'react';
import { takeFocus } from '../../platform/focus';
import { swallowSecondTap } from '../../platform/swallowClick';
import { createWatchers } from '../../platform/watchers';

export interface LayerProps {
  visible: boolean;
  /** Called for Back, Escape and a tap next to a sheet or alert. Without it, only the content closes it. */
  onRequestClose?: () => void;
  /** Called for Escape instead of `onRequestClose`. */
  onEscape?: () => void;
  /**
   * `full` covers the screen at once, `page` after sliding in from below. `sheet` also slides in from below and
   * `alert` grows in the middle, both above the dimmed screen.
   */
  kind?: 'full' | 'page' | 'sheet' | 'alert';
  /** Called when the page below has closed. Only needed for layers that don't belong to a page's component. */
  onPageClosed?: () => void;
  /** The name for screen readers. */
  label?: string;
  children?: ReactNode;
}

export interface OpenLayer extends LayerProps {
  id: string;
  /** The key of the page over which it was opened. While another page is in front, the layer is hidden. */
  page: string;
  /** The layer is closed, but its closing animation still runs. */
  leaving: boolean;
  giveFocusBack: () => void;
}

let open: readonly OpenLayer[] = [];
/** The key of the page in front. */
let front = '';
const watchers = createWatchers();

function change(next: readonly OpenLayer[]) {
  open = next;
  watchers.tell();
}

/** The open layers, the topmost last. `LayerHost` renders them. */
export const layers = {
  get: () => open,
  top: () => open.findLast((layer) => !layer.leaving && layers.isInFront(layer)),
  isInFront: ({ page }: OpenLayer) => page === front,
  /** Whether a layer hides the whole app. */
  coverScreen: () =>
    open.some((layer) => !layer.leaving && layers.isInFront(layer) && /full|page/.test(layer.kind ?? 'full')),
  /** Called when another page comes to the front, with a function that tells which pages are still open. */
  turnTo(page: string, isOpen: (page: string) => boolean) {
    if (page === front) return;
    front = page;
    change([...open]);
    for (const layer of open) if (!isOpen(layer.page)) layer.onPageClosed?.();
  },
  watch: watchers.watch,
  remove: (id: string) => change(open.filter((layer) => layer.id !== id)),
};

/** Returns props that hide a covered view from touch, focus and screen readers. */
export const reach = (reachable: boolean) =>
  ({
    inert: !reachable,
    'aria-hidden': reachable ? undefined : true,
    pointerEvents: reachable ? 'auto' : 'none',
    importantForAccessibility: reachable ? 'auto' : 'no-hide-descendants',
    accessibilityElementsHidden: !reachable,
  }) as const;

function show(id: string, props: LayerProps) {
  const there = open.find((layer) => layer.id === id && !layer.leaving);
  if (there) change(open.map((layer) => (layer === there ? { ...there, ...props } : layer)));
  else {
    const layer = { ...props, id, page: front, leaving: false, giveFocusBack: takeFocus() };
    change([...open.filter((other) => other.id !== id), layer]);
  }
}

function leave(id: string) {
  swallowSecondTap();
  open.find((layer) => layer.id === id)?.giveFocusBack();
  change(open.map((layer) => (layer.id === id ? { ...layer, leaving: true } : layer)));
}

/**
 * Shows its children above the whole app, instead of React Native's `Modal`. `LayerHost` renders them, so they
 * can't use the screen's contexts: pass values and functions as props.
 */
export function Layer(props: LayerProps) {
  const id = useId();
  const { visible } = props;
  useLayoutEffect(() => {
    if (visible) show(id, props);
  });
  useLayoutEffect(() => (visible ? () => leave(id) : undefined), [id, visible]);
  return null;
}
