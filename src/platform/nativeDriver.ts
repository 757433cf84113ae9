/** The value for `useNativeDriver`: phones can animate without JavaScript, browsers can't. */
export const nativeDriver: boolean = true;
