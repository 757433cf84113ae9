import { WebView } from 'react-native-webview';
import type { WebFrameProps } from './types';

/** A web page inside the app. */
export function WebFrame({ uri, onAddress }: WebFrameProps) {
  return (
    <WebView
      source={{ uri }}
      style={{ flex: 1 }}
      startInLoadingState
      onLoadStart={({ nativeEvent }) => onAddress?.(nativeEvent.url)}
    />
  );
}
