import 'react-native';

/** Props and styles that only the browser build supports. The phone ignores them. */
declare module 'react-native' {
  interface ViewProps {
    'aria-level'?: number;
    'aria-pressed'?: boolean;
    /** Makes the view unreachable for touch, keyboard and screen readers. */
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
    /** The level of a heading: 1 for the page's title, 2 for sections. */
    'aria-level'?: number;
  }
  interface TextStyle {
    /** Breaks a text into lines of similar length. */
    textWrap?: 'balance';
    /** Breaks Chinese text only at spaces, as long as the words fit on a line. */
    wordBreak?: 'keep-all';
    fieldSizing?: 'content' | 'fixed';
    resize?: 'none' | 'vertical';
  }
  interface TextInputProps {
    rows?: number;
  }
}
