/** After a drag by mouse the browser still sends a click to what lies under it; a phone doesn't. */
export function swallowClick(): void {}
