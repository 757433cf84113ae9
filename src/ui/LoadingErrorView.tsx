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
  /** The outline of a page that shows one record; other pages show a ring while they load. */
  skeletonImage?: PictureSource;
  /** The page has no large picture at its top, so its outline has none either. */
  coverless?: boolean;
  /** The colour that the page will have, shown while it loads. */
  ground?: string;
  /** Added to the loading and the error view. */
  containerStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/**
 * Shows a single record once it is there. To keep it on the screen while it loads anew,
 * pass `loading` only as long as nothing is `loaded`.
 */
export function LoadingErrorView(props: LoadingErrorViewProps) {
  const { loading, loaded, error, skeletonImage, ground, containerStyle } = props;
  const belowHeader = useContext(HeaderShownContext);
  const asked = useRef(false);
  asked.current ||= !!loading;
  if (loading) {
    // Without a header, the outline begins behind the status bar.
    const top = belowHeader ? 0 : -statusBarHeight;
    if (skeletonImage) return <Skeleton source={skeletonImage} top={top} coverless={props.coverless} />;
    return (
      <View style={[styles.container, ground ? { backgroundColor: ground } : undefined, containerStyle]}>
        <Spinner white={isDark(ground)} />
      </View>
    );
  }
  // An answer without the record has failed too.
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
