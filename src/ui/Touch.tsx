import type { ReactNode } from 'react';
import { type Insets, Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { swallowRelease } from '../platform/swallowClick';

export interface TouchProps {
  onPress?: () => void;
  onLongPress?: () => void;
  onFocus?: () => void;
  /** Swallows presses; the look stays as it is. */
  disabled?: boolean;
  /** Swallows presses for a moment, but keeps the focus, which a disabled button loses. */
  busy?: boolean;
  /** Opacity while pressed; most of the kit keeps its look. */
  dim?: number;
  /** How far beyond its edges it can be pressed: small pictures and texts need 44 points in all. */
  hitSlop?: number | Insets;
  /** Needed where the content has no words of its own. */
  label?: string;
  role?: 'button' | 'link' | 'tab' | 'checkbox' | 'radio' | 'switch' | 'menuitem';
  selected?: boolean;
  /** For a checkbox, radio or switch. */
  checked?: boolean;
  /** For the head of something that opens under it. */
  expanded?: boolean;
  testID?: string;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

const CHOICES: TouchProps['role'][] = ['checkbox', 'radio', 'switch', 'tab'];

/** Whatever can be pressed: one place for touch, mouse, keyboard and screen reader. */
export function Touch(props: TouchProps) {
  const { disabled, busy, dim = 1, hitSlop, style, children, role = 'button' } = props;
  return (
    <Pressable
      role={role}
      aria-label={props.label}
      aria-selected={role === 'tab' ? props.selected : undefined}
      // Screen readers know pressed buttons, not selected ones.
      aria-pressed={role === 'button' ? props.selected : undefined}
      aria-checked={props.checked}
      aria-expanded={props.expanded}
      aria-busy={busy}
      testID={props.testID}
      disabled={disabled}
      hitSlop={hitSlop}
      // Drops the event: a handler with an optional parameter must not receive it.
      onPress={() => busy || props.onPress?.()}
      onLongPress={
        props.onLongPress && !busy
          ? () => {
              swallowRelease();
              props.onLongPress?.();
            }
          : undefined
      }
      onFocus={props.onFocus}
      // Buttons take the space bar by themselves.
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

/** A disabled `Pressable` would hand the press on to the row around it. */
const swallow = () => true;

/** The browser knows no `hitSlop`; there an empty block reaches out instead. */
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
