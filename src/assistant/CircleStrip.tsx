/*
 * Renders a foldable strip that takes its circles from the assistant context's sidebar. The head
 * row stays visible in both states and carries the unread total, so new messages show even while
 * the strip is folded. Unfolded, it adds a horizontal row of chips, each of which opens its circle
 * through the context. Each chip draws a small picture from the circle's members and its own
 * unread badge, counted by the same function as the total.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import noAvatar from '../image/no_avatar.png';
import { themeConstants } from '../theme';
import { FallbackImage } from '../ui/FallbackImage';
import { Touch } from '../ui/Touch';
import { useAssistant } from './AssistantContext';
import { assistantStyles, colors } from './assistantStyles';
import { Badge } from './Badge';
import { type AssistantCircle, circlesOf } from './core';
import { useFolding } from './useFolding';

/**
 * Turns whatever the count holds into a number that can be summed. The default covers only
 * undefined; null, NaN, fractions and negative values fail the test and become 0 too, so one bad
 * circle can't spoil the total.
 */
export const unreadOf = ({ unread = 0 }: AssistantCircle) =>
  Number.isSafeInteger(unread) && unread > 0 ? unread : 0;

/** The list of the member's circles below the conversation with the assistant. */
export function CircleStrip() {
  const { state, t, cramped } = useAssistant();
  // The sidebar can be missing here. The empty text therefore tests it as well as the list, so "no
  // circles" is shown only once there is a sidebar to say so.
  const { sidebar } = state;
  const [expanded, toggle] = useFolding();
  const circles = circlesOf(sidebar);
  // Counts active circles only, whereas the unread badge adds up all of them: with two active
  // circles and one draft the folded heading says 2, yet unread messages of the draft still count.
  const recruiting = circles.filter(({ status }) => status === 'active').length;
  return (
    <View style={[styles.strip, cramped && styles.tight]}>
      <Touch expanded={expanded} style={[assistantStyles.row, styles.head]} onPress={toggle}>
        <Text style={assistantStyles.heading}>
          {expanded ? t('circles_heading') : t('circles_recruiting', { count: recruiting })}
        </Text>
        <Badge
          testID="circles-total-unread"
          count={circles.reduce((sum, circle) => sum + unreadOf(circle), 0)}
        />
        <Text style={styles.toggle}>{t(expanded ? 'circle_header_collapse' : 'circle_header_expand')}</Text>
      </Touch>
      {expanded && sidebar && !circles.length ? (
        <Text style={assistantStyles.small}>{t('circles_empty')}</Text>
      ) : null}
      {expanded && circles.length ? (
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.chips}>
          {circles.map((circle) => (
            <Chip key={circle.id} circle={circle} />
          ))}
        </ScrollView>
      ) : null}
      <Text style={[assistantStyles.notice, !cramped && styles.notice]}>{t('ai_notice')}</Text>
    </View>
  );
}

function Chip({ circle }: { circle: AssistantCircle }) {
  const { state, t, openCircle } = useAssistant();
  // An open invitation takes precedence over the circle's status in the chip's last line. Without
  // a sidebar this is undefined and the status is shown.
  const invited = state.sidebar?.invitations.some((one) => one.circle.id === circle.id);
  return (
    <Touch style={styles.chip} onPress={() => openCircle(circle.id)}>
      <View>
        <GroupPicture circle={circle} />
        <Text style={[styles.kind, circle.kind === 'offer' && styles.offer]}>{t(circle.kind)}</Text>
        <Badge corner testID={`circle-unread-${circle.id}`} count={unreadOf(circle)} />
      </View>
      <Text numberOfLines={1} style={styles.name}>
        {circle.title}
      </Text>
      <Text style={assistantStyles.notice}>{t(invited ? 'invitation_pending' : circle.status)}</Text>
    </Touch>
  );
}

/**
 * Four fixed cells of 28 by 28 fill the 56 by 56 picture as a two-by-two grid, however few members
 * there are.
 */
const CELLS = [0, 1, 2, 3];

/**
 * The draft label depends on the member list being empty, not on the circle's status.
 */
function GroupPicture({ circle: { members } }: { circle: AssistantCircle }) {
  const { t } = useAssistant();
  if (!members.length) {
    return (
      <View style={[styles.picture, styles.draft]}>
        <Text style={assistantStyles.small}>{t('draft')}</Text>
      </View>
    );
  }
  return (
    <View style={styles.picture}>
      {CELLS.map((cell) => {
        // Undefined past the end of the list: with three members, cell 3 stays an empty box that
        // keeps the grid's shape.
        const person = members[cell];
        // Two cells fit in a row, so the odd cells 1 and 3 form the right column and get the
        // lighter shade. Cells with an avatar don't use this look.
        const look = [styles.cell, cell % 2 === 1 && styles.oddCell];
        if (person?.avatar_url)
          return (
            <FallbackImage
              key={cell}
              source={{ uri: person.avatar_url }}
              alt={noAvatar}
              style={styles.cell}
            />
          );
        return (
          <View key={cell} style={look}>
            {person ? <Text>{(person.name || t('avatar_fallback')).slice(0, 1)}</Text> : null}
          </View>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  strip: {
    paddingHorizontal: 15,
    paddingVertical: 8,
    borderTopWidth: 1,
    borderTopColor: colors.line,
    backgroundColor: '#fff8e8',
  },
  tight: { paddingVertical: 0, paddingBottom: 4 },
  head: { minHeight: 44 },
  toggle: { marginLeft: 'auto', fontSize: 14, lineHeight: 20, color: colors.small },
  chips: { gap: 18, paddingTop: 8, paddingRight: 10 },
  chip: { width: 76, alignItems: 'center' },
  notice: { marginTop: 10, marginBottom: 4 },
  picture: {
    width: 56,
    height: 56,
    borderRadius: 10,
    overflow: 'hidden',
    flexDirection: 'row',
    flexWrap: 'wrap',
    backgroundColor: '#f3e3c4',
  },
  draft: { alignItems: 'center', justifyContent: 'center' },
  cell: { width: 28, height: 28, alignItems: 'center', justifyContent: 'center' },
  oddCell: { backgroundColor: '#faedd3' },
  kind: {
    position: 'absolute',
    bottom: -9,
    alignSelf: 'center',
    paddingHorizontal: 6,
    borderRadius: 8,
    overflow: 'hidden',
    fontSize: 11,
    lineHeight: 16,
    fontWeight: 'bold',
    color: '#ffffff',
    backgroundColor: colors.small,
  },
  offer: { backgroundColor: '#3d7a5c' },
  name: { maxWidth: 76, marginTop: 12, fontSize: 12, lineHeight: 17, color: themeConstants.TEXT_COLOR },
});
