/** After a mouse drag, browsers send a click to the element below. Phones don't, so this does nothing. */
export function swallowClick(): void {}

/** The same for releasing a finger after a long press. */
export function swallowRelease(): void {}

/** The same for the second tap of a double tap. */
export function swallowSecondTap(): void {}
