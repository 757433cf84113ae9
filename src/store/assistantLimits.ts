/** How many characters the assistant takes. The fields of the app and the service hold to the same numbers. */
export const ASSISTANT_LIMITS = {
  message: 4000,
  circle: { title: 80, description: 2000, owner_introduction: 2000 },
  condition: 60,
  /** How many conditions a circle has at most. */
  conditions: 3,
  /** Each field of the member's portrait. */
  portrait: 500,
} as const;
