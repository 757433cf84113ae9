/**
 * Makes animations in the browser build run in JavaScript, not natively.
 */
export const nativeDriver = false;
