/*
 * Shows the loaded searches as a card, newest first, and below them the outcome of the run that
 * the newest search belongs to. One subscription to the agent state feeds everything: the search
 * logs become the list, while messages, projection and runs are passed down for the outcome.
 * Numbers from the search summaries and the number of candidates finally shown come from different
 * parts of that state, so they needn't agree.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { GroupAgentState } from '../../agent/types';
import type { SearchLog, SearchLogItem } from '../../store/records/groupAgent';
import { look } from '../AgentTerminal/look';
import { TextLink } from '../AgentTerminal/TextLink';
import { type Terminal, useScreen } from '../AgentTerminal/terminal';
import { isBlogRead, searchDisplayScope } from '../AgentTerminal/view/searchLabels';
import { Card, texts } from './parts';
import { newestFirst, runOf } from './searches';

/**
 * The type is partial so that a lookup may miss. reviewOf then shows the bare code, and a reason
 * without an entry here stays visible.
 */
const REASONS: Partial<Record<string, string>> = {
  invalid_record: '记录格式无效',
  location_mismatch: '地点不符',
  industry_mismatch: '行业不符',
  role_mismatch: '角色不符',
  capability_mismatch: '能力不符',
  location_excluded: '地点被排除',
  industry_excluded: '行业被排除',
  role_excluded: '角色被排除',
  capability_excluded: '能力被排除',
};

/** The searches of this conversation, with the reasons why people were left out. */
export function SearchHistory({ terminal }: { terminal: Terminal }) {
  // The whole agent state is selected because Outcome needs messages, projection and runs besides
  // the logs.
  const state = useScreen(terminal, ({ groupAgentState }) => groupAgentState);
  const searches = newestFirst(state.searchLogs);
  // With no searches, the first entry is undefined and so is runId, which leaves the outcome out.
  const runId = searches[0] && runOf(searches[0].log);
  return (
    <Card
      title={`检索历史记录（已加载 ${searches.length} 次）`}
      action={
        searches.length ? (
          <TextLink
            title="清空显示"
            label="清空当前显示的检索记录"
            onPress={terminal.facade.clearSearchLogs}
          />
        ) : null
      }
    >
      {searches.length ? null : <Text style={texts.small}>本轮暂无服务端检索记录</Text>}
      {searches.map(({ log, number }) => (
        <Search key={log.search_id} log={log} number={number} />
      ))}
      {runId ? <Outcome state={state} runId={runId} /> : null}
      {searches.length ? <Text style={texts.small}>仅清空当前显示；重新加载后会从服务端恢复。</Text> : null}
    </Card>
  );
}

function Search({ log, number }: { log: SearchLog; number: number }) {
  // A result_count of null means that the line with the counts is left out, whereas 0 is a real
  // result and is shown.
  const { items, page, resource, result_count: count, truncated } = log;
  // Counts only the summaries that this log carries, not everything that was recalled. With a
  // result_count of 50 and 20 items, of which 12 are eligible and 5 filtered, the line reads 50,
  // 12 and 5; the other three items have some other status.
  const having = (status: string) => items.filter((item) => item.review_status === status).length;
  return (
    <View style={styles.search}>
      <Text style={styles.kind}>
        {isBlogRead(log) ? '查阅' : '搜索'} #{number}
      </Text>
      <Text selectable style={texts.bold}>
        {searchDisplayScope(log) || '（无）'}
      </Text>
      {resource || page ? (
        <Text style={texts.small}>{[resource, page && `第 ${page} 页`].filter(Boolean).join(' · ')}</Text>
      ) : null}
      {count === null ? null : (
        <Text style={texts.small}>
          原始召回 {count} 条 · 摘要中约束通过 {having('eligible')} · 未通过 {having('filtered')}
        </Text>
      )}
      {items.length ? <Text style={texts.small}>{items.length} 条公开召回摘要</Text> : null}
      {items.map((item, index) => (
        <Item key={item.id || index} item={item} position={index + 1} />
      ))}
      {truncated ? <Text style={texts.small}>本页仅展示前 20 条公开摘要</Text> : null}
    </View>
  );
}

/**
 * Reasons are read only for filtered items, after the other two cases have returned. For example,
 * location_mismatch and an unknown code x give “未通过：地点不符、x”.
 */
function reviewOf({ review_status: status, review_reasons: reasons }: SearchLogItem): string {
  if (status === 'eligible') return '通过结构化约束；尚不代表最终展示';
  if (status !== 'filtered') return '不适用人才约束筛选';
  return `未通过：${reasons.map((reason) => REASONS[reason] ?? reason).join('、')}`;
}

/**
 * The heading falls back from the name to the id and then to the position, so the third item with
 * neither is called “记录 3”. Empty details are dropped before joining, which avoids stray slashes.
 */
const Item = ({ item, position }: { item: SearchLogItem; position: number }) => (
  <View style={styles.item}>
    <Text selectable style={texts.body}>
      {item.name || item.id || `记录 ${position}`} ·{' '}
      {[item.city, item.industry, item.role].filter(Boolean).join(' / ')}
    </Text>
    {item.summary ? (
      <Text selectable style={texts.small}>
        {item.summary}
      </Text>
    ) : null}
    <Text style={texts.small}>{reviewOf(item)}</Text>
  </View>
);

function Outcome({ state, runId }: { state: GroupAgentState; runId: string }) {
  const { messages, projection, runs } = state;
  // The projection may belong to another run than the newest search. Its candidates are then
  // ignored, so that they don't appear as this run's result. Without a projection the comparison
  // fails as well, and the list is empty.
  const candidates = projection?.run_id === runId ? projection.candidates : [];
  // Serves as the second choice for the text below: the run's finalText comes first, then this
  // message, then the placeholder. An empty text counts as missing there.
  const reply = messages.find((message) => message.role === 'assistant' && message.runId === runId);
  return (
    <View style={styles.search}>
      <Text style={texts.bold}>本轮最终结果</Text>
      <Text style={texts.small}>最终展示候选 {candidates.length} 人；与原始召回、约束通过数分开统计。</Text>
      {candidates.map(({ candidate_id: id, display_name: name }, index) => (
        <Text key={id} selectable style={texts.body}>
          {name || id || `候选 ${index + 1}`}
        </Text>
      ))}
      <Text selectable style={texts.body}>
        {runs[runId]?.finalText || reply?.text || '仍在处理或最终回复尚未加载'}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  search: { paddingTop: 10, gap: 4, borderTopWidth: 1, borderTopColor: look.LINE },
  kind: { fontSize: 12, lineHeight: 17, fontWeight: 'bold', color: look.ACCENT },
  item: { paddingVertical: 6, paddingLeft: 10, borderLeftWidth: 2, borderLeftColor: look.LILAC },
});
