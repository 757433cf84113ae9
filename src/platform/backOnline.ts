import { AppState } from 'react-native';

/**
 * Calls the listener when the network may be available again, which on phones is when the member returns to the
 * app.
 */
export const onBackOnline = (listener: () => void): void =>
  void AppState.addEventListener('change', (state) => state === 'active' && listener());
