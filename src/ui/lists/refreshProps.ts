import type { ReactElement } from 'react';

export interface RefreshProps {
  refreshing: boolean;
  onRefresh: () => void;
  /** False leaves the list without pull-to-refresh for a while. */
  enabled?: boolean;
  /** The scroll view, which hands itself over. */
  children?: ReactElement;
}
