let listening = false;

/**
 * The browser's Back and the Escape key. One spare history entry lies on top while the app handles Back;
 * it is laid at the first touch or key, because browsers may skip entries made without a user's action.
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
    // Escape while a Chinese text is being composed belongs to the input method.
    if (event.key === 'Escape' && !event.isComposing && !event.defaultPrevented) closeTopLayer();
  });
}
