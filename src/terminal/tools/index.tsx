/*
 * Draws the operators' tools: a compact view while a self test is active, the debug panel, and a
 * settings page with two tabs. The demand test is created here and handed to both of its views, so
 * they show and control the same run. The referral tab only learns whether that run is going on.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { bottomSafeHeight } from '../../shell/commonUtils/metrics';
import { Touch } from '../../ui/Touch';
import { look } from '../AgentTerminal/look';
import { BarPage } from '../AgentTerminal/Pages';
import { type Terminal, useScreen } from '../AgentTerminal/terminal';
import { toggleSelfTest } from './actions';
import { DebugPanel } from './DebugPanel';
import { CompactDemandSelfTest, DemandSelfTest } from './DemandSelfTest';
import { ReferralSelfTest } from './ReferralSelfTest';
import { useDemandTest } from './useDemandTest';

/**
 * The order of the keys is the order of the tabs. Tab is derived from them, but a new key also
 * needs its own branch in the page, where every value except 'referral' shows the demand test.
 */
const TABS = { demand: '需求方自测', referral: '被推荐方自测' } as const;
type Tab = keyof typeof TABS;

/** The operators' tools: why the host answered as it did, and automatic tests. */
export default function Tools({ terminal }: { terminal: Terminal }) {
  const test = useDemandTest(terminal);
  const isTesting = useScreen(terminal, (state) => state.selfTestActive);
  // Undefined means that the page is closed, so one value holds both its visibility and the chosen
  // tab.
  const [tab, setTab] = useState<Tab>();
  // Serves the panel's button and the compact view's close action. A falsy result is taken as
  // switched off, and then the demand run must end too.
  function toggle() {
    if (!toggleSelfTest(terminal)) test.stop();
  }
  return (
    <>
      {isTesting ? (
        <CompactDemandSelfTest test={test} onOpenSettings={() => setTab('demand')} onClose={toggle} />
      ) : null}
      <DebugPanel terminal={terminal} onPressSelfTest={toggle} />
      <BarPage
        terminal={terminal}
        visible={!!tab}
        title="自测设置"
        link="完成"
        onClose={() => setTab(undefined)}
      >
        <View role="tablist" style={styles.tabs}>
          {(Object.keys(TABS) as Tab[]).map((key) => (
            <Touch
              key={key}
              role="tab"
              selected={key === tab}
              style={[styles.tab, key === tab && styles.chosen]}
              onPress={() => setTab(key)}
            >
              <Text style={[styles.text, key === tab && styles.chosenText]}>{TABS[key]}</Text>
            </Touch>
          ))}
        </View>
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
          {tab === 'referral' ? (
            <ReferralSelfTest terminal={terminal} isDemandRunning={test.state.running} />
          ) : (
            <DemandSelfTest test={test} />
          )}
        </ScrollView>
      </BarPage>
    </>
  );
}

const styles = StyleSheet.create({
  tabs: { marginHorizontal: 15, flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: look.LINE },
  tab: { flex: 1, height: 44, alignItems: 'center', justifyContent: 'center' },
  chosen: { borderBottomWidth: 2, borderBottomColor: look.ACCENT },
  text: { fontSize: 15, lineHeight: 21, color: look.SOFT },
  chosenText: { fontWeight: 'bold', color: look.ACCENT },
  content: { padding: 15, paddingBottom: 24 + bottomSafeHeight },
});
