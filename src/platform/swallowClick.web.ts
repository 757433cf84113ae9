import type { ViewProps } from 'react-native';

const stop = (event: Event) => {
  event.stopPropagation();
  event.preventDefault();
};

/** Called at the end of a drag. Ignores the click that the browser sends right after it. */
export function swallowClick(): void {
  addEventListener('click', stop, true);
  setTimeout(() => removeEventListener('click', stop, true), 0);
}

/**
 * Called by a long press. Ignores the click on releasing the finger, which would close what the press has
 * opened.
 */
export function swallowRelease(): void {
  const end = () => {
    removeEventListener('click', swallow, true);
    removeEventListener('pointerdown', end, true);
  };
  const swallow = (event: Event) => {
    stop(event);
    end();
  };
  addEventListener('click', swallow, true);
  addEventListener('pointerdown', end, true);
}

/** The phone needs these props on the root of the app. */
export const tapGuard: Pick<ViewProps, 'onStartShouldSetResponderCapture'> = {};

/**
 * Called when a page or layer opens or closes. Ignores the second tap of a double tap, which would press what is
 * now at the same place.
 */
export function swallowSecondTap(): void {
  const swallow = (event: MouseEvent) => {
    if (event.detail > 1) stop(event);
  };
  addEventListener('click', swallow, true);
  setTimeout(() => removeEventListener('click', swallow, true), 500);
}
