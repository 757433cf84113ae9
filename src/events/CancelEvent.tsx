/*
 * Collects a reason and an optional remark, sends the cancellation and, if that succeeds, calls
 * callBack and goes back. The selectable reasons come with the route, so this screen loads nothing
 * itself. After an error it stays open with the input intact.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import { cancelEvent } from '../store/actions/eventActions';
import { FormPage } from '../ui/forms/FormPage';
import { ReportReasonSelector } from '../ui/forms/ReportReasonSelector';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { TextAreaCell } from '../ui/forms/TextAreaCell';
import { Separator } from '../ui/Separator';

/** Asks the organiser for the reason and cancels the event. */
export default function CancelEvent({ navigation, route }: ScreenProps<'CancelEvent'>) {
  const [{ eventId, reasons = [], callBack }] = useState(route.params);
  const send = useSend();
  // The first reason is the starting value; with an empty list it is undefined and the request
  // goes out without a reason.
  const [reason, setReason] = useState(reasons[0]);
  const [description, setDescription] = useState('');

  async function cancel() {
    Keyboard.dismiss();
    const extra = description.trim();
    // Empty values are left out instead of being sent as empty strings: a remark of two spaces
    // trims to nothing, so the body holds just the reason.
    const { error } = await send(
      cancelEvent(eventId, { ...(reason && { reason }), ...(extra && { extra }) }),
    );
    if (error) return;
    callBack?.();
    navigation.goBack();
  }
  return (
    <FormPage>
      <ReportReasonSelector title="请选择取消原因" reports={reasons} onPress={setReason} />
      <Separator />
      <View style={styles.note}>
        <TextAreaCell
          title="补充说明"
          maxLength={100}
          placeholder="请说明您取消活动的原因，多次无故取消活动，将被限制发布活动的资格哦"
          onChangeText={setDescription}
        />
      </View>
      <SubmitButton title="取消活动" style={styles.submit} onPress={cancel} />
    </FormPage>
  );
}

const styles = StyleSheet.create({
  note: { paddingHorizontal: 15 },
  submit: { marginTop: 40 },
});
