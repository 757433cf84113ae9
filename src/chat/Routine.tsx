/*
 * Lists the quick replies with a button to delete each, and a field to add another. Only the text
 * being typed is kept here; the replies come from useRoutines. Adding and deleting both pass a
 * whole new array to saveRoutines, which updates the store and the device, and the store brings
 * the new list back to this page.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, Text, View } from 'react-native';
import remove from '../image/small_delete.png';
import add from '../image/small_plus.png';
import { alert } from '../platform/dialogs';
import { GrowingField } from '../platform/GrowingField';
import { DropDownHolder } from '../shell/DropDownHolder';
import { themeConstants } from '../theme';
import { FormPage } from '../ui/forms/FormPage';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { ImageButton } from '../ui/ImageButton';
import { Picture } from '../ui/Picture';
import { saveRoutines, useRoutines } from './quickReplies';

/** The page on which the member adds and deletes quick replies. */
export default function Routine() {
  // Until the saved replies are loaded, the page shows only the field for a new one.
  const routines = useRoutines() ?? [];
  const [text, setText] = useState('');

  function onAdd() {
    Keyboard.dismiss();
    // The trimmed text serves only for the checks. With "OK" in the list, " OK " counts as the
    // same and is refused, and blanks alone add nothing. What gets saved is the text as typed.
    const words = text.trim();
    if (!words) return;
    if (routines.some((known) => known.trim() === words))
      return DropDownHolder.showError('', '不能重复添加同一个');
    // Put in front to keep the newest first.
    saveRoutines([text, ...routines]);
    setText('');
  }

  const onRemove = (reply: string) =>
    alert(
      null,
      '是否确定要删除该回复？',
      [
        { text: '取消', style: 'cancel' },
        {
          text: '确定',
          style: 'destructive',
          // Matches the exact text, because a reply has no other id. The row keys rely on the
          // same, so two equal replies must not enter the list.
          onPress: () => saveRoutines(routines.filter((known) => known !== reply)),
        },
      ],
      { cancelable: false },
    );

  return (
    <FormPage>
      {routines.map((reply) => (
        <View key={reply} style={styles.row}>
          <ImageButton
            image={remove}
            label={`删除：${reply}`}
            imageStyle={styles.icon}
            onPress={() => onRemove(reply)}
          />
          <Text style={styles.text}>{reply}</Text>
        </View>
      ))}
      <View style={styles.row}>
        <Picture source={add} style={styles.icon} />
        <GrowingField
          aria-label="新的快捷回复"
          maxLength={100}
          value={text}
          placeholder="您可以添加常用的回复语，请控制在100字以内哦 "
          placeholderTextColor={themeConstants.DISABLE_COLOR}
          style={[styles.text, styles.field]}
          onChangeText={setText}
        />
      </View>
      <SubmitButton title="添加" style={styles.add} onPress={onAdd} />
    </FormPage>
  );
}

const { DIVISION_BACK_COLOR, TEXT_COLOR, TEXT_FONT } = themeConstants;
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginHorizontal: 15,
    paddingVertical: 14,
    borderBottomWidth: 1,
    borderBottomColor: DIVISION_BACK_COLOR,
  },
  icon: { width: 20, height: 20 },
  text: { flex: 1, fontSize: TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
  field: { minHeight: 44, padding: 0, paddingVertical: 11 },
  add: { marginTop: 20 },
});
