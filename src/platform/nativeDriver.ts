/** For `useNativeDriver`: the phone animates without the script's help, the browser can't. */
export const nativeDriver: boolean = true;
