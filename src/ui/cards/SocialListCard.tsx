/*
 * Turns a list of contact rows into cells within a section card. Edit mode changes how a row
 * looks: an empty account is highlighted, a value with a slash is split in two, and each row has
 * an accessory. What a press does is left to the parent.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { SocialRow } from '../../shell/commonUtils/views';
import { themeConstants } from '../../theme';
import { memoRow } from '../memoRow';
import { StaticCell } from '../StaticCell';
import { SectionCard } from './SectionCard';
import { sectionStyles } from './sectionStyles';

interface SocialListCardProps {
  title?: string;
  /**
   * The `type` of a row is its React key, so it must not occur twice in a list.
   */
  list: readonly SocialRow[];
  /** The member's own accounts, which can be edited. */
  editMode?: boolean;
  /**
   * Gets the whole row. Its `action` only decides about the accessory here, so rows without one
   * report presses too.
   */
  onPress?: (entry: SocialRow) => void;
}

/** A member's contact details, such as WeChat and phone number. */
export const SocialListCard = memoRow(function SocialListCard(props: SocialListCardProps) {
  const { title = '联系方式', list, editMode, onPress } = props;
  // The highlight depends on the exact text '未填写', so it has to match what the rows are built
  // with.
  return (
    <SectionCard title={title} tailStyle={sectionStyles.space}>
      {list.map((entry, index) => (
        <StaticCell
          key={entry.type}
          icon={entry.icon}
          title={entry.title}
          tail={entry.value ?? undefined}
          tailStyle={editMode && entry.value === '未填写' && styles.missing}
          tailElement={editMode && entry.value?.includes('/') ? <OwnAccount text={entry.value} /> : undefined}
          hasAccessory={editMode || entry.action === 'copy' || entry.action === 'link'}
          hasBottomBorder={index < list.length - 1}
          staticCellStyle={styles.row}
          onPress={() => onPress?.(entry)}
        />
      ))}
    </SectionCard>
  );
});

/** An account with who can see it. If there isn't enough room, only the account is cut off. */
function OwnAccount({ text }: { text: string }) {
  // The last slash counts, since the account may contain some itself: 'a/b/c' becomes 'a/b' and
  // '/c'. The caller has checked that there is one.
  const end = text.lastIndexOf('/');
  return (
    <View style={styles.account}>
      <Text numberOfLines={1} style={[styles.text, styles.address]}>
        {text.slice(0, end)}
      </Text>
      <Text style={[styles.text, styles.audience]}>{text.slice(end)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { height: 44 },
  missing: { color: themeConstants.MAIN_COLOR },
  account: { flexShrink: 1, flexDirection: 'row' },
  address: { flexShrink: 1, textAlign: 'right' },
  audience: { flexShrink: 0 },
  text: { fontSize: themeConstants.TEXT_FONT, lineHeight: 22, color: themeConstants.ASSIST_COLOR },
});
