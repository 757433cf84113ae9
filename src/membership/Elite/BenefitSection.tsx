/*
 * Draws one section of the membership page as a table with a column for free members and one for
 * paying ones. The page sets the labels, how many rows a folded table shows and whether it starts
 * open; the section brings the rows. After that, each section folds and unfolds by its own state.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { MembershipPage } from '../../store/records/payment';
import { listOf } from '../../store/request';
import { themeConstants } from '../../theme';
import { Touch } from '../../ui/Touch';
import { night } from './centre';
import { previewRows, startsOpen } from './membershipPage';

interface BenefitSectionProps {
  page: MembershipPage;
  section: MembershipPage['sections'][number];
  /** Id of the benefit to highlight, because the member came for it. */
  marked?: string;
}

/** A table of benefits that compares free members with paying ones. */
export function BenefitSection({ page, section, marked }: BenefitSectionProps) {
  // Asked only on the first render, so a page that is loaded again doesn't undo the member's
  // folding.
  const [open, setOpen] = useState(() => startsOpen(page));
  const few = previewRows(page);
  const rows = listOf(section.rows);
  // With a preview of 3, a table of 3 rows is shown whole and gets no toggle, while one of 5 shows
  // 3 rows until it is opened. An undefined end makes slice return all rows.
  const long = rows.length > few;
  // The Chinese labels stand in when the page has no collapse settings or leaves a label out.
  const { collapse_label = '收起', expand_label = '更多权益' } = page.collapse ?? {};
  return (
    <View style={styles.card}>
      <Text role="heading" aria-level={2} style={styles.title}>
        {section.title}
      </Text>
      <View style={styles.heads}>
        <View style={styles.benefit} />
        <Text style={[styles.head, styles.free]}>{page.free_label}</Text>
        <Text style={[styles.head, styles.member]}>{page.member_label}</Text>
      </View>
      {rows.slice(0, long && !open ? few : undefined).map(({ id, title, free, member }) => {
        // Gives false for the other rows, which React Native skips in a list of styles. Without a
        // marked id, no row matches.
        const bold = id === marked && styles.bold;
        return (
          <View key={id} style={[styles.row, id === marked && styles.marked]}>
            <Text style={[styles.text, styles.benefit, bold]}>{title}</Text>
            <Text style={[styles.text, styles.free]}>{free}</Text>
            <Text style={[styles.text, styles.member, bold]}>{member}</Text>
          </View>
        );
      })}
      {long ? (
        <Touch expanded={open} dim={0.7} style={styles.toggle} onPress={() => setOpen(!open)}>
          <Text style={styles.toggleText}>{open ? `${collapse_label} ⌃` : `${expand_label} ⌄`}</Text>
        </Touch>
      ) : null}
      {section.note ? <Text style={styles.note}>{section.note}</Text> : null}
    </View>
  );
}

const { BLACK_BACK_COLOR, LIGHT_COLOR, YELLOW_BACK_COLOR } = themeConstants;
/**
 * The heads and the rows share the flex values 1.4, 1 and 1.5, the gap and the side padding, so
 * that the columns line up; change them in both. The column styles also carry the colour and must
 * come after head or text in the list to take effect.
 */
const styles = StyleSheet.create({
  card: { marginBottom: 12, paddingVertical: 15, borderRadius: 10, backgroundColor: BLACK_BACK_COLOR },
  title: { marginHorizontal: 15, fontSize: 16, lineHeight: 22, fontWeight: 'bold', color: night.title },
  heads: { flexDirection: 'row', paddingHorizontal: 15, gap: 8 },
  head: { fontSize: 12, lineHeight: 18, color: night.plain },
  row: {
    minHeight: 40,
    paddingVertical: 8,
    paddingHorizontal: 15,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  marked: { backgroundColor: night.mark },
  text: { fontSize: 14, lineHeight: 20 },
  bold: { fontWeight: 'bold' },
  benefit: { flex: 1.4, color: night.title },
  free: { flex: 1, color: night.plain },
  member: { flex: 1.5, color: night.accent },
  toggle: { alignSelf: 'center', minHeight: 44, paddingHorizontal: 20, justifyContent: 'center' },
  toggleText: { fontSize: 13, lineHeight: 18, color: YELLOW_BACK_COLOR },
  note: { marginHorizontal: 15, fontSize: 12, lineHeight: 16, color: LIGHT_COLOR },
});
