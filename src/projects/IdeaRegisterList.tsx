/*
 * Lists the people interested in a need, ten per request, each with up to two questions and
 * answers. The list component owns navigation and passes each row its callbacks, so the row only
 * draws an inquiry and reports taps. `isMain` from the route adds a pair of buttons to each row
 * and narrows the member's summary to make room for them.
 */
import { StyleSheet, View } from 'react-native';
import { clipboard } from '../platform/clipboard';
import { alert } from '../platform/dialogs';
import { chatParams } from '../shell/chatContact';
import type { ScreenProps } from '../shell/navigation';
import { fetchJoinHireList } from '../store/actions/profileListActions';
import type { InquiryRecord } from '../store/records/need';
import { themeConstants } from '../theme';
import { Button, ButtonType } from '../ui/Button';
import { ShortAnswer } from '../ui/cards/ShortAnswer';
import { UserSummaryRow } from '../ui/cards/UserSummaryRow';
import { RefreshList } from '../ui/lists/RefreshList';
import { usePagedList } from '../ui/lists/usePagedList';
import { memoRow } from '../ui/memoRow';
import { WideLine } from '../ui/Separator';
import { Touch } from '../ui/Touch';

/** The members who showed interest in a partnership need, with their answers to its questions. */
export default function IdeaRegisterList({ navigation, route }: ScreenProps<'IdeaRegisterList'>) {
  const { jdId, ideaId, isMain } = route.params;
  // `idea_id` is sent only when the route has an `ideaId`; otherwise the key is absent instead of
  // undefined.
  const { listProps } = usePagedList((page) =>
    fetchJoinHireList({ paginate: { page, per: 10 }, jd_id: jdId, ...(ideaId && { idea_id: ideaId }) }),
  );
  // `refreshControl` is set after the spread, so undefined wins over a value that `listProps`
  // might bring along.
  return (
    <RefreshList
      {...listProps}
      refreshControl={undefined}
      noDataText="您还没有邀请记录，现在去邀请吧！"
      noMoreTitle="- 已显示全部想加入的人 -"
      ItemSeparatorComponent={WideLine}
      renderItem={({ item }) => {
        // The contact's user number identifies the member in both targets, the chat and the
        // member's page. It is renamed because both expect it as `number`.
        const { contact_user_number: number, name, avatar } = item;
        return (
          <JoinInquiryItem
            inquiry={item}
            isMain={isMain}
            onChat={() => navigation.navigate('Chat', chatParams({ number, name, avatar }))}
            onMember={() => navigation.push('HomeDetail', { number })}
          />
        );
      }}
    />
  );
}

/**
 * `onMember` serves two places, the summary row and the visit button, so the member's page can be
 * opened even where `isMain` is unset and the buttons are missing.
 */
interface JoinInquiryItemProps {
  inquiry: InquiryRecord;
  isMain?: boolean;
  onChat: () => void;
  onMember: () => void;
}

/**
 * Wrapped once at module level: wrapping it inside the list's render would create a new component
 * type each time and remount the rows.
 */
const JoinInquiryItem = memoRow(function JoinInquiryItem(props: JoinInquiryItemProps) {
  const { inquiry, isMain, onChat, onMember } = props;
  return (
    <View style={styles.row}>
      <UserSummaryRow data={inquiry} containerStyle={isMain && styles.besideButtons} onPress={onMember} />
      <Answer question={inquiry.short_question_one} answer={inquiry.short_answer_one} />
      <Answer question={inquiry.short_question_two} answer={inquiry.short_answer_two} />
      {isMain ? (
        <View style={styles.buttons}>
          <Button type={ButtonType.ghost} title="和TA聊聊" buttonStyle={styles.button} onPress={onChat} />
          <Button
            type={ButtonType.ghost}
            title="+访问主页"
            buttonStyle={[styles.button, styles.visit]}
            titleStyle={styles.visitTitle}
            onPress={onMember}
          />
        </View>
      ) : null}
    </View>
  );
});

/** A tap copies the answer. */
function Answer({ question, answer }: { question?: string; answer?: string }) {
  // Both must be missing for the line to disappear. A question without an answer is still shown,
  // and so is an answer without its question.
  if (!question && !answer) return null;
  // The message waits for the clipboard's result and appears only if that is truthy, so a refused
  // copy isn't announced as done.
  const copy = async () => {
    if (await clipboard.set(answer ?? '')) alert('', `已粘贴:${answer ?? ''}`);
  };
  return (
    <Touch style={styles.line} onPress={copy}>
      <ShortAnswer question={question} answer={answer} />
    </Touch>
  );
}

const { ORANGE_COLOR } = themeConstants;
/**
 * The buttons are positioned absolutely and take no space of their own. They are 80 wide, so the
 * summary's right margin of 90 leaves a gap of 10 beside them.
 */
const styles = StyleSheet.create({
  row: { paddingHorizontal: 15, paddingVertical: 20 },
  besideButtons: { minHeight: 64, marginRight: 90, borderBottomWidth: 0 },
  buttons: { position: 'absolute', top: 16, right: 15, gap: 8 },
  button: { width: 80 },
  visit: { borderColor: ORANGE_COLOR },
  visitTitle: { color: ORANGE_COLOR },
  line: { marginTop: 10 },
});
