/**
 * The most characters that each text for the assistant can have. Both the app and the service use these
 * numbers.
 */
export const ASSISTANT_LIMITS = {
  message: 4000,
  circle: { title: 80, description: 2000, owner_introduction: 2000 },
  condition: 60,
  /** The most conditions of a circle. */
  conditions: 3,
  /** For each field of the assistant's profile of the member. */
  portrait: 500,
} as const;
