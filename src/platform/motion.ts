import { AccessibilityInfo } from 'react-native';

let reduced = false;
AccessibilityInfo.isReduceMotionEnabled().then((value) => {
  reduced = value;
}, console.warn);
AccessibilityInfo.addEventListener('reduceMotionChanged', (value) => {
  reduced = value;
});

/** Whether the member asked the device for less motion: then only fades remain. */
export const motionReduced = () => reduced;

export { nativeDriver } from './nativeDriver';
