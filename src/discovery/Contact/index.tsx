/*
 * Loads the receiver, the sender and the templates for one member, lets the user edit or switch
 * the text, and sends it. The loaded record feeds both cards, while the text, its position among
 * the templates and the checkbox live in this page's state. After a successful send, the page may
 * also create a chat message on the device, and then it goes back.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet } from 'react-native';
import { KMEMModule } from '../../platform/KMEMModule';
import { stringIsEmpty } from '../../shell/commonUtils';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { ScreenProps } from '../../shell/navigation';
import { useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { fetchContactInfo, sendIntroToUser } from '../../store/actions/connectionActions';
import type { ContactInfoRecord } from '../../store/records/connection';
import { chatIdOf } from '../../store/records/message';
import { bodyOf } from '../../store/request';
import { EMMessageBodyType } from '../../store/types/imMessageTypes';
import { kindOf } from '../../store/types/messageKinds';
import { themeConstants } from '../../theme';
import { FormPage } from '../../ui/forms/FormPage';
import { SubmitButton } from '../../ui/forms/SubmitButton';
import { LoadingErrorView } from '../../ui/LoadingErrorView';
import { Separator } from '../../ui/Separator';
import { TextButton } from '../../ui/TextButton';
import { ContactTargetHeader } from './ContactTargetHeader';
import { IntroductionMessageCard } from './IntroductionMessageCard';

const { KMMessageBodyTypeIntroduction } = EMMessageBodyType;

/** Writes a speed contact: a short introduction to another member. */
export default function Contact({ navigation, route }: ScreenProps<'Contact'>) {
  const { userId } = route.params;
  const send = useSend();
  // Held by the page, because the store's record may already belong to another receiver.
  const [info, setInfo] = useState<ContactInfoRecord>();
  // Any truthy value counts as a failure, so it can hold an error or just true.
  const [failed, setFailed] = useState<unknown>();
  // An index into the templates followed by the member's own text. A value equal to the number of
  // templates stands for the own text.
  const [template, setTemplate] = useState(0);
  const [content, setContent] = useState('');
  /** The member's own text, which comes after the templates. */
  const [own, setOwn] = useState('');
  const [asTemplate, setAsTemplate] = useState(true);

  // Runs for the first load and again on retry.
  async function load() {
    // Clearing the failure first brings back the loading state, which needs both info and failed
    // to be unset.
    setFailed(undefined);
    const result = await send(fetchContactInfo({ user_id: userId }));
    const answer = bodyOf(result)?.data;
    // Both people are required, because the cards and the sending read their fields without
    // checks.
    const found = answer?.user && answer.sender ? answer : undefined;
    setInfo(found);
    // An answer that lacks one of them may come without an error, and true then still leads to the
    // error view.
    setFailed(found ? undefined : (result.error ?? true));
    setContent(found?.templates?.[0] ?? '');
  }
  useOnce(load);

  // Typed text is kept twice, so that it survives a switch to a template. The index moves behind
  // the last template to match.
  function type(text: string) {
    setContent(text);
    setOwn(text);
    setTemplate(info?.templates?.length ?? 0);
  }

  // With templates A and B and own text C, the order is A, B, C and then A again: at index 2, 3 <
  // 3 is false, so next is 0. Without templates or own text, the content becomes empty.
  function showNextTemplate(templates: string[] = []) {
    const texts = own ? [...templates, own] : templates;
    const next = template + 1 < texts.length ? template + 1 : 0;
    setTemplate(next);
    setContent(texts[next] ?? '');
  }

  async function confirm({ user, sender }: ContactInfoRecord) {
    Keyboard.dismiss();
    if (stringIsEmpty(content)) return DropDownHolder.showError('', '发送内容不能为空');
    const answer = bodyOf(
      await send(sendIntroToUser({ receiver_id: user.id, content, as_template: asTemplate })),
    );
    // Without an answer the page stays open and keeps the text, so it can be sent again.
    if (!answer) return;
    DropDownHolder.showSuccess('', '成功');
    // The chat message is created only if the service asks for it and returns the data with the
    // receiver's number, from which the conversation id is made.
    if (answer.add_to_im && answer.data) {
      KMEMModule.createAndSendMessage({
        conversationId: chatIdOf(answer.data.receiver_number),
        message: kindOf(KMMessageBodyTypeIntroduction).words,
        ext: {
          avatar: sender.avatar,
          nikeName: sender.name,
          receiverAvatar: user.avatar,
          receiverNickName: user.name,
          intr: content,
          type: KMMessageBodyTypeIntroduction,
        },
      });
    }
    navigation.goBack();
  }

  // The inner check on info is needed because JSX children are evaluated before LoadingErrorView
  // can decide whether to show them.
  return (
    <LoadingErrorView loading={!info && !failed} error={failed} loaded={!!info} onRetry={load}>
      {info ? (
        <FormPage>
          <ContactTargetHeader {...info} />
          <Separator />
          <IntroductionMessageCard
            sender={info.sender}
            content={content}
            onChange={type}
            asTemplate={asTemplate}
            onAsTemplate={() => setAsTemplate(!asTemplate)}
            onNextTemplate={() => showNextTemplate(info.templates)}
          />
          <SubmitButton title="确认发送" style={styles.confirm} onPress={() => confirm(info)} />
          {info.total_sent_introductions ? (
            <TextButton
              title={`与TA的极速联系记录(共${info.total_sent_introductions}条)>`}
              buttonStyle={styles.earlier}
              titleStyle={styles.link}
              onPress={() => navigation.navigate('HomeContactHistory', { list: info.sent_introductions })}
            />
          ) : null}
        </FormPage>
      ) : null}
    </LoadingErrorView>
  );
}

const styles = StyleSheet.create({
  confirm: { marginTop: 30 },
  earlier: { minHeight: 44, marginTop: 10, alignSelf: 'center', justifyContent: 'center' },
  link: { fontSize: themeConstants.SMALLTITLE_FONT, lineHeight: 18, color: themeConstants.MAIN_COLOR },
});
