import { WebView } from 'react-native-webview';
import type { WebFrameProps } from './types';

/** A web page inside the app. */
export function WebFrame({ uri, onAddress, takesOver }: WebFrameProps) {
  return (
    <WebView
      source={{ uri }}
      style={{ flex: 1 }}
      startInLoadingState
      onShouldStartLoadWithRequest={({ url }) => !takesOver?.(url)}
      onLoadStart={({ nativeEvent }) => onAddress?.(nativeEvent.url)}
    />
  );
}
