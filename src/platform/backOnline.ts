import { AppState } from 'react-native';

/** Calls the listener whenever the network may be there again: here when the member returns to the app. */
export const onBackOnline = (listener: () => void): void =>
  void AppState.addEventListener('change', (state) => state === 'active' && listener());
