/** After a drag by mouse the browser still sends a click to what lies under it; a phone doesn't. */
export function swallowClick(): void {}

/** Nor does a finger that lets go after a long press. */
export function swallowRelease(): void {}

/** A browser tells the second tap of a double tap from a new one. */
export function swallowSecondTap(): void {}
