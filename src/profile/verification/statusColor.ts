import type { ReviewStatus } from '../../store/records/verification';
import { themeConstants } from '../../theme';

const { ASSIST_COLOR, MAIN_COLOR, RED_COLOR } = themeConstants;

/** Returns the text colour for the state of a review. */
export const statusColor = (status?: ReviewStatus | 'none'): string =>
  status === 'pending' ? MAIN_COLOR : status === 'rejected' ? RED_COLOR : ASSIST_COLOR;
