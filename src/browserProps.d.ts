import 'react-native';

/** What the browser build understands beyond React Native's own types; the phone ignores it. */
declare module 'react-native' {
  interface ViewProps {
    'aria-level'?: number;
    'aria-pressed'?: boolean;
    /** Out of reach for touch, keyboard and screen readers. */
    inert?: boolean;
    onKeyDown?: (event: {
      nativeEvent: { key: string; shiftKey: boolean; isComposing: boolean };
      preventDefault: () => void;
    }) => void;
    onKeyUp?: () => void;
  }
  interface ViewStyle {
    userSelect?: 'auto' | 'none' | 'text' | 'contain' | 'all';
    touchAction?: 'auto' | 'none' | 'pan-x' | 'pan-y' | 'manipulation';
    overscrollBehaviorY?: 'auto' | 'contain' | 'none';
    scrollSnapType?: 'x mandatory' | 'y mandatory' | 'none';
    scrollSnapAlign?: 'start' | 'center' | 'end';
    animationKeyframes?: Record<string, ViewStyle>;
    animationDuration?: string;
    animationTimingFunction?: string;
    animationIterationCount?: number | 'infinite';
    visibility?: 'visible' | 'hidden';
    contentVisibility?: 'visible' | 'hidden' | 'auto';
  }
  interface TextProps {
    /** Of a heading: 1 names the page, 2 a section. */
    'aria-level'?: number;
  }
  interface TextStyle {
    /** Lines of the same length, for centred texts. */
    textWrap?: 'balance';
    /** Chinese words break only where there is a blank, as long as they fit on a line. */
    wordBreak?: 'keep-all';
    fieldSizing?: 'content' | 'fixed';
    resize?: 'none' | 'vertical';
  }
  interface TextInputProps {
    rows?: number;
  }
}
