/** Returns the signed-in member's chat id, or nothing for a guest. The shell sets this function. */
export const chatOwner = { id: async (): Promise<string | undefined> => undefined };
