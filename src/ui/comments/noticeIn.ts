/** What the service writes among the comments: the text between two "==" on one line. */
export const noticeIn = (comment: string): string | undefined => /==(.+)==/.exec(comment)?.[1];
