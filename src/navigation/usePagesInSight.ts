import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import { layers } from '../ui/layers/Layer';

const isInFront = () => AppState.currentState !== 'background';

function watchApp(watcher: () => void) {
  const subscription = AppState.addEventListener('change', watcher);
  return () => subscription.remove();
}

/** Whether the pages can be seen: the app is in front, and no layer covers the screen. */
export function usePagesInSight(): boolean {
  const inFront = useSyncExternalStore(watchApp, isInFront, isInFront);
  const covered = useSyncExternalStore(layers.watch, layers.coverScreen, layers.coverScreen);
  return inFront && !covered;
}
