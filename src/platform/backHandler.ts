import { listenForBack } from './backKey';

/** Returns false to leave the step to the handler below; anything else means that it was handled. */
export type BackHandler = (byEscape: boolean) => unknown;

const handlers = { page: [] as BackHandler[], layer: [] as BackHandler[] };

/**
 * Calls the handler on the phone's back key and the browser's Back, the latest first, layers before pages.
 * In the browser, Escape reaches layers only. Returns the function that ends it.
 */
export function onBack(handler: BackHandler, kind: keyof typeof handlers = 'page'): () => void {
  const stack = handlers[kind];
  const own: BackHandler = (byEscape) => handler(byEscape);
  stack.push(own);
  listenForBack(goBack, closeTopLayer);
  return () => void stack.splice(stack.indexOf(own), 1);
}

/** Does what the back key does; false when nothing was there to handle it. */
export const goBack = () => run([...handlers.page, ...handlers.layer], false);

const closeTopLayer = () => run(handlers.layer, true);

function run(stack: readonly BackHandler[], byEscape: boolean): boolean {
  return [...stack].reverse().some((handler) => handler(byEscape) !== false);
}
