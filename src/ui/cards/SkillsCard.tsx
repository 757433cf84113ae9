/*
 * Puts two rows of tags into a section card. The lists are told apart only by their position in
 * `data`, and a row without tags vanishes together with its title, while the card itself stays.
 */
import { StyleSheet, Text, View } from 'react-native';
import { palette, themeConstants } from '../../theme';
import { memoRow } from '../memoRow';
import { SectionCard } from './SectionCard';
import { sectionStyles } from './sectionStyles';
import { type Tag, TagsView } from './TagsView';

type Tags = readonly Tag[] | null | undefined;

interface SkillsCardProps {
  /** The member's skills, and the people whom the member wants to meet. */
  data: readonly [Tags, Tags];
  isEditMode?: boolean;
  /**
   * Belongs to the edit link in edit mode. Without edit mode, `SectionCard` makes the title line
   * pressable with it.
   */
  onEdit?: () => void;
}

/** Tags for the member's skills and for the people whom the member wants to meet. */
export const SkillsCard = memoRow(function SkillsCard({ data, isEditMode, onEdit }: SkillsCardProps) {
  // Anything but an array gives two undefined lists, which `Row` skips.
  const [skills, wanted] = Array.isArray(data) ? data : [];
  return (
    <SectionCard title="创业标签" isEditMode={isEditMode} onPress={onEdit} tailStyle={sectionStyles.space}>
      <Row title="我擅长" tags={skills} />
      <Row title="想认识" tags={wanted} tagStyle={styles.wanted} />
    </SectionCard>
  );
});

function Row({ title, tags, tagStyle }: { title: string; tags: Tags; tagStyle?: object }) {
  // `TagsView` would also show nothing for an empty list, but the row's title would remain.
  if (!Array.isArray(tags) || !tags.length) return null;
  return (
    <View style={styles.row}>
      <Text style={styles.title}>{title}</Text>
      <TagsView tags={tags} tagsStyle={styles.tags} tagStyle={tagStyle} />
    </View>
  );
}

/**
 * The fixed title width aligns the tags of both rows. Its line height of 26 equals a tag's height:
 * 18 plus a padding of 4 above and below.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', marginTop: 10 },
  title: { width: 58, fontSize: 14, lineHeight: 26, color: palette.inkSoft },
  tags: { flex: 1 },
  wanted: { color: themeConstants.MAIN_COLOR, backgroundColor: themeConstants.BLUE_BACK_COLOR },
});
