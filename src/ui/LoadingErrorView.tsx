import { type ReactNode, useRef } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { statusBarHeight } from '../shell/commonUtils/metrics';
import { themeConstants } from '../theme';
import { CloudLoading } from './CloudLoading';
import { PageError } from './PageError';
import type { PictureSource } from './pictureProps';
import { Skeleton } from './Skeleton';

interface LoadingErrorViewProps {
  loading?: boolean;
  loaded?: boolean;
  error?: unknown;
  onRetry?: () => void;
  skeletonImage?: PictureSource;
  /** Of the loading and the error view. */
  containerStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/**
 * Shows a single record once it is there. To keep it on the screen while it loads anew,
 * pass `loading` only as long as nothing is `loaded`.
 */
export function LoadingErrorView(props: LoadingErrorViewProps) {
  const { loading, loaded, error, skeletonImage, containerStyle } = props;
  const asked = useRef(false);
  asked.current ||= !!loading;
  if (loading) {
    // The outlines of detail pages begin with the status bar.
    if (skeletonImage) return <Skeleton source={skeletonImage} top={-statusBarHeight} />;
    return (
      <View style={[styles.container, containerStyle]}>
        <CloudLoading />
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
