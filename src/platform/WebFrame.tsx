import { useContext, useRef } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { WebView } from 'react-native-webview';
import { themeConstants } from '../theme';
import { FailedView } from './FailedView';
import { openURL } from './links';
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
      originWhitelist={EVERY}
      onShouldStartLoadWithRequest={({ url }) => !takesOver?.(url) && !leadsOut(url)}
      onLoadStart={({ nativeEvent }) => onAddress?.(nativeEvent.url)}
    />
  );
}

/** Passes all addresses to `leadsOut`. The package itself refuses apps that the system hides from this one. */
const EVERY = ['*'];

/** Opens an address that isn't a web page in the app that is responsible for it, such as a payment app. */
function leadsOut(address: string): boolean {
  if (/^(https?|about):/i.test(address)) return false;
  // Payment pages try their app first, and continue here if it is missing.
  openURL(address).catch(console.warn);
  return true;
}

const styles = StyleSheet.create({
  whole: { flex: 1 },
  over: { ...StyleSheet.absoluteFill, justifyContent: 'center', backgroundColor: '#fff' },
});
