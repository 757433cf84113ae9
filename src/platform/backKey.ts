import { BackHandler } from 'react-native';

let subscription: { remove: () => void } | undefined;

/** Hands the phone's back key over. Called again for each handler, so that ours stays above the navigator's. */
export function listenForBack(goBack: () => boolean, _closeTopLayer: () => boolean): void {
  subscription?.remove();
  subscription = BackHandler.addEventListener('hardwareBackPress', goBack);
}
