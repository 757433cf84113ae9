/*
 * Shows a back button beside a text field that the parent controls. Each edit goes out through
 * `onChange` and has to come back as `currentQuery`, while the search key hands the text to
 * `onSubmit`; the bar itself stores nothing.
 */
import { StyleSheet, TextInput, View } from 'react-native';
import back from '../../image/navigation_back_black.png';
import { themeConstants } from '../../theme';
import { Picture } from '../Picture';
import { Touch } from '../Touch';

interface SearchNavigationBarProps {
  /** The text in the field. */
  currentQuery?: string;
  /** Shown while the field is empty. */
  topSearch?: string;
  autoFocus?: boolean;
  onBack: () => void;
  onChange: (text: string) => void;
  /**
   * Gets the text from the native event, and it can be empty. The placeholder is never submitted:
   * with `topSearch` shown in an empty field, this still receives an empty string.
   */
  onSubmit: (text: string) => void;
}

/** The bar of every search page, with a back button and the search field. */
export function SearchNavigationBar(props: SearchNavigationBarProps) {
  return (
    <View style={styles.bar}>
      <Touch label="返回" style={styles.back} onPress={props.onBack}>
        <Picture source={back} style={styles.arrow} />
      </Touch>
      <TextInput
        aria-label="搜索"
        inputMode="search"
        returnKeyType="search"
        autoFocus={props.autoFocus}
        value={props.currentQuery}
        placeholder={props.topSearch || '请输入要搜索的内容'}
        placeholderTextColor={themeConstants.DISABLE_COLOR}
        onChangeText={props.onChange}
        onSubmitEditing={({ nativeEvent }) => props.onSubmit(nativeEvent.text)}
        style={styles.field}
      />
    </View>
  );
}

/**
 * The field's side margins of -4.5 cancel its white border, so the visible part still starts 15
 * after the arrow and ends 15 before the bar's edge.
 */
const styles = StyleSheet.create({
  bar: {
    width: '100%',
    height: 44,
    paddingRight: 15,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: themeConstants.WHITE_COLOR,
  },
  back: { height: 44, paddingHorizontal: 15, justifyContent: 'center' },
  arrow: { width: 22, height: 22 },
  field: {
    flex: 1,
    minWidth: 0,
    // The visible field is 35 high. The white border extends its touch area.
    height: 44,
    borderWidth: 4.5,
    borderColor: themeConstants.WHITE_COLOR,
    marginHorizontal: -4.5,
    paddingVertical: 0,
    paddingHorizontal: 15,
    borderRadius: 22,
    fontSize: themeConstants.SUNTEXT_FONT,
    color: themeConstants.TEXT_COLOR,
    backgroundColor: themeConstants.GRAY_BACK_COLOR,
  },
});
