let listening = false;

/**
 * Listens for the browser's Back and the Escape key. To receive Back, the app keeps an additional history
 * entry. It is only added after the first touch or key, because browsers may skip entries that a page has added
 * by itself.
 */
export function listenForBack(goBack: () => boolean, closeTopLayer: () => boolean): void {
  if (listening) return;
  listening = true;
  const arm = () => {
    if (!history.state?.guard) history.pushState({ guard: true }, '');
  };
  addEventListener('pointerdown', arm, true);
  addEventListener('keydown', arm, true);
  addEventListener('popstate', () => {
    if (goBack()) arm();
    else history.back();
  });
  addEventListener('keydown', (event) => {
    // While a Chinese text is being composed, Escape belongs to the input method.
    if (event.key === 'Escape' && !event.isComposing && !event.defaultPrevented) closeTopLayer();
  });
}
