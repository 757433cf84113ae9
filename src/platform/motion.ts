import { AccessibilityInfo } from 'react-native';

let reduced = false;
AccessibilityInfo.isReduceMotionEnabled().then((value) => {
  reduced = value;
}, console.warn);
AccessibilityInfo.addEventListener('reduceMotionChanged', (value) => {
  reduced = value;
});

/** Whether the system is set to reduced motion. The app then only uses fades. */
export const motionReduced = () => reduced;

export { nativeDriver } from './nativeDriver';
