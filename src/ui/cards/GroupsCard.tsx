/*
 * Lists clubs as rows in a section card, each with an icon for host or member, the name and the
 * number of members. Pressing a row reports the club's id through `onPress`, while `onEdit`
 * belongs to the card as a whole and is handed to `SectionCard`.
 */
import { StyleSheet, Text } from 'react-native';
import hostIcon from '../../image/club_host.png';
import memberIcon from '../../image/club_member.png';
import { phrase } from '../../shell/commonUtils/texts';
import type { MemberRecord } from '../../store/records/member';
import { palette, themeConstants } from '../../theme';
import { memoRow } from '../memoRow';
import { Picture } from '../Picture';
import { Touch } from '../Touch';
import { SectionCard } from './SectionCard';
import { sectionStyles } from './sectionStyles';

interface GroupsCardProps {
  /**
   * If undefined, an empty list takes its place and the card is shown without rows.
   */
  data?: MemberRecord['clubs'];
  isEditMode?: boolean;
  onEdit?: () => void;
  /**
   * Optional: without it, pressing a row does nothing.
   */
  onPress?: (clubId: number) => void;
}

/** The clubs of which a member is part. */
export const GroupsCard = memoRow(function GroupsCard({ data = [], ...props }: GroupsCardProps) {
  return (
    <SectionCard
      title="已加入组织"
      isEditMode={props.isEditMode}
      onPress={props.onEdit}
      tailStyle={sectionStyles.space}
    >
      {data.map(({ id, name, host, total_members: total }) => (
        <Touch key={id} style={styles.row} onPress={() => props.onPress?.(id)}>
          <Picture source={host ? hostIcon : memberIcon} label={host ? '召集人' : ''} />
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <Text style={styles.count}>{phrase`${total}位成员>`}</Text>
        </Touch>
      ))}
    </SectionCard>
  );
});

/**
 * The name takes all the width that the icon and the count leave, so long names are cut and the
 * counts stay at the right edge.
 */
const styles = StyleSheet.create({
  row: { height: 44, flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { flex: 1, fontSize: themeConstants.TEXT_FONT, lineHeight: 22, color: themeConstants.TEXT_COLOR },
  count: { fontSize: themeConstants.SMALLTITLE_FONT, lineHeight: 18, color: palette.caption },
});
