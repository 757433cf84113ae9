/*
 * Draws a business plan as a row with its name, upload date and reading permission, and a link to
 * its readers below. The row and the link are separate touch areas with separate callbacks; both
 * leave the opening to the parent.
 */
import { StyleSheet, Text, View } from 'react-native';
import pdf from '../../image/pdf_file.png';
import { phrase } from '../../shell/commonUtils/texts';
import type { BusinessPlan } from '../../store/records/idea';
import { palette, themeConstants } from '../../theme';
import { SectionCard } from '../../ui/cards/SectionCard';
import { sectionStyles } from '../../ui/cards/sectionStyles';
import { Picture } from '../../ui/Picture';
import { TextButton } from '../../ui/TextButton';
import { Touch } from '../../ui/Touch';

interface IdeaBPSectionProps {
  data: BusinessPlan;
  onBP: () => void;
  /**
   * Reached only while `total_viewers` is above 0, as the link isn't drawn for a plan that nobody
   * has read.
   */
  onVisitor: () => void;
}

/** The business plan and who has read it. */
export const IdeaBPSection = ({ data, onBP, onVisitor }: IdeaBPSectionProps) => (
  <SectionCard title="项目BP" tailStyle={sectionStyles.space}>
    <Touch style={styles.row} onPress={onBP}>
      <Picture source={pdf} />
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {data.name}
        </Text>
        <Text style={styles.fact}>{phrase`上传日期：${data.created_at_formatted}`}</Text>
        <Text style={styles.fact}>{phrase`查看权限：${data.permission_formatted}`}</Text>
      </View>
    </Touch>
    {data.total_viewers > 0 ? (
      <TextButton
        title={phrase`${data.total_viewers}人已查看 >`}
        titleStyle={styles.viewers}
        onPress={onVisitor}
      />
    ) : null}
  </SectionCard>
);

const { MAIN_COLOR, MINITEXT_FONT, SMALLTITLE_FONT, TEXT_COLOR, TEXT_FONT } = themeConstants;
/**
 * `flex: 1` gives the texts the width left beside the icon, so a long name is cut to its one line
 * instead of widening the row.
 */
const styles = StyleSheet.create({
  row: { minHeight: 70, flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1, gap: 1 },
  name: { fontSize: TEXT_FONT, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  fact: { fontSize: MINITEXT_FONT, lineHeight: 18, color: palette.inkSoft },
  viewers: { fontSize: SMALLTITLE_FONT, lineHeight: 24, color: MAIN_COLOR, textAlign: 'right' },
});
