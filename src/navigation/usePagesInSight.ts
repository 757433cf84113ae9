import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import { layers } from '../ui/layers/Layer';

const isInFront = () => AppState.currentState !== 'background';

function watchApp(watcher: () => void) {
  const subscription = AppState.addEventListener('change', watcher);
  return () => subscription.remove();
}

/** Whether the pages are visible: the app is in the foreground and no layer covers the whole screen. */
export function usePagesInSight(): boolean {
  const inFront = useSyncExternalStore(watchApp, isInFront, isInFront);
  const covered = useSyncExternalStore(layers.watch, layers.coverScreen, layers.coverScreen);
  return inFront && !covered;
}
