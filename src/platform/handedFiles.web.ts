/** Does nothing, because other apps can't open a file with a web page. */
export const watchHandedFiles = () => () => {};
