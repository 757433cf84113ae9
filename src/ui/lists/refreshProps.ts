import type { ReactElement } from 'react';

export interface RefreshProps {
  refreshing: boolean;
  onRefresh: () => void;
  /** False disables pull-to-refresh. */
  enabled?: boolean;
  /** The scroll view, which React Native passes. */
  children?: ReactElement;
}
