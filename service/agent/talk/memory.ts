/** What the agent keeps of a member's words. */
export interface Memory {
  /** Texts that were said, so that others have their turn first. */
  said: Set<string>;
  shown: { people: Set<string> };
}

export const newMemory = (): Memory => ({ said: new Set(), shown: { people: new Set() } });
