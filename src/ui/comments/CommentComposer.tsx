/*
 * Lets the member type a comment and hands the text to the functions in the route's parameters.
 * The typed text lives in a ref that the field, the submit button and the closing of the page
 * share. Submitting passes it to `comment`, and leaving passes whatever the ref still holds to
 * `keep`.
 */
import { useRef } from 'react';
import { StyleSheet } from 'react-native';
import { GrowingField } from '../../platform/GrowingField';
import { stringIsEmpty } from '../../shell/commonUtils/texts';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { ScreenProps } from '../../shell/navigation';
import { useOnClose } from '../../shell/useOnce';
import { themeConstants } from '../../theme';
import { FormPage } from '../forms/FormPage';
import { SubmitButton } from '../forms/SubmitButton';

/** The page for writing comments and replies. The page that opened it sends the text. */
export function CommentComposer({ navigation, route }: ScreenProps<'IdeaComment' | 'MomentComment'>) {
  const { placeholderText, unsent = '', keep, comment } = route.params;
  // A ref is enough because the field keeps its own text after `defaultValue`, so typing doesn't
  // render the page again.
  const text = useRef(unsent);
  // Reads the ref when it runs, and so gets the latest text rather than the initial one.
  useOnClose(() => keep?.(text.current));

  function submit() {
    // An empty text leaves the page open.
    if (stringIsEmpty(text.current)) return DropDownHolder.showError('', '评论不能为空');
    // The result isn't awaited: the page closes while the text is being sent, and a failure is
    // left to the opener.
    comment(text.current);
    // Must come before `goBack`, or `keep` would store the submitted text as a draft.
    text.current = '';
    navigation.goBack();
  }

  return (
    <FormPage contentStyle={styles.page}>
      <GrowingField
        autoFocus
        aria-label="评论"
        maxLength={200}
        placeholder={placeholderText}
        placeholderTextColor={themeConstants.ASSIST_COLOR}
        defaultValue={unsent}
        onChangeText={(typed) => {
          text.current = typed;
        }}
        style={styles.input}
      />
      <SubmitButton title="发表评论" onPress={submit} />
    </FormPage>
  );
}

const styles = StyleSheet.create({
  page: { paddingHorizontal: 15 },
  input: {
    minHeight: 130,
    marginVertical: 15,
    padding: 12,
    borderRadius: 5,
    fontSize: themeConstants.TEXT_FONT,
    lineHeight: 22,
    textAlignVertical: 'top',
    color: themeConstants.TEXT_COLOR,
    backgroundColor: themeConstants.SELECTABLE_BACK_COLOR,
    outlineWidth: 0,
  },
});
