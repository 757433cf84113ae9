/*
 * Draws the membership centre from a page description: a bar, a lead that depends on where the
 * member came from, the benefit tables, the plans and a buy button. The entry leads to its text,
 * that text may name a benefit, and the benefit fills the comparison at the top and is highlighted
 * in the tables. The selected product leads to a plan in the same way, which decides about the
 * retry row and the button's title. The component holds no state; choices and actions go through
 * the props.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { bottomSafeHeight } from '../../shell/commonUtils/metrics';
import { useHeader } from '../../shell/navigation';
import type { MembershipPage } from '../../store/records/payment';
import { palette, themeConstants } from '../../theme';
import { RoundButton } from '../../ui/RoundButton';
import { TextButton } from '../../ui/TextButton';
import { BackArrow } from './BackArrow';
import { BenefitSection } from './BenefitSection';
import { type Centre, night } from './centre';
import { benefitOf, entryOf, planOf } from './membershipPage';
import { Plans } from './Plans';

/**
 * Adds the page and its loading state to the props that the centre passes along, such as the
 * products, the selection and the handlers.
 */
interface ConfiguredPageProps extends Centre {
  page: MembershipPage;
  /**
   * Key by which entryOf finds the text for the way the member came in.
   */
  entry: string;
  /**
   * Turns off the retry button and dims it while a load is running.
   */
  loading: boolean;
  /**
   * Called from the row that appears when no plan fits the selection.
   */
  onRetry: () => void;
}

/** The membership centre with the texts and plans that the service defines. */
export function ConfiguredPage({ page, entry, loading, onRetry, ...centre }: ConfiguredPageProps) {
  // Only the values used repeatedly are taken out; the handlers for back and history are read from
  // centre itself.
  const { selected, products, onSelect, onBuy } = centre;
  // An entry without a match leaves this undefined. The tag then disappears, and the headline
  // stays empty unless a benefit is found.
  const about = entryOf(page, entry);
  // With a benefit, the free and paid values stand side by side; without one, the headline takes
  // their place. Its id also goes to all sections as the row to mark.
  const benefit = benefitOf(page, about?.benefit);
  // Without a plan, the page shows the empty label and the retry button below the plans.
  const plan = planOf(page, selected);
  // Gives the status bar the same colour as the page behind the bar.
  useHeader({ statusColor: night.page });

  // The buy button stands outside the scroll view, so it stays in sight, and appears only once the
  // selection has a product. For an unselectable one it is dimmed, shows the subscribed label and
  // gets no handler, so a tap can't start a purchase.
  return (
    <View style={styles.page}>
      <View style={styles.bar}>
        <BackArrow label={page.back_label} onPress={centre.onBack} />
        <Text role="heading" numberOfLines={1} style={styles.title}>
          {page.title}
        </Text>
        <TextButton
          title={page.history_label}
          largestScale={1.3}
          titleStyle={styles.historyText}
          buttonStyle={styles.history}
          onPress={centre.onHistory}
        />
      </View>
      <ScrollView contentContainerStyle={styles.content} indicatorStyle="white">
        {about ? <Text style={styles.tag}>{about.label}</Text> : null}
        {benefit ? (
          <View style={styles.metrics}>
            <View>
              <Text style={styles.label}>{page.free_label}</Text>
              <Text style={styles.free}>{benefit.free}</Text>
            </View>
            <Text style={styles.to}>→</Text>
            <View style={styles.member}>
              <Text style={styles.label}>{page.member_label}</Text>
              <Text style={styles.value}>{benefit.member}</Text>
            </View>
          </View>
        ) : (
          <Text style={styles.headline}>{about?.headline}</Text>
        )}
        {page.sections.map((section) => (
          <BenefitSection key={section.id} section={section} page={page} marked={benefit?.id} />
        ))}
        <Text role="heading" aria-level={2} style={styles.planTitle}>
          {page.plan_title}
        </Text>
        <Plans page={page} products={products} selected={selected} onSelect={onSelect} />
        {plan ? null : (
          <View style={styles.none}>
            <Text style={styles.label}>{page.empty_products_label}</Text>
            <TextButton
              title={page.retry_label}
              disabled={loading}
              titleStyle={[styles.historyText, loading && styles.off]}
              buttonStyle={styles.retry}
              onPress={onRetry}
            />
          </View>
        )}
      </ScrollView>
      {selected?.product ? (
        <View style={styles.foot}>
          <View style={selected.unselectable && styles.off}>
            <RoundButton
              title={selected.unselectable ? page.subscribed_label : plan?.button_label}
              buttonStyle={styles.buy}
              titleStyle={styles.buyText}
              onPress={selected.unselectable ? undefined : onBuy}
            />
          </View>
        </View>
      ) : null}
    </View>
  );
}

const { BLACK_BACK_COLOR, YELLOW_BACK_COLOR } = themeConstants;
/**
 * The history button is 100 wide like the back arrow's button, which keeps the title centred
 * between them; change both widths together. A long title shrinks and is cut to one line. The foot
 * adds the bottom safe height to its 12 of padding, so that the button stays clear of the screen's
 * edge. In the tag, overflow is hidden because iOS otherwise doesn't round the background of a
 * text.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: night.page },
  bar: { height: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { flexShrink: 1, fontSize: 18, lineHeight: 24, fontWeight: 'bold', color: night.title },
  history: { width: 100, height: 44, paddingRight: 15, alignItems: 'flex-end', justifyContent: 'center' },
  historyText: { fontSize: 14, lineHeight: 20, color: YELLOW_BACK_COLOR },
  content: { padding: 15, paddingTop: 10, paddingBottom: 40 },
  tag: {
    alignSelf: 'flex-start',
    paddingHorizontal: 10,
    paddingVertical: 3,
    borderRadius: 12,
    overflow: 'hidden',
    fontSize: 13,
    lineHeight: 18,
    color: night.accent,
    backgroundColor: night.mark,
  },
  metrics: { flexDirection: 'row', alignItems: 'flex-end', marginTop: 12, marginBottom: 20, gap: 16 },
  member: { flexShrink: 1 },
  label: { fontSize: 13, lineHeight: 18, color: night.plain },
  free: { marginTop: 4, fontSize: 20, lineHeight: 36, color: night.plain },
  to: { fontSize: 20, lineHeight: 36, color: night.plain },
  value: { fontSize: 32, lineHeight: 43, fontWeight: 'bold', color: night.accent },
  headline: {
    marginTop: 12,
    marginBottom: 20,
    fontSize: 24,
    lineHeight: 32,
    fontWeight: 'bold',
    color: night.title,
  },
  planTitle: { marginTop: 20, fontSize: 18, lineHeight: 24, fontWeight: 'bold', color: night.title },
  none: { marginTop: 20, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  retry: { height: 44, paddingHorizontal: 10, justifyContent: 'center' },
  foot: {
    padding: 12,
    paddingHorizontal: 15,
    paddingBottom: 12 + bottomSafeHeight,
    borderTopWidth: 1,
    borderTopColor: BLACK_BACK_COLOR,
  },
  buy: { width: '100%', height: 48, borderRadius: 5, backgroundColor: YELLOW_BACK_COLOR },
  buyText: { fontSize: 16, lineHeight: 22, fontWeight: 'bold', color: palette.onGold },
  off: { opacity: 0.5 },
});
