import { listenForBack } from './backKey';

/** Returns false to pass the event on to the handler below. Any other result means that it was handled. */
export type BackHandler = (byEscape: boolean) => unknown;

const handlers = { page: [] as BackHandler[], layer: [] as BackHandler[] };

/**
 * Calls the handler for the phone's back key and the browser's Back. The latest handler comes first, and those
 * of layers come before those of pages. In the browser, the Escape key only reaches layers. Returns a function
 * that removes the handler.
 */
export function onBack(handler: BackHandler, kind: keyof typeof handlers = 'page'): () => void {
  const stack = handlers[kind];
  const own: BackHandler = (byEscape) => handler(byEscape);
  stack.push(own);
  listenForBack(goBack, closeTopLayer);
  return () => void stack.splice(stack.indexOf(own), 1);
}

/** Does the same as the back key. Returns false if no handler has handled it. */
export const goBack = () => run([...handlers.page, ...handlers.layer], false);

const closeTopLayer = () => run(handlers.layer, true);

function run(stack: readonly BackHandler[], byEscape: boolean): boolean {
  return [...stack].reverse().some((handler) => handler(byEscape) !== false);
}
