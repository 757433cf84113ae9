/*
 * Lets the member type a tag name and hands one tag to the `onItem` callback from the route. While
 * there is text, the list below offers the hot tags whose names contain it, and a tapped row goes
 * straight to `take`. Saving first looks for a tag with exactly this name and sends a request to
 * create one only if there is none. Each successful path ends in `take`, which also leaves the
 * page.
 */
import { useState } from 'react';
import { ActivityIndicator, Keyboard, ScrollView, StyleSheet, Text, TextInput, View } from 'react-native';
import { replaceSpaceNewLine, validateTag } from '../shell/commonUtils';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { ScreenProps } from '../shell/navigation';
import { useAppSelector, useSend } from '../shell/store';
import { createTag } from '../store/actions/profileActions';
import type { SkillRecord } from '../store/records/common';
import { themeConstants } from '../theme';
import { FloatingBackButton } from '../ui/bars/FloatingBackButton';
import { useBusy } from '../ui/forms/useBusy';
import { TextButton } from '../ui/TextButton';
import { Touch } from '../ui/Touch';
import { formStyles } from './formStyles';
import { tagTitle, useTagList } from './tagLists';

/** Finds a tag by name, or creates it. */
export default function AddTag({ navigation, route }: ScreenProps<'AddTag'>) {
  const { mode, onItem } = route.params;
  const send = useSend();
  const all = useAppSelector((state) => state.Profile.hotTags);
  const { tags: chosen } = useTagList(mode);
  const [text, setText] = useState('');
  const [busy, run] = useBusy();

  // Ends the page with a tag. `onItem` gets it before the page goes back, so the caller has been
  // told by the time it is visible again.
  function take(tag: SkillRecord) {
    Keyboard.dismiss();
    onItem(tag);
    navigation.goBack();
  }

  function save() {
    if (!validateTag(text)) return DropDownHolder.showError('提示', '标签为1~5个字符不能包含特殊符号');
    // The comparison is exact, unlike the search in the list below. If only "React" exists, typing
    // "react" doesn't find it and goes on to create a tag. A tag in both lists is taken from the
    // chosen ones, which come first.
    const existing = [...chosen, ...all].find(({ name }) => name === text);
    if (existing) return take(existing);
    run(async () => {
      const { error, payload } = await send(createTag({ name: replaceSpaceNewLine(text) }));
      const tag = payload?.data?.data;
      // If the request fails or its reply has no tag, the page stays open with the text, so that
      // the member can try again.
      if (!error && tag) take(tag);
    });
  }

  // The rows depend on `text`, because each name includes the empty string and an empty field
  // would list all hot tags. With "handled", a tap on a row counts while the keyboard is open; by
  // default the first tap would only close it.
  return (
    <View style={formStyles.page}>
      <FloatingBackButton black onPress={busy ? undefined : navigation.goBack} />
      <View style={styles.bar}>
        <Text role="heading" aria-level={2} maxFontSizeMultiplier={1.3} style={styles.title}>
          {tagTitle(mode)}
        </Text>
        <View style={styles.right}>
          {busy ? (
            <ActivityIndicator size="small" color={themeConstants.MAIN_COLOR} />
          ) : (
            <TextButton
              title="保存"
              largestScale={1.3}
              titleStyle={styles.save}
              buttonStyle={styles.button}
              onPress={save}
            />
          )}
        </View>
      </View>
      <TextInput
        autoFocus
        aria-label="输入自定义标签"
        placeholder="输入自定义标签"
        placeholderTextColor={themeConstants.DISABLE_COLOR}
        returnKeyType="done"
        value={text}
        onChangeText={setText}
        onSubmitEditing={save}
        style={styles.input}
      />
      <ScrollView keyboardShouldPersistTaps="handled">
        {text
          ? all
              .filter(({ name }) => name.includes(text))
              .map((tag) => (
                <Touch key={tag.id} style={styles.row} onPress={() => take(tag)}>
                  <Text style={styles.name}>{tag.name}</Text>
                </Touch>
              ))
          : null}
      </ScrollView>
    </View>
  );
}

const { DIVISION_BACK_COLOR, LINE_BORDER_COLOR, MAIN_COLOR, TEXT_COLOR, TEXT_FONT, TITLE_FONT } =
  themeConstants;
/**
 * `right` is positioned absolutely, so the title stays centred in the whole bar whether the button
 * or the spinner is shown. `outlineWidth` removes the outline that browsers draw around a focused
 * field.
 */
const styles = StyleSheet.create({
  bar: { height: 38, alignItems: 'center', justifyContent: 'center' },
  title: { fontSize: TITLE_FONT, lineHeight: 24, fontWeight: 'bold', color: TEXT_COLOR },
  right: { position: 'absolute', right: 0, minWidth: 58, height: 38, justifyContent: 'center' },
  button: { height: 38, paddingHorizontal: 15, justifyContent: 'center' },
  save: { fontSize: TEXT_FONT, lineHeight: 20, color: MAIN_COLOR },
  input: {
    height: 50,
    marginHorizontal: 15,
    padding: 0,
    borderBottomWidth: 1,
    borderBottomColor: LINE_BORDER_COLOR,
    fontSize: TEXT_FONT,
    color: TEXT_COLOR,
    outlineWidth: 0,
  },
  row: {
    height: 48,
    marginHorizontal: 15,
    justifyContent: 'center',
    borderBottomWidth: 1,
    borderBottomColor: DIVISION_BACK_COLOR,
  },
  name: { fontSize: TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
});
