/*
 * Shows the remaining quota as a bar, in a small form for the header and within a card that adds
 * the percentage and buttons. Both forms draw the same `Gauge`, so the bar and its accessibility
 * values can't differ between them. They treat a missing quota differently: the header shows
 * nothing, the card says that it is unavailable.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { AssistantQuota } from '../store/records/assistant';
import { AssistantButton } from './AssistantButton';
import { useAssistant } from './AssistantContext';
import { assistantStyles, colors } from './assistantStyles';

interface GaugeProps {
  quota: AssistantQuota;
  label: string;
  testID?: string;
  small?: boolean;
}

/**
 * `percent` is what is left, not what is used, so the bar shrinks as the quota is spent. It is
 * expected to be from 0 to 100 and is used as it is: 40 fills 40% of the width and is announced as
 * 40. The fill gets a test id only if the gauge has one, so that no id begins with "undefined".
 */
const Gauge = ({ quota: { remaining_percent: percent }, label, testID, small }: GaugeProps) => (
  <View
    role="progressbar"
    aria-label={label}
    aria-valuemin={0}
    aria-valuemax={100}
    aria-valuenow={percent}
    testID={testID}
    style={[styles.gauge, small && styles.small]}
  >
    <View testID={testID && `${testID}-fill`} style={[styles.filled, { width: `${percent}%` }]} />
  </View>
);

/** The quota in the panel's header. */
export function QuotaInline({ quota }: { quota: AssistantQuota | null }) {
  const { t } = useAssistant();
  return quota ? (
    <Gauge small quota={quota} label={t('quota_title')} testID="assistant-header-quota" />
  ) : null;
}

interface QuotaCardProps {
  quota: AssistantQuota | null;
  onPress: () => void;
  onUpgrade: () => void;
}

/** Shows how much of the period's quota is left. */
export function QuotaCard({ quota, onPress, onUpgrade }: QuotaCardProps) {
  const { t } = useAssistant();
  // The upgrade button depends on the plan being exactly `free`. Other plans and a missing quota
  // leave it out, while the details button stays in either case.
  return (
    <View testID="assistant-quota-card" style={[assistantStyles.card, styles.card]}>
      <View style={[assistantStyles.row, styles.head]}>
        <Text style={assistantStyles.heading}>{t('quota_title')}</Text>
        <Text style={assistantStyles.small}>
          {quota ? t('quota_remaining', { count: quota.remaining_percent }) : t('quota_unavailable')}
        </Text>
      </View>
      {quota ? <Gauge quota={quota} label={t('quota_title')} /> : null}
      <AssistantButton title={t('quota_details')} style={styles.link} onPress={onPress} />
      {quota?.plan === 'free' ? (
        <AssistantButton
          title={t('quota_upgrade_more')}
          testID="sidebar-quota-upgrade"
          style={styles.link}
          onPress={onUpgrade}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 10, paddingBottom: 4 },
  head: { justifyContent: 'space-between' },
  gauge: { height: 6, borderRadius: 3, overflow: 'hidden', backgroundColor: '#f3e3c4' },
  small: { width: 60, height: 5, marginLeft: 8 },
  filled: { height: '100%', borderRadius: 3, backgroundColor: colors.main },
  link: { alignSelf: 'flex-start' },
});
