/** By which id the chat knows whoever is signed in; the shell tells it. Nothing for a guest. */
export const chatOwner = { id: async (): Promise<string | undefined> => undefined };
