/** Returns the notice that the service has written as a comment: the text between two "==" on one line. */
export const noticeIn = (comment: string): string | undefined => /==(.+)==/.exec(comment)?.[1];
