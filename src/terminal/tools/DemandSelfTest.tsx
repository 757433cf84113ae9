/*
 * Draws two views of one demand test: a full console with settings and result, and a compact bar
 * for use beside the conversation. Neither keeps state of its own. Inputs go out through the
 * test's change, start, stop and exportReport, and come back as its config and state. Whether the
 * test is running decides most of what is shown: the settings give way to the progress, and
 * results and export wait until it has stopped.
 */
import { StyleSheet, Text, View } from 'react-native';
import { bottomSafeHeight } from '../../shell/commonUtils/metrics';
import { look } from '../AgentTerminal/look';
import { TextLink } from '../AgentTerminal/TextLink';
import { personaOf } from './demandConfig';
import type { DemandSelfTestState } from './demandTest';
import { Button, Card, Choices, Field, texts } from './parts';
import { DEMAND_TEST_PERSONAS } from './personas';
import type { DemandTest } from './useDemandTest';

/**
 * Stands under the fields of the settings card. It makes statements about where the conversation
 * goes and how the key is kept, so it has to change together with that behaviour.
 */
const CONSENT =
  '点击“开始”后，当前自测对话会发送到 DashScope Driver LLM；Android 目前仅在本次运行中保存 API Key，不写入报告或调试日志。';
/**
 * Only the phases with a wait of their own have a text; during a run, any other phase falls back
 * to 准备下一轮…. statusOf words the same phases separately for the compact bar, so a new phase may
 * need a text in both.
 */
const RUNNING: Partial<Record<DemandSelfTestState['phase'], string>> = {
  waiting_final: '等待真实群智能体 final…',
  generating: 'Driver 正在生成下一句…',
};
/**
 * Computed once when the module loads, as the personas are fixed. The id is what the choice hands
 * back and what becomes config.personaId.
 */
const PERSONAS = DEMAND_TEST_PERSONAS.map(({ id, label, description }) => ({
  id,
  label: `选择人设：${label}`,
  title: label,
  text: description,
}));

/**
 * One place for both views, so they can't disagree on whether the test can be started or stopped.
 */
const StartButton = ({ test: { state, start, stop } }: { test: DemandTest }) =>
  state.running ? (
    <Button title="停止" label="停止需求方自测" stops onPress={stop} />
  ) : (
    <Button title="开始" label="开始需求方自测" onPress={start} />
  );

/** The test in which a model plays a member who looks for a partner: settings, course and result. */
export function DemandSelfTest({ test }: { test: DemandTest }) {
  const { config, change, state } = test;
  // A test can fail before anything is logged. The result card then appears for the error alone
  // and offers no export; before the first test, with neither log nor error, there is no card.
  const { error, log, phase, running, stopReason, turnCount } = state;
  // The lengths are tested with a ternary that ends in null. With && an empty log would leave the
  // number 0 as a child, which React Native doesn't accept outside a Text.
  return (
    <View role="region" aria-label="需求方 Autopilot 自测" style={styles.console}>
      <Card title="需求方自测 · Autopilot" action={<StartButton test={test} />}>
        <Text style={texts.small}>Driver LLM 扮演用户，与真实群智能体对话</Text>
      </Card>
      {running ? (
        <Card title={`自测进行中 · 第 ${turnCount} 轮`}>
          <Text style={texts.body}>{RUNNING[phase] ?? '准备下一轮…'}</Text>
        </Card>
      ) : (
        <Card title="设置">
          <Choices
            title="测试人设"
            items={PERSONAS}
            chosen={config.personaId}
            onChoose={(personaId) => change({ personaId })}
          />
          <Field
            title="Driver API Key"
            secureTextEntry
            placeholder="sk-…"
            value={config.apiKey}
            onChange={(apiKey) => change({ apiKey })}
          />
          <View style={styles.key}>
            <Text style={[texts.small, styles.rest]}>Android 暂不支持安全保存 Key，仅本次运行有效</Text>
            {config.apiKey ? (
              <TextLink
                title="清除 Key"
                label="清除已保存的 Driver API Key"
                onPress={() => change({ apiKey: '' })}
              />
            ) : null}
          </View>
          <Field
            title="接口地址"
            label="Driver 接口地址"
            inputMode="url"
            value={config.endpoint}
            onChange={(endpoint) => change({ endpoint })}
          />
          <View style={styles.row}>
            <Field
              title="模型"
              label="Driver 模型"
              value={config.model}
              onChange={(model) => change({ model })}
            />
            <Field
              title="最大轮数"
              inputMode="numeric"
              value={config.maxTurns}
              onChange={(maxTurns) => change({ maxTurns })}
            />
          </View>
          <Text style={texts.small}>{CONSENT}</Text>
        </Card>
      )}
      {!running && (log.length || error) ? (
        <Card title={`自测结束 · ${turnCount} 轮`}>
          <Text style={error ? texts.error : texts.body}>{error ?? `停止原因：${stopReason ?? '完成'}`}</Text>
          {log.length ? (
            <Button title="导出自测报告" label="导出需求方自测报告" quiet onPress={test.exportReport} />
          ) : null}
        </Card>
      ) : null}
    </View>
  );
}

interface CompactProps {
  test: DemandTest;
  /**
   * The bar calls this and onClose without touching the test. In particular, its exit link doesn't
   * call stop, so the owner decides what leaving means for a running test.
   */
  onOpenSettings: () => void;
  onClose: () => void;
}

/** Replaces the input bar during the test. */
export function CompactDemandSelfTest({ test, onOpenSettings, onClose }: CompactProps) {
  const { config, state } = test;
  const { error, log, running, turnCount } = state;
  const persona = personaOf(config);
  // Searches from the end, so a log of user, agent, user, agent gives the third entry. Before the
  // model has spoken it is undefined, and the persona's description fills the place.
  const said = log.findLast(({ role }) => role === 'user');
  return (
    <View role="region" aria-label="需求方 Autopilot 控制台" style={styles.compact}>
      <View style={styles.row}>
        <View style={styles.rest}>
          <Text style={texts.small}>
            {running ? `自测进行中 · 第 ${turnCount} 轮` : '大模型正在模拟用户'}
          </Text>
          <Text numberOfLines={1} style={texts.bold}>
            {persona.label}
          </Text>
        </View>
        <TextLink title="退出" label="退出需求方自测" onPress={onClose} />
      </View>
      <View>
        <Text style={texts.small}>{said ? '模型用户刚才说' : '当前角色'}</Text>
        <Text numberOfLines={2} style={texts.body}>
          {said?.text ?? persona.description}
        </Text>
      </View>
      <View style={styles.row}>
        <Text role="status" style={[error && !running ? texts.error : texts.small, styles.rest]}>
          {statusOf(state)}
        </Text>
        {!running && log.length ? (
          <Button title="导出" label="导出需求方自测报告" quiet onPress={test.exportReport} />
        ) : null}
        <Button title="设置" label="设置需求方自测" quiet disabled={running} onPress={onOpenSettings} />
        <StartButton test={test} />
      </View>
    </View>
  );
}

/**
 * The order matters: a running test comes first, so an error left in the state can't hide the
 * progress, and an error comes before the stop reason. A stopped test with four log entries, no
 * error and no stopReason gives 上次停止：已完成; with an empty log the invitation to set it up appears.
 */
function statusOf({ running, phase, error, log, stopReason }: DemandSelfTestState): string {
  if (running && phase === 'waiting_final') return '等待群智能体回复…';
  if (running) return phase === 'generating' ? 'Driver 正在生成下一句…' : '正在准备下一轮…';
  if (error) return error;
  return log.length ? `上次停止：${stopReason ?? '已完成'}` : '设置 Key 和角色后即可开始';
}

/**
 * In compact, paddingBottom wins over paddingVertical because the more specific property takes
 * precedence. The bar thus keeps 12 above its content, and 12 plus bottomSafeHeight below it.
 */
const styles = StyleSheet.create({
  console: { gap: 12 },
  key: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  rest: { flex: 1 },
  compact: {
    paddingVertical: 12,
    paddingHorizontal: 15,
    paddingBottom: 12 + bottomSafeHeight,
    gap: 8,
    borderTopWidth: 1,
    borderTopColor: look.LINE,
    backgroundColor: '#ffffff',
  },
});
