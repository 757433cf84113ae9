/*
 * Lets the member edit the club's last notice and send it to the club. The text starts from the
 * last_broadcasted_message held in the store and is counted against a fixed limit while typing.
 * Sending goes back only on success; after an error the text stays on the screen.
 */
import { useState } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';
import type { ScreenProps } from '../shell/navigation';
import { useAppSelector, useSend } from '../shell/store';
import { composeGroupNotice } from '../store/actions/eventActions';
import { heldClub } from '../store/reducers/eventReducer';
import { palette, themeConstants } from '../theme';
import { FormPage } from '../ui/forms/FormPage';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { useUnsaved } from '../ui/forms/useUnsaved';

/**
 * Caps the input and is also the right-hand number of the counter, so both must come from here.
 */
const MOST = 100;

/** Writes a notice from a club's host to all its members. */
export default function AddEditNotice({ navigation, route }: ScreenProps<'AddEditNotice'>) {
  const { groupId } = route.params;
  const send = useSend();
  const club = useAppSelector(heldClub(groupId));
  // Frozen on the first render, so a later change of the club in the store alters neither the
  // input's default text nor the baseline for unsaved changes. It is empty when the club isn't
  // held or has no notice yet.
  const [last] = useState(club?.last_broadcasted_message ?? '');
  const [message, setMessage] = useState(last);
  useUnsaved(message !== last, navigation);

  async function publish() {
    // An emptied field sends nothing, so a notice can't be cleared from here.
    if (!message) return;
    if (!(await send(composeGroupNotice(groupId, message))).error) navigation.goBack();
  }
  return (
    <FormPage contentStyle={styles.page}>
      <View style={styles.field}>
        <TextInput
          multiline
          aria-label="公告"
          maxLength={MOST}
          defaultValue={last}
          placeholder="加入速配会可及时收到本组织的活动通知哦！并且可以进入本组织的微信群和大家一起交流"
          placeholderTextColor={themeConstants.ASSIST_COLOR}
          onChangeText={setMessage}
          style={styles.input}
        />
        <Text style={styles.counter}>{`${message.length}/${MOST}`}</Text>
      </View>
      {club?.last_broadcasted_at ? (
        <Text style={styles.about}>{`上次公告时间：${club.last_broadcasted_at}`}</Text>
      ) : null}
      {club?.last_broadcasted_by_user ? (
        <Text style={styles.about}>{`公告人：${club.last_broadcasted_by_user}`}</Text>
      ) : null}
      <SubmitButton title="发布并通知其他成员" style={styles.submit} onPress={publish} />
    </FormPage>
  );
}

const { SELECTABLE_BACK_COLOR, SMALLTITLE_FONT, TEXT_COLOR, TEXT_FONT } = themeConstants;
/**
 * The counter takes 8 + 16 = 24 points from the bottom edge; the input's bottom padding of 28
 * keeps the text above it.
 */
const styles = StyleSheet.create({
  page: { paddingHorizontal: 15, paddingTop: 15 },
  field: { height: 125, borderRadius: 5, backgroundColor: SELECTABLE_BACK_COLOR },
  input: {
    flex: 1,
    padding: 12,
    paddingBottom: 28,
    fontSize: TEXT_FONT,
    lineHeight: 22,
    textAlignVertical: 'top',
    color: TEXT_COLOR,
    outlineWidth: 0,
  },
  counter: {
    position: 'absolute',
    right: 10,
    bottom: 8,
    fontSize: 12,
    lineHeight: 16,
    color: palette.caption,
  },
  about: { marginTop: 10, fontSize: SMALLTITLE_FONT, lineHeight: 18, color: palette.caption },
  submit: { marginTop: 100 },
});
