import { type ReactNode, useContext, useRef } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { isDark } from '../shell/commonUtils/isDark';
import { statusBarHeight } from '../shell/commonUtils/metrics';
import { HeaderShownContext } from '../shell/navigation';
import { themeConstants } from '../theme';
import { PageError } from './PageError';
import type { PictureSource } from './pictureProps';
import { Skeleton } from './Skeleton';
import { Spinner } from './Spinner';

interface LoadingErrorViewProps {
  loading?: boolean;
  loaded?: boolean;
  error?: unknown;
  onRetry?: () => void;
  /** The skeleton shown while the page loads. Without it, a spinner is shown. */
  skeletonImage?: PictureSource;
  /** Leaves out the large picture at the top of the skeleton. */
  coverless?: boolean;
  /** The background while the page loads, which should be the page's own. */
  ground?: string;
  /** The style of the loading view and the error page. */
  containerStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/**
 * Shows a single record when it has loaded. To keep it visible while it loads again, set `loading` only while
 * nothing is `loaded`.
 */
export function LoadingErrorView(props: LoadingErrorViewProps) {
  const { loading, loaded, error, skeletonImage, ground, containerStyle } = props;
  const belowHeader = useContext(HeaderShownContext);
  const asked = useRef(false);
  asked.current ||= !!loading;
  if (loading) {
    // On pages without a header, the skeleton begins behind the status bar.
    const top = belowHeader ? 0 : -statusBarHeight;
    if (skeletonImage) return <Skeleton source={skeletonImage} top={top} coverless={props.coverless} />;
    return (
      <View style={[styles.container, ground ? { backgroundColor: ground } : undefined, containerStyle]}>
        <Spinner white={isDark(ground)} />
      </View>
    );
  }
  // An answer without the record also counts as a failure.
  if (error || (asked.current && !loaded)) {
    return <PageError error={error} onRetry={props.onRetry} style={[styles.container, containerStyle]} />;
  }
  return loaded ? props.children : null;
}

const styles = StyleSheet.create({
  container: {
    flex: 1,
    width: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: themeConstants.WHITE_COLOR,
  },
});
