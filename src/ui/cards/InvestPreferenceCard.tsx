/*
 * Shows an investor's preferences as two labelled lines inside a SectionCard. Each field goes
 * through joined, which makes one string of it, and then to Fact, which draws nothing for an empty
 * string. A missing record therefore leaves the card with its title and no lines.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { MemberRecord } from '../../store/records/member';
import { palette, themeConstants } from '../../theme';
import { memoRow } from '../memoRow';
import { SectionCard } from './SectionCard';
import { sectionStyles } from './sectionStyles';

interface InvestPreferenceCardProps {
  data?: MemberRecord['invest_preference'] | null;
  isEditMode?: boolean;
  onEdit?: () => void;
}

/**
 * Falsy entries are dropped before joining, so ['a', '', 'b'] with '/' gives 'a/b' and no doubled
 * separator. A string passes unchanged, and whatever is neither array nor string becomes ''.
 */
const joined = (value: unknown, by: string) =>
  Array.isArray(value) ? value.filter(Boolean).join(by) : typeof value === 'string' ? value : '';

/** The industries and amounts in which an investor is interested. */
export const InvestPreferenceCard = memoRow(function InvestPreferenceCard(props: InvestPreferenceCardProps) {
  const { data, isEditMode, onEdit } = props;
  return (
    <SectionCard title="投资偏好" isEditMode={isEditMode} onPress={onEdit} tailStyle={sectionStyles.space}>
      <Fact title="关注领域:" text={joined(data?.areas, '/')} />
      <Fact title="单笔可投:" text={joined(data?.range, '-')} />
    </SectionCard>
  );
});

function Fact({ title, text }: { title: string; text: string }) {
  if (!text) return null;
  return (
    <View style={styles.fact}>
      <Text style={[styles.text, styles.title]}>{title}</Text>
      <Text style={[styles.text, styles.value]}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  fact: { flexDirection: 'row', gap: 10, paddingVertical: 4 },
  text: { fontSize: themeConstants.TEXT_FONT, lineHeight: 22 },
  title: { color: palette.inkSoft },
  value: { flex: 1, color: themeConstants.TEXT_COLOR },
});
