/** The agent's operations as its contract lists them. The app imports them from their own files. */

export { createGroupAgentApi, groupAgentApi } from './api';
export { adaptCapability } from './capability';
export { mergeHistory, messageStableKey, normalizeConversation } from './conversation';
export { sanitizeDisplayText } from './displayText';
export { adaptGroupAgentEvent, adaptWebSocketState } from './events';
export { createGroupAgentFacade } from './facade';
export {
  adaptLatestProgress,
  adaptLiveProgress,
  genericProgressText,
  isProgressRegression,
} from './progress';
export { parseRecommendationProjection } from './projection';
export { createInitialGroupAgentState, groupAgentReducer, isReadyToSend } from './reducer';
