/*
 * Draws a registered member as a card: the answered questions of the form on top, then avatar and
 * name, and a tag in the corner if there is one. Everything comes from the registrant record, and
 * a tap is passed on to the owner through onPress.
 */
import { StyleSheet, Text, View } from 'react-native';
import noAvatar from '../../image/no_avatar.png';
import type { RegistrantRecord } from '../../store/records/home';
import { palette, themeConstants } from '../../theme';
import { UserNameRow } from '../../ui/cards/UserNameRow';
import { FallbackImage } from '../../ui/FallbackImage';
import { memoRow } from '../../ui/memoRow';
import { Touch } from '../../ui/Touch';

interface SourceUserCardProps {
  /**
   * The card reads three fields itself and passes the whole record on to UserNameRow.
   */
  registrant: RegistrantRecord;
  onPress: () => void;
}

/** One registered member, with the answers from the form. */
export const SourceUserCard = memoRow(function SourceUserCard({ registrant, onPress }: SourceUserCardProps) {
  // The default covers a record without form data, so the filter below has a list to work on.
  const { avatar, form_data = [], tag } = registrant;
  // Keeps the questions with a truthy answer, so an empty text, 0 and false are dropped along with
  // missing ones. Of the answers 'yes', '' and 0 one row is left. The number left also decides
  // whether a line is drawn above the member, as there is nothing to divide without answers.
  const answers = form_data.filter(({ answer }) => answer);
  return (
    <Touch style={styles.card} onPress={onPress}>
      {answers.map(({ title, answer }) => (
        <View key={title} style={styles.answer}>
          <Text style={styles.question}>{title}</Text>
          <Text style={styles.text}>:</Text>
          <Text style={[styles.text, styles.fill]}>{String(answer)}</Text>
        </View>
      ))}
      <View style={[styles.member, answers.length > 0 && styles.line]}>
        <FallbackImage source={{ uri: avatar }} alt={noAvatar} style={styles.avatar} />
        <View style={styles.fill}>
          <UserNameRow data={registrant} showAccAt nameTextStyle={styles.name} />
        </View>
      </View>
      {tag ? <Text style={styles.tag}>{tag}</Text> : null}
    </Touch>
  );
});

const { LINE_BORDER_COLOR, SUNTEXT_FONT, TEXT_COLOR, WHITE_COLOR } = themeConstants;
/**
 * The card clips its content, so the tag at the top right follows the rounded corner. The avatar's
 * radius is half its side, 12.5 of 25, which makes it a circle.
 */
const styles = StyleSheet.create({
  card: {
    marginHorizontal: 15,
    padding: 15,
    borderRadius: 6,
    overflow: 'hidden',
    backgroundColor: WHITE_COLOR,
  },
  answer: { flexDirection: 'row', marginBottom: 10 },
  question: { width: 70, fontSize: SUNTEXT_FONT, lineHeight: 20, fontWeight: 'bold', color: TEXT_COLOR },
  text: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: palette.inkSoft },
  fill: { flex: 1, marginLeft: 8 },
  member: { flexDirection: 'row', alignItems: 'center' },
  line: { paddingTop: 12, borderTopWidth: 1, borderTopColor: LINE_BORDER_COLOR },
  avatar: { width: 25, height: 25, borderRadius: 12.5 },
  name: { fontSize: SUNTEXT_FONT, lineHeight: 20, fontWeight: 'normal' },
  tag: {
    position: 'absolute',
    top: 0,
    right: 0,
    paddingHorizontal: 8,
    borderBottomLeftRadius: 6,
    fontSize: 11,
    lineHeight: 18,
    color: WHITE_COLOR,
    backgroundColor: '#ff6f4d',
  },
});
