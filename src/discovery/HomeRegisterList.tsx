/*
 * Lists the inquiries for one jdId, ten to a page, and lets a press open the project or the member
 * behind each. With isMain a row also offers a chat and, if the answer brings form fields, a note
 * about the talk. The screen decides which of these a row may do by passing or omitting its
 * callbacks, and the row draws a button only for a callback it gets.
 */
import { StyleSheet, Text, View } from 'react-native';
import unseen from '../image/need_red.png';
import noCover from '../image/no_cover.png';
import { chatParams } from '../shell/chatContact';
import type { ScreenProps } from '../shell/navigation';
import { fetchJoinHireList } from '../store/actions/profileListActions';
import type { InquiryRecord } from '../store/records/need';
import { palette, themeConstants } from '../theme';
import { Button, ButtonType } from '../ui/Button';
import { ShortAnswer } from '../ui/cards/ShortAnswer';
import { FallbackImage } from '../ui/FallbackImage';
import { RefreshList } from '../ui/lists/RefreshList';
import { usePagedList } from '../ui/lists/usePagedList';
import { memoRow } from '../ui/memoRow';
import { Picture } from '../ui/Picture';
import { RowGap } from '../ui/Separator';
import { Touch } from '../ui/Touch';

/** The members who have offered a project to a member who seeks one. */
export default function HomeRegisterList({ navigation, route }: ScreenProps<'HomeRegisterList'>) {
  const { jdId, isMain } = route.params;
  const { first, listProps } = usePagedList((page) =>
    fetchJoinHireList({ jd_id: jdId, paginate: { page, per: 10 } }),
  );
  // Empty until the first answer is there, and also if it has no form. The note button stays away
  // in both cases.
  const form = first?.form ?? [];

  // Renames contact_user_number, since chatParams takes the member's number as number.
  const chat = ({ contact_user_number: number, name, avatar }: InquiryRecord) =>
    navigation.navigate('Chat', chatParams({ number, name, avatar }));

  /** Opens the offered project, or the member if no project was offered. */
  const open = ({ idea_id: ideaId, user_id: userId }: InquiryRecord) =>
    ideaId ? navigation.navigate('IdeaDetail', { ideaId }) : navigation.navigate('HomeDetail', { userId });

  // Opens the event form with the member of the inquiry already filled in.
  function noteDown({ name, user_id: id }: InquiryRecord) {
    // The first field marked user takes the member. If there is none, form_data stays undefined
    // and the form opens without a prefilled answer.
    const about = form.find((field) => field.user);
    // Joins name and id with a caret, so a member called Lin with the id 7 becomes 'Lin^7'. Both
    // parts are needed in this order by whatever reads the answer back.
    const form_data = about && [{ title: about.title, answer: `${name}^${id}` }];
    navigation.navigate('EventRegister', { type: 'moment', form, form_data });
  }

  return (
    <RefreshList
      {...listProps}
      noDataText="您还没有邀请记录，现在去邀请吧！"
      noMoreTitle="- 已显示全部邀请记录 -"
      ItemSeparatorComponent={RowGap}
      renderItem={({ item }) => (
        <InquiryItem
          inquiry={item}
          onPress={() => open(item)}
          onChat={isMain ? () => chat(item) : undefined}
          onNote={isMain && form.length ? () => noteDown(item) : undefined}
        />
      )}
    />
  );
}

interface InquiryItemProps {
  inquiry: InquiryRecord;
  onPress: () => void;
  /**
   * Omitted unless isMain is set.
   */
  onChat?: () => void;
  /**
   * Omitted unless isMain is set and the form has at least one field.
   */
  onNote?: () => void;
}

const InquiryItem = memoRow(function InquiryItem({ inquiry, onPress, onChat, onNote }: InquiryItemProps) {
  // Missing texts become empty ones. The block with question and answer appears if either has
  // text, and is left out if both are empty.
  const { short_question_one: question = '', short_answer_one: answer = '' } = inquiry;
  // An inquiry without a cover shows the member's avatar, and one without a title shows the name,
  // so a row without a project still presents the person. Only null and undefined fall back this
  // way; an empty string would be used as it is.
  return (
    <View style={styles.row}>
      <Touch style={styles.main} onPress={onPress}>
        <FallbackImage source={{ uri: inquiry.cover ?? inquiry.avatar }} alt={noCover} style={styles.cover} />
        <View style={styles.column}>
          <Text numberOfLines={1} style={styles.title}>
            {inquiry.title ?? inquiry.name}
          </Text>
          {question || answer ? <ShortAnswer stacked question={question} answer={answer} /> : null}
          <Text style={styles.time}>{inquiry.created_at_formatted}</Text>
        </View>
      </Touch>
      <View style={styles.buttons}>
        {onChat ? (
          <Button type={ButtonType.ghost} title="和TA聊聊" buttonStyle={styles.button} onPress={onChat} />
        ) : null}
        {onNote ? (
          <Button
            type={ButtonType.ghost}
            title="+交流印象"
            buttonStyle={[styles.button, styles.note]}
            titleStyle={styles.noteTitle}
            onPress={onNote}
          />
        ) : null}
      </View>
      {inquiry.is_new ? <Picture source={unseen} label="新的邀请" style={styles.unseen} /> : null}
    </View>
  );
});

const { MINITEXT_FONT, ORANGE_COLOR, SUBTITLE_FONT, TEXT_COLOR } = themeConstants;
/**
 * The mark for a new inquiry is positioned absolutely, so it lies over the row's corner and its
 * presence doesn't shift the text or buttons.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', paddingHorizontal: 15, paddingVertical: 20 },
  main: { flex: 1, flexDirection: 'row' },
  cover: { width: 60, height: 60, borderRadius: 5 },
  column: { flex: 1, marginHorizontal: 12, alignItems: 'flex-start', gap: 6 },
  title: { fontSize: SUBTITLE_FONT, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  time: { fontSize: MINITEXT_FONT, lineHeight: 16, color: palette.caption },
  buttons: { gap: 14 },
  button: { width: 76 },
  note: { borderColor: ORANGE_COLOR },
  noteTitle: { color: ORANGE_COLOR },
  unseen: { position: 'absolute', top: 8, right: 8 },
});
