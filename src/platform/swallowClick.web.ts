const stop = (event: Event) => {
  event.stopPropagation();
  event.preventDefault();
};

/** To be called when a drag ends: the click that follows in the same turn presses nothing. */
export function swallowClick(): void {
  addEventListener('click', stop, true);
  setTimeout(() => removeEventListener('click', stop, true), 0);
}
