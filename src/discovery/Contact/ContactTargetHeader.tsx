/*
 * Renders the top of the speed contact form from the record that the page has loaded: who will
 * receive the text, and a row of channels marked as on or off. It holds no state and sends
 * nothing. The last visit and the slogan appear only if the record has them.
 */
import { StyleSheet, Text, View } from 'react-native';
import noAvatar from '../../image/no_avatar.png';
import type { ContactInfoRecord } from '../../store/records/connection';
import { palette, themeConstants } from '../../theme';
import { UserNameRow } from '../../ui/cards/UserNameRow';
import { FallbackImage } from '../../ui/FallbackImage';

/**
 * The page spreads its whole record into this component, but only these two fields are read.
 */
type ContactTargetHeaderProps = Pick<ContactInfoRecord, 'user' | 'alert_preferences'>;

/** The receiver of a speed contact, and the channels that announce it. */
export function ContactTargetHeader({ user, alert_preferences = [] }: ContactTargetHeaderProps) {
  // The in-app channel comes first and counts as on, so the row has an entry even without
  // preferences. One preference with status false gives two entries, a filled dot and then a
  // hollow one. The content serves as the key, so it must be unique.
  const ways = [{ content: 'APP内提醒', status: true }, ...alert_preferences];
  return (
    <View style={styles.header}>
      <View style={styles.member}>
        <FallbackImage source={{ uri: user.avatar }} alt={noAvatar} style={styles.avatar} />
        <View style={styles.names}>
          <UserNameRow data={user} />
          {user.last_accessed_at ? (
            <Text style={styles.visit}>{`最近活跃：${user.last_accessed_at}`}</Text>
          ) : null}
        </View>
      </View>
      {user.slogan ? <Text style={styles.slogan}>{`“${user.slogan}”`}</Text> : null}
      <View style={styles.ways}>
        {ways.map(({ content, status }) => (
          <Text
            key={content}
            role="img"
            aria-label={`${content}，${status ? '已开启' : '未开启'}`}
            style={[styles.way, !status && styles.off]}
          >
            <Text style={status && styles.dot}>{status ? '● ' : '○ '}</Text>
            {content}
          </Text>
        ))}
      </View>
    </View>
  );
}

const { DISABLE_COLOR, MAIN_COLOR, MINITEXT_FONT, SMALLTITLE_FONT, TEXT_COLOR, TEXT_FONT } = themeConstants;
/**
 * The off colour comes after the base style in the array and so wins over it. A hollow dot has no
 * colour of its own and inherits that of the surrounding text.
 */
const styles = StyleSheet.create({
  header: { paddingHorizontal: 15, paddingVertical: 20 },
  member: { flexDirection: 'row', alignItems: 'center' },
  avatar: { width: 45, height: 45, borderRadius: 22.5 },
  names: { flex: 1, marginLeft: 15, gap: 3 },
  visit: { fontSize: MINITEXT_FONT, lineHeight: 16, color: palette.caption },
  slogan: { marginTop: 15, fontSize: TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
  ways: { marginTop: 15, flexDirection: 'row', flexWrap: 'wrap', columnGap: 20, rowGap: 4 },
  way: { fontSize: SMALLTITLE_FONT, lineHeight: 18, color: palette.inkSoft },
  dot: { color: MAIN_COLOR },
  off: { color: DISABLE_COLOR },
});
