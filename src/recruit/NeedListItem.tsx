import { Pressable, StyleSheet, Text, View } from 'react-native';
import fire from '../image/group_place_fire.png';
import type { Navigation } from '../shell/navigation';
import type { JobDescriptionRecord } from '../store/records/need';
import { themeConstants } from '../theme';
import { NeedCard } from '../ui/cards/NeedCard';
import { needTitle } from '../ui/cards/need';
import { UserSummaryRow } from '../ui/cards/UserSummaryRow';
import { memoRow } from '../ui/memoRow';
import { Picture } from '../ui/Picture';

interface NeedListItemProps {
  itemData: JobDescriptionRecord;
  /** Draws the row as a card with the publisher above the need. */
  cardMode?: boolean;
  /** Opens the publisher's page. */
  navigation?: Navigation;
  isEditMode?: boolean;
  noButton?: boolean;
  noBottom?: boolean;
  showAlert?: boolean;
  isAllList?: boolean;
  hideGotoIdea?: boolean;
  /** Called for a tap on any part of the row that has no action of its own. */
  onPress?: () => void;
  onList?: () => void;
  onIdea?: (ideaId: number) => void;
  /** Called for a tap on the title. */
  onEdit?: () => void;
}

/** One need in a list. */
export const NeedListItem = memoRow(function NeedListItem(props: NeedListItemProps) {
  const { itemData: need, cardMode, navigation, onPress, onEdit, ...card } = props;
  // For keyboards and screen readers the title opens the need. If the title has another action, the whole row
  // is a button instead.
  const role = onPress && onEdit ? 'button' : undefined;
  const hasMark = cardMode && need.recruiting;
  return (
    <Pressable
      role={role}
      aria-label={role && needTitle(need)}
      tabIndex={role ? 0 : -1}
      onPress={() => onPress?.()}
      style={[cardMode && styles.card, hasMark && styles.belowMark]}
    >
      {cardMode ? <UserSummaryRow data={need} navigation={navigation} /> : null}
      <NeedCard
        {...card}
        data={need}
        hideMark={cardMode}
        onEdit={onEdit ?? onPress}
        tailStyle={cardMode ? styles.need : styles.row}
      />
      {hasMark ? (
        <View style={styles.mark}>
          <Picture source={fire} style={styles.fire} />
          <Text style={styles.markText}>热招</Text>
        </View>
      ) : null}
    </Pressable>
  );
});

const styles = StyleSheet.create({
  row: { paddingHorizontal: 15 },
  card: {
    marginHorizontal: 15,
    paddingHorizontal: 15,
    paddingTop: 15,
    borderRadius: 10,
    backgroundColor: themeConstants.WHITE_COLOR,
    boxShadow: '0 0 0 1px #f0f2f6, 0 2px 8px rgba(31, 33, 38, 0.05)',
  },
  /** Keeps the time beside the name clear of the mark in the corner. */
  belowMark: { paddingTop: 21 },
  need: { paddingTop: 15, paddingBottom: 15 },
  mark: {
    position: 'absolute',
    top: 0,
    right: 0,
    height: 20,
    paddingHorizontal: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    borderTopRightRadius: 10,
    borderBottomLeftRadius: 10,
    backgroundColor: '#f8e4da',
  },
  fire: { width: 12, height: 12 },
  markText: { fontSize: 11, lineHeight: 18, color: '#a04f2c' },
});
