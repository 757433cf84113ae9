import { useContext, useRef } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { WebView } from 'react-native-webview';
import { themeConstants } from '../theme';
import { FailedView } from './FailedView';
import type { WebFrameProps } from './types';

/** Shows a web page inside the app. */
export function WebFrame({ uri, onAddress, onLoad, takesOver }: WebFrameProps) {
  const Failed = useContext(FailedView);
  const view = useRef<WebView>(null);
  return (
    <WebView
      ref={view}
      source={{ uri }}
      style={styles.whole}
      startInLoadingState
      renderLoading={() => (
        <ActivityIndicator color={themeConstants.MAIN_COLOR} style={styles.over} aria-label="加载中" />
      )}
      renderError={() => (
        <View style={styles.over}>
          <Failed onRetry={() => view.current?.reload()} />
        </View>
      )}
      onLoad={onLoad}
      onShouldStartLoadWithRequest={({ url }) => !takesOver?.(url)}
      onLoadStart={({ nativeEvent }) => onAddress?.(nativeEvent.url)}
    />
  );
}

const styles = StyleSheet.create({
  whole: { flex: 1 },
  over: { ...StyleSheet.absoluteFill, justifyContent: 'center', backgroundColor: '#fff' },
});
