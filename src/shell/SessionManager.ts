/** What the app's root provides to control the chat session. */
export interface ChatSession {
  getCurrentSessionKey(): string | null;
  hasValidSessionKey(): boolean;
  loadSessionKey(): Promise<string | null>;
  saveSessionKey(key: string): Promise<void>;
  clearSessionKey(): Promise<void>;
  connectWebSocket(token: string): Promise<void>;
  setCurrentUserId(id: string | null): void;
  getCurrentUserId(): string | null;
}

let session: ChatSession | undefined;

/** Gives access to the chat session from anywhere. Calls before `setAppInstance` do nothing. */
export const SessionManager = {
  setAppInstance(instance: ChatSession) {
    session = instance;
  },
  getCurrentSessionKey: () => session?.getCurrentSessionKey() ?? null,
  hasValidSessionKey: () => session?.hasValidSessionKey() ?? false,
  loadSessionKey: async () => (await session?.loadSessionKey()) ?? null,
  saveSessionKey: async (key: string) => session?.saveSessionKey(key),
  clearSessionKey: async () => session?.clearSessionKey(),
  connectWebSocket: async (token: string) => session?.connectWebSocket(token),
  setCurrentUserId: (id: string | null) => session?.setCurrentUserId(id),
  getCurrentUserId: () => session?.getCurrentUserId() ?? null,
};
