/*
 * Slides a panel with one or two columns open when it mounts, and shut again before it reports a
 * final choice. One animated value, `shown`, runs from 0 to 1 and drives both the height of the
 * panel and the darkness behind it. Picking an option that has its own values reports at once and
 * leaves the panel open; the parent must then pass that key back as `selectedFirst` for the second
 * column to fill. The panel never removes itself, so the parent unmounts it once the closing
 * callback has run.
 */
import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import { Animated, Easing, ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { NAVIGATION_BAR_HEIGHT, screenWidth } from '../../shell/commonUtils/metrics';
import { useOnce } from '../../shell/useOnce';
import { themeConstants } from '../../theme';
import { TextButton } from '../TextButton';

/** An option, or an option of the first column with its options in the second. */
export type Choice = string | { key: string; values: readonly string[] };

export interface DropdownSelectorHandle {
  /** Closes the panel without a choice. `after` is called when the animation has ended. */
  close(after?: () => void): void;
}

interface DropdownSelectorProps {
  ref?: Ref<DropdownSelectorHandle>;
  data: readonly Choice[];
  /** The option that removes the filter. */
  defaultOption: string;
  selectedFirst?: string;
  selectedSecond?: string;
  /** `final` is true when the panel has closed. Otherwise the second column waits for a choice. */
  onSelecteFirst?: (value: string, final?: boolean) => void;
  /**
   * Only called after the panel has closed, so `final` is true here.
   */
  onSelecteSecond?: (value: string, final?: boolean) => void;
  /** Shows only one column. */
  singleSelector?: boolean;
  /**
   * Applied last, so it can override the position of the container.
   */
  customizedStyles?: StyleProp<ViewStyle>;
}

/** The panel with a filter's options. It closes before it reports the final choice. */
export function DropdownSelector(props: DropdownSelectorProps) {
  const { data, defaultOption, selectedFirst, selectedSecond, onSelecteFirst, onSelecteSecond } = props;
  const [shown] = useState(() => new Animated.Value(0));
  const second = useRef<ScrollView>(null);
  // A ref, so that it counts at once, before any render. It is never set back: an instance closes
  // once, and a second press during the animation is dropped together with its callback, so a
  // choice isn't reported twice.
  const closing = useRef(false);

  // `after` is skipped if the animation is interrupted. The native driver can't animate height or
  // background colour, so it stays off.
  const move = (toValue: number, after?: () => void) =>
    Animated.timing(shown, {
      toValue,
      duration: 250,
      easing: Easing.linear,
      useNativeDriver: false,
    }).start(({ finished }) => finished && after?.());
  const close = (after?: () => void) => {
    if (closing.current) return;
    closing.current = true;
    move(0, after);
  };
  useOnce(() => move(1));
  useImperativeHandle(props.ref, () => ({ close }));

  // An option with values is only reported, and the panel stays open. A plain string closes the
  // panel first and is then reported as final. The default option does nothing if there is no
  // `onSelecteFirst` to receive it.
  const pickFirst = (choice: Choice) => {
    // The second column may be about to get other values, so it starts at the top again.
    second.current?.scrollTo({ y: 0, animated: true });
    if (typeof choice !== 'string') onSelecteFirst?.(choice.key);
    else if (onSelecteFirst || choice !== defaultOption) close(() => onSelecteFirst?.(choice, true));
  };

  // The text is also the key, so texts must be unique within a column, the default option
  // included.
  const item = (text: string, selected: boolean, onPress: () => void) => (
    <TextButton
      key={text}
      title={text}
      buttonStyle={styles.item}
      titleStyle={[styles.text, selected && styles.selected]}
      onPress={onPress}
    />
  );
  // Undefined if the selected option is a plain string, which leaves the second column empty.
  const chosen = data.find((choice) => typeof choice !== 'string' && choice.key === selectedFirst);
  // One row of 50 for each option and one for the default: 5 options give 300. From 9 options on
  // the limit of 470 applies and the column scrolls. The length of the second column doesn't
  // count.
  const height = Math.min(50 * data.length + 50, 470);
  return (
    <Animated.View
      style={[
        styles.container,
        {
          backgroundColor: shown.interpolate({
            inputRange: [0, 1],
            outputRange: ['rgba(0, 0, 0, 0)', 'rgba(0, 0, 0, 0.3)'],
          }),
        },
        props.customizedStyles,
      ]}
    >
      <Animated.View
        style={[
          styles.panel,
          { height: shown.interpolate({ inputRange: [0, 1], outputRange: [0, height] }) },
        ]}
      >
        <ScrollView style={styles.column} showsVerticalScrollIndicator={false}>
          {[defaultOption, ...data].map((choice) => {
            const text = typeof choice === 'string' ? choice : choice.key;
            return item(text, text === selectedFirst, () => pickFirst(choice));
          })}
        </ScrollView>
        {props.singleSelector ? null : (
          <ScrollView
            ref={second}
            style={[styles.column, styles.second]}
            showsVerticalScrollIndicator={false}
          >
            {typeof chosen === 'object' && selectedFirst !== defaultOption
              ? chosen.values.map((value) =>
                  item(value, value === selectedSecond, () => close(() => onSelecteSecond?.(value, true))),
                )
              : null}
          </ScrollView>
        )}
        <View />
      </Animated.View>
    </Animated.View>
  );
}

const { TEXT_COLOR, TEXT_FONT, MAIN_COLOR, WHITE_COLOR } = themeConstants;
const styles = StyleSheet.create({
  container: { position: 'absolute', top: NAVIGATION_BAR_HEIGHT + 48, zIndex: 10, width: '100%' },
  panel: {
    width: '100%',
    paddingHorizontal: 30,
    flexDirection: 'row',
    overflow: 'hidden',
    backgroundColor: WHITE_COLOR,
  },
  column: { flexGrow: 0, width: 100, maxHeight: 1.12 * screenWidth },
  second: { marginLeft: 25 },
  item: { minHeight: 50, justifyContent: 'center' },
  text: { fontSize: TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
  selected: { color: MAIN_COLOR },
});
