import { BackHandler } from 'react-native';

let subscription: { remove: () => void } | undefined;

/**
 * Listens for the phone's back key. Called again for each new handler, so that this listener is always the
 * latest and comes first.
 */
export function listenForBack(goBack: () => boolean, _closeTopLayer: () => boolean): void {
  subscription?.remove();
  subscription = BackHandler.addEventListener('hardwareBackPress', goBack);
}
