import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react';
import type { FlatList } from 'react-native';

/** How far each key scrolls up, in lines of text or heights of the list. */
const KEYS: Record<string, { lines?: number; heights?: number }> = {
  ArrowUp: { lines: 1 },
  ArrowDown: { lines: -1 },
  PageUp: { heights: 0.9 },
  PageDown: { heights: -0.9 },
  Home: { heights: Number.POSITIVE_INFINITY },
  End: { heights: Number.NEGATIVE_INFINITY },
};
const LINE = 40;
const NEAR = 120;

const anchors = globalThis.CSS?.supports('overflow-anchor', 'auto');

const scrollerOf = (list: RefObject<FlatList | null>) =>
  list.current?.getScrollableNode() as HTMLElement | undefined;

let lines = 0;

/** Lets screen readers read an inverted list from top to bottom. Its elements are in the opposite order. */
function readFromTop(content: Element) {
  const order = Array.from(content.children, (line) => {
    line.id ||= `line-${++lines}`;
    return line.id;
  });
  content.setAttribute('aria-owns', order.reverse().join(' '));
}

/**
 * In the browser, an inverted list is drawn mirrored. This corrects three consequences: the keys would scroll
 * the wrong way, screen readers would start at the bottom, and in some browsers new messages would move the
 * text that is being read.
 */
export function useUpsideDown(list: RefObject<FlatList | null>, data: unknown): void {
  const reading = useRef<{ cell: Element; top: number } | undefined>(undefined);

  useEffect(() => {
    const element = scrollerOf(list);
    if (!element) return;
    const press = (event: KeyboardEvent) => {
      const step = KEYS[event.key];
      if (!step || event.target instanceof HTMLTextAreaElement) return;
      event.preventDefault();
      const { clientHeight, scrollHeight } = element;
      const distance = (step.lines ?? 0) * LINE + (step.heights ?? 0) * clientHeight;
      element.scrollBy(0, Math.max(-scrollHeight, Math.min(scrollHeight, distance)));
    };
    const mark = () => {
      const { top, bottom } = element.getBoundingClientRect();
      const cells = Array.from(element.firstElementChild?.children ?? []);
      const cell = cells.find((one) => {
        const place = one.getBoundingClientRect();
        return place.height > 0 && place.top < bottom && place.bottom > top;
      });
      reading.current = cell && { cell, top: cell.getBoundingClientRect().top };
    };
    element.addEventListener('keydown', press);
    if (!anchors) element.addEventListener('scroll', mark, { passive: true });
    return () => {
      element.removeEventListener('keydown', press);
      element.removeEventListener('scroll', mark);
    };
  }, [list]);

  useEffect(() => {
    const content = scrollerOf(list)?.firstElementChild;
    if (!content) return;
    readFromTop(content);
    const changes = new MutationObserver(() => readFromTop(content));
    changes.observe(content, { childList: true });
    return () => changes.disconnect();
  }, [list]);

  useLayoutEffect(() => {
    const element = scrollerOf(list);
    const { cell, top } = reading.current ?? {};
    if (!element || !cell?.isConnected || top === undefined || element.scrollTop < NEAR) return;
    element.scrollTop -= cell.getBoundingClientRect().top - top;
  }, [list, data]);
}
