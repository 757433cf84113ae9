import type { ReactNode, Ref } from 'react';
import {
  type StyleProp,
  StyleSheet,
  Text,
  TextInput,
  type TextInputProps,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { themeConstants } from '../../theme';
import { Touch } from '../Touch';

export type CellConfig = Omit<TextInputProps, 'onChangeText' | 'style'>;

/** The props of all input cells. */
export interface CellProps {
  title?: string;
  required?: boolean;
  /** The cell shows a chosen value and can be tapped. Otherwise it is a text field. */
  isSelector?: boolean;
  selectorValue?: string | number | null;
  /** Props of the text field. A selector only uses the placeholder. */
  config?: CellConfig;
  /** Called with the new text or, on a selector, when it is tapped. */
  onChange?: (text: string) => void;
  /** The text field, for example to remove the focus from it. */
  ref?: Ref<TextInput>;
}

interface CellRowProps extends CellProps {
  style: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** The frame of an input cell. A selector can be tapped anywhere in it. */
export function CellRow({
  title,
  isSelector,
  selectorValue,
  config,
  onChange,
  style,
  children,
}: CellRowProps) {
  if (!isSelector) return <View style={style}>{children}</View>;
  return (
    <Touch
      label={[title, selectorValue || config?.placeholder].filter(Boolean).join(' ')}
      style={style}
      onPress={() => onChange?.('')}
    >
      {children}
    </Touch>
  );
}

interface CellValueProps extends CellProps {
  inputStyle?: StyleProp<TextStyle>;
  selectorTextStyle?: StyleProp<TextStyle>;
}

/** The value of an input cell. */
export function CellValue(props: CellValueProps) {
  const { title, config, selectorValue } = props;
  if (props.isSelector) {
    const empty = selectorValue === undefined || selectorValue === null || selectorValue === '';
    return (
      <Text numberOfLines={1} style={[styles.text, props.selectorTextStyle, empty && styles.placeholder]}>
        {empty ? config?.placeholder : selectorValue}
      </Text>
    );
  }
  return (
    <TextInput
      ref={props.ref}
      aria-label={title ?? config?.placeholder}
      aria-required={props.required}
      placeholderTextColor={themeConstants.DISABLE_COLOR}
      {...config}
      style={[styles.text, styles.input, props.inputStyle]}
      onChangeText={props.onChange}
    />
  );
}

const styles = StyleSheet.create({
  text: {
    flex: 1,
    fontSize: themeConstants.TEXT_FONT,
    lineHeight: 22,
    color: themeConstants.TEXT_COLOR,
  },
  // The browser's default minimum is the width of 20 characters.
  input: { minWidth: 0, height: 44, paddingVertical: 0, outlineWidth: 0 },
  placeholder: { color: themeConstants.DISABLE_COLOR },
});
