import { RefreshControl } from 'react-native';
import { themeConstants } from '../../theme';
import type { RefreshProps } from './refreshProps';

/** Pull-to-refresh for the `refreshControl` of any list or scroll view. */
export function Refresh(props: RefreshProps) {
  return <RefreshControl colors={colors} {...props} />;
}

const colors = [themeConstants.MAIN_COLOR];
