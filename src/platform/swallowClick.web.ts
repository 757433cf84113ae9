const stop = (event: Event) => {
  event.stopPropagation();
  event.preventDefault();
};

/** To be called when a drag ends: the click that follows in the same turn presses nothing. */
export function swallowClick(): void {
  addEventListener('click', stop, true);
  setTimeout(() => removeEventListener('click', stop, true), 0);
}

/** To be called by a long press: the click of the finger that then lets go would close what has opened. */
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

/** To be called when something closes that covered the page: the second tap of a double tap would press what lay below. */
export function swallowSecondTap(): void {
  const swallow = (event: MouseEvent) => {
    if (event.detail > 1) stop(event);
  };
  addEventListener('click', swallow, true);
  setTimeout(() => removeEventListener('click', swallow, true), 500);
}
