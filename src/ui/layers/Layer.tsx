import { type ReactNode, useId, useLayoutEffect } from 'react';
import { takeFocus } from '../../platform/focus';
import { swallowSecondTap } from '../../platform/swallowClick';
import { createWatchers } from '../../platform/watchers';

export interface LayerProps {
  visible: boolean;
  /** Back, Escape and, for a sheet or an alert, a tap beside it. Without it only the content closes the layer. */
  onRequestClose?: () => void;
  /** What Escape does in place of `onRequestClose`. */
  onEscape?: () => void;
  /**
   * `full` covers the screen at once and draws its own ground; `page` does so too and slides in;
   * `sheet` rises from the lower edge and `alert` grows in the middle, both over a dimmed screen.
   */
  kind?: 'full' | 'page' | 'sheet' | 'alert';
  /** What a screen reader calls the layer. */
  label?: string;
  children?: ReactNode;
}

export interface OpenLayer extends LayerProps {
  id: string;
  /** Closed; the closing animation still runs. */
  leaving: boolean;
  giveFocusBack: () => void;
}

let open: readonly OpenLayer[] = [];
const watchers = createWatchers();

function change(next: readonly OpenLayer[]) {
  open = next;
  watchers.tell();
}

/** The open layers, the topmost last. `LayerHost` draws them. */
export const layers = {
  get: () => open,
  top: () => open.findLast((layer) => !layer.leaving),
  /** Whether nothing can be seen of the app under the layers. */
  coverScreen: () => open.some(({ kind = 'full', leaving }) => !leaving && /full|page/.test(kind)),
  watch: watchers.watch,
  remove: (id: string) => change(open.filter((layer) => layer.id !== id)),
};

/** What lies under another layer can't be touched, focused or read out. */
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
    const layer = { ...props, id, leaving: false, giveFocusBack: takeFocus() };
    change([...open.filter((other) => other.id !== id), layer]);
  }
}

function leave(id: string) {
  swallowSecondTap();
  open.find((layer) => layer.id === id)?.giveFocusBack();
  change(open.map((layer) => (layer.id === id ? { ...layer, leaving: true } : layer)));
}

/**
 * Draws its children above the whole app, in place of React Native's `Modal`. They are drawn by `LayerHost`,
 * so hooks of the screen (such as `useNavigation`) don't work inside them: hand values and functions in.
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
