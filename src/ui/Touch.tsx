import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { type Insets, Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { passFocus } from '../platform/focus';
import { swallowRelease } from '../platform/swallowClick';

export interface TouchProps {
  onPress?: () => void;
  onLongPress?: () => void;
  onFocus?: () => void;
  /** Ignores presses without changing the look. */
  disabled?: boolean;
  /** Ignores presses for a moment. Unlike a disabled button, it keeps the keyboard focus. */
  busy?: boolean;
  /** The opacity while pressed. Without it the look doesn't change. */
  dim?: number;
  /** Extends the touch area beyond the edges. Small pictures and texts need 44 points in all. */
  hitSlop?: number | Insets;
  /** The name for screen readers. Needed if the content has no text. */
  label?: string;
  role?: 'button' | 'link' | 'tab' | 'checkbox' | 'radio' | 'switch' | 'menuitem';
  selected?: boolean;
  /** The state of a checkbox, radio button or switch. */
  checked?: boolean;
  /** Whether the part that the element opens is open. */
  expanded?: boolean;
  testID?: string;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

const CHOICES: TouchProps['role'][] = ['checkbox', 'radio', 'switch', 'tab'];

/** The base of everything that can be pressed, by touch, mouse, keyboard or screen reader. */
export function Touch(props: TouchProps) {
  const { disabled, busy, dim = 1, hitSlop, style, children, role = 'button' } = props;
  const view = useRef<View>(null);
  const hasFocus = useRef(false);
  // The browser drops the focus of an element that is disabled or removed.
  useLayoutEffect(() => {
    const { current } = view;
    return () => {
      if (hasFocus.current) passFocus(current);
      hasFocus.current = false;
    };
  }, [disabled]);
  return (
    <Pressable
      ref={view}
      role={role}
      aria-label={props.label}
      aria-selected={role === 'tab' ? props.selected : undefined}
      // Screen readers know a pressed state for buttons, but no selected one.
      aria-pressed={role === 'button' ? props.selected : undefined}
      aria-checked={props.checked}
      aria-expanded={props.expanded}
      aria-busy={busy}
      testID={props.testID}
      disabled={disabled}
      hitSlop={hitSlop}
      // Doesn't pass the event on, because a handler with an optional parameter would take it for that.
      onPress={() => busy || props.onPress?.()}
      onLongPress={
        props.onLongPress && !busy
          ? () => {
              swallowRelease();
              props.onLongPress?.();
            }
          : undefined
      }
      onFocus={() => {
        hasFocus.current = true;
        props.onFocus?.();
      }}
      onBlur={() => {
        hasFocus.current = false;
      }}
      // Browsers only handle the space bar for buttons.
      onKeyDown={(event) => {
        if (event.nativeEvent.key !== ' ' || disabled || busy || !CHOICES.includes(role)) return;
        event.preventDefault();
        props.onPress?.();
      }}
      style={dim === 1 ? style : ({ pressed }) => [style, pressed && { opacity: dim }]}
    >
      {hitSlop === undefined ? null : <View style={[styles.over, beyond(hitSlop)]} />}
      {children}
      {disabled ? <View style={styles.shield} onStartShouldSetResponder={swallow} /> : null}
    </Pressable>
  );
}

/** Keeps the press from a row around a disabled button, to which `Pressable` would pass it. */
const swallow = () => true;

/** Browsers don't support `hitSlop`, so an invisible element extends the touch area. */
function beyond(slop: number | Insets): ViewStyle {
  if (typeof slop === 'number') return { top: -slop, right: -slop, bottom: -slop, left: -slop };
  const { top = 0, right = 0, bottom = 0, left = 0 } = slop;
  return { top: -top, right: -right, bottom: -bottom, left: -left };
}

const over = { position: 'absolute' } as const;
const styles = StyleSheet.create({
  over,
  shield: { ...over, top: 0, right: 0, bottom: 0, left: 0 },
});
