import { swallowClick } from './swallowClick';

/** Lets a mouse drag a horizontal scroll view, as a finger does. To be used as its `ref`. */
export function dragToScroll(view: object | null): (() => void) | undefined {
  const strip = view as HTMLElement | null;
  const begin = ({ button, clientX }: MouseEvent) => {
    if (!strip || button !== 0) return;
    const start = strip.scrollLeft;
    const move = (event: MouseEvent) => {
      strip.scrollLeft = start + clientX - event.clientX;
    };
    const end = () => {
      removeEventListener('mousemove', move);
      removeEventListener('mouseup', end);
      if (strip.scrollLeft !== start) swallowClick();
    };
    addEventListener('mousemove', move);
    addEventListener('mouseup', end);
  };
  strip?.addEventListener('mousedown', begin);
  return () => strip?.removeEventListener('mousedown', begin);
}
