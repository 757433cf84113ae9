/*
 * Diagnoses the fast detail pages on this device: it reads the gate on mount, runs a self-test on
 * demand and summarises the request log. The log itself lives in detailV2Log, and this page keeps
 * a snapshot of it in state. The snapshot is taken on mount and renewed after a test, on opening
 * the full log and on clearing, so requests logged in between don't appear by themselves. The
 * statistics are computed from the snapshot, whereas copying reads the log again.
 */
import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { clipboard } from '../platform/clipboard';
import { DropDownHolder } from '../shell/DropDownHolder';
import { type DetailV2GateState, getDetailV2GateState } from '../shell/detailV2Gate';
import {
  clearDetailV2Logs,
  type DetailV2LogEntry,
  formatLocalTs,
  getDetailV2Logs,
  hydrateDetailV2Logs,
} from '../shell/detailV2Log';
import { formatDetailV2StatsLines, summarizeDetailV2Logs } from '../shell/detailV2Summary';
import { palette, themeConstants } from '../theme';
import { Button, ButtonType } from '../ui/Button';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { Toggle } from '../ui/forms/Toggle';
import { DetailV2LogPage } from './DetailV2LogPage';
import { runDetailV2Selftest, type SelftestResult, type SelftestRow } from './detailV2Selftest';

/**
 * Indexed by the self-test's verdict, so a new verdict needs a colour here.
 */
const VERDICT_COLORS = { green: '#2ecc71', yellow: '#f1c40f', red: '#e74c3c' };

/** Diagnostics of the fast detail pages: whether they are on, a test of their requests, and the log. */
export default function DetailV2Lab() {
  // Undefined until the gate has been read; gateSummary shows an ellipsis for that time.
  const [gate, setGate] = useState<DetailV2GateState>();
  const [logs, setLogs] = useState<DetailV2LogEntry[]>([]);
  const [result, setResult] = useState<SelftestResult>();
  const [includeLegacy, setIncludeLegacy] = useState(false);
  const [logShown, setLogShown] = useState(false);
  // Tells a test that is still running whether the page is still mounted. State would not do,
  // because the running function would keep seeing the value from its own render.
  const open = useRef(true);

  useEffect(() => {
    // Set here as well as in useRef, because an effect can run again after its cleanup, as in
    // React's Strict Mode, and the ref would then stay false.
    open.current = true;
    getDetailV2GateState().then(setGate);
    // Asynchronous, so the statistics describe an empty log until it resolves. Later reads use
    // getDetailV2Logs, which answers at once.
    hydrateDetailV2Logs().then(setLogs);
    return () => {
      open.current = false;
    };
  }, []);

  async function test() {
    try {
      const found = await runDetailV2Selftest({ includeLegacy });
      // A test lasts as long as its requests. If the member has left the page by then, the result
      // and its notice are dropped.
      if (!open.current) return;
      setResult(found);
      // The self-test's requests are logged too, so the statistics would lag behind the result
      // without a new snapshot.
      setLogs(getDetailV2Logs());
      DropDownHolder.showInfo('自测完成', `判定 ${found.verdict}`);
    } catch (error) {
      // Anything can be thrown, not just an Error: the optional chaining copes with null, and a
      // missing or empty message becomes "unknown".
      DropDownHolder.showError('自测失败', (error as Error)?.message || 'unknown');
    }
  }

  function showLog() {
    // The log page reads the entries itself but gets its statistics from here, so the snapshot is
    // renewed first to make the two agree.
    setLogs(getDetailV2Logs());
    setLogShown(true);
  }

  function clear() {
    // The log and the snapshot are emptied together; clearing the log alone would leave the old
    // count and statistics on the page.
    clearDetailV2Logs();
    setLogs([]);
    DropDownHolder.showInfo('提示', '日志已清空');
  }

  // Used by the box below and by the full log page. The box takes each line as its React key, so
  // the lines have to differ from one another.
  const lines = formatDetailV2StatsLines(summarizeDetailV2Logs(logs));
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <Title text="门控状态（②）" />
      <Text style={styles.code}>{gateSummary(gate)}</Text>

      <Title text="一键自测" />
      <Text style={styles.hint}>
        跑 ideas/users/projects 的 CDN static + origin context；默认不打老 /:id（防刷浏览计数）。
      </Text>
      <View style={styles.line}>
        <Text style={styles.text}>含老接口对照（会计数）</Text>
        <Toggle label="含老接口对照" value={includeLegacy} onChange={setIncludeLegacy} />
      </View>
      <SubmitButton title="一键启动自测" style={styles.start} onPress={test} />
      {result ? <Result {...result} /> : null}

      <Title text={`日志统计（${logs.length}）`} />
      <View style={styles.box}>
        {lines.map((line) => (
          <Text key={line} style={styles.code}>
            {line}
          </Text>
        ))}
      </View>
      <Text style={styles.hint}>
        {'CDN 命中依据响应头 X-Cache/Via 含 HIT/MISS，或 Age>0；无头记为未知。时间均为本机时区。'}
      </Text>

      <Title text="日志操作" />
      <View style={styles.buttons}>
        <Action title="全屏查看" onPress={showLog} />
        <Action title="一键复制" onPress={copyLogs} />
        <Action title="清空" onPress={clear} />
      </View>
      <Text style={styles.hint}>含自测与用户实际发出的 V2 static/context；门控 off 不写。</Text>
      <DetailV2LogPage
        visible={logShown}
        lines={lines}
        onCopy={copyLogs}
        onClose={() => setLogShown(false)}
      />
    </ScrollView>
  );
}

/**
 * Prints the inputs next to the effective value, so that a reader can see what it was decided
 * from.
 */
function gateSummary(gate: DetailV2GateState | undefined) {
  if (!gate) return 'gate: …';
  const { effective, serverDefault, userOptIn, forceOff, locked } = gate;
  return `effective=${effective} server=${serverDefault} optIn=${userOptIn} forceOff=${forceOff} locked=${locked}`;
}

/**
 * Needs no state of the page, as it reads the log anew, and so may include requests that are newer
 * than the statistics on screen. Within one report the statistics and the entries agree, because
 * both come from the same read.
 */
async function copyLogs() {
  const logs = getDetailV2Logs();
  const report = { exported_at: formatLocalTs(), stats: summarizeDetailV2Logs(logs), logs };
  // The notice depends on the clipboard's answer, so nothing is announced as copied when it
  // reports failure.
  if (await clipboard.set(JSON.stringify(report, null, 2))) {
    DropDownHolder.showSuccess('提示', '日志+统计已复制');
  }
}

const Title = ({ text }: { text: string }) => (
  <Text role="heading" aria-level={2} style={styles.title}>
    {text}
  </Text>
);

const Action = ({ title, onPress }: { title: string; onPress: () => void }) => (
  <Button type={ButtonType.ghost} title={title} buttonStyle={styles.action} onPress={onPress} />
);

/**
 * Rows are keyed by resource and kind together, so a result should hold each such pair once.
 */
function Result({ verdict, at, rows }: SelftestResult) {
  return (
    <View style={[styles.box, styles.result]}>
      <View style={styles.line}>
        <Text style={styles.text}>判定</Text>
        <Text style={[styles.verdict, { color: VERDICT_COLORS[verdict] }]}>{verdict}</Text>
      </View>
      <Text style={styles.code}>{at}</Text>
      {rows.map((row) => (
        <Text key={`${row.resource} ${row.kind}`} style={styles.code}>
          {lineOf(row)}
        </Text>
      ))}
    </View>
  );
}

/**
 * A skipped row ends in "skip" and leaves out status and latency. Otherwise resource ideas, id 12,
 * kind static, status 200 and 85 ms give "ideas/12 static: 200 85ms", with " FAIL" added when ok
 * is false.
 */
function lineOf({ resource, id, kind, ok, status, latency_ms, skipped }: SelftestRow) {
  const outcome = skipped ? 'skip' : `${status} ${latency_ms}ms${ok ? '' : ' FAIL'}`;
  return `${resource}/${id} ${kind}: ${outcome}`;
}

const { DIVISION_BACK_COLOR, TEXT_COLOR, WHITE_COLOR } = themeConstants;

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: WHITE_COLOR },
  content: { padding: 15, paddingTop: 0, paddingBottom: 40 },
  title: {
    marginTop: 20,
    marginBottom: 10,
    fontSize: 16,
    lineHeight: 22,
    fontWeight: 'bold',
    color: TEXT_COLOR,
  },
  hint: { marginTop: 4, fontSize: 12, lineHeight: 18, color: palette.caption },
  start: { marginTop: 10 },
  line: { minHeight: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  text: { fontSize: 15, lineHeight: 22, color: TEXT_COLOR },
  verdict: { fontSize: 15, lineHeight: 22, fontWeight: '600' },
  code: { fontFamily: 'monospace', fontSize: 11, lineHeight: 18, color: palette.inkSoft },
  box: { marginBottom: 4, padding: 10, borderRadius: 5, backgroundColor: DIVISION_BACK_COLOR },
  result: { marginTop: 20 },
  buttons: { flexDirection: 'row', gap: 10, marginBottom: 4 },
  action: { flex: 1, height: 36 },
});
