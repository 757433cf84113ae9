/*
 * Draws the operator's console for a self-test that a controller from referralTest runs. The
 * controller keeps the test's state outside React and asks for a redraw through onState, after
 * which the render reads it again with getState. In the other direction, the component hands the
 * controller a function that returns the newest runtime facts, and passes on the operator's
 * choices and button presses. The same runtime, the chosen scenario and the protocol go through
 * evaluateStartGate on each render, which decides whether the start button can be pressed.
 */
import { useEffect, useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { look } from '../AgentTerminal/look';
import { saysTheSame, type Terminal, useScreen } from '../AgentTerminal/terminal';
import { copyReport } from './actions';
import { Button, Card, Choices, Field, texts } from './parts';
import { createReferralSelfTestController, REFERRAL_SELF_TEST_PHASE_LABELS } from './referralTest';
import { evaluateStartGate, type ReferralProtocol } from './startGate';

interface ReferralSelfTestProps {
  terminal: Terminal;
  /** The other test is running. */
  isDemandRunning: boolean;
}

/** This app lacks all three abilities, so a test can't start yet. The console shows why. */
const protocol: ReferralProtocol = {};

/** The test in which a model plays the person who is recommended to somebody. */
export function ReferralSelfTest({ terminal, isDemandRunning }: ReferralSelfTestProps) {
  // The selector builds a new object each time it runs, so comparing by identity would find a
  // difference every time. That is why a comparison function is passed along.
  const runtime = useScreen(
    terminal,
    ({ groupAgentState: { capability, connection } }) => ({
      loggedIn: capability.enabled,
      chatReady: connection.chatChannel === 'connected',
      otherAutopilotRunning: isDemandRunning,
    }),
    saysTheSame,
  );
  // The controller is created once and would otherwise keep the runtime of the first render.
  // Writing the ref on each render lets its runtime callback see, for example, a chat channel that
  // connected later.
  const latest = useRef(runtime);
  latest.current = runtime;
  // The value itself is unused. Each call passes a new object, which React can't take for the old
  // one, so the component renders again even though the real state lives in the controller.
  const [, redraw] = useState({});
  // The initializer function runs on mount and not on later renders, so a redraw keeps the running
  // test. It also means that facade is the one from the first render.
  const [test] = useState(() =>
    createReferralSelfTestController({
      facade: terminal.facade,
      runtime: () => latest.current,
      protocol,
      onState: () => redraw({}),
    }),
  );
  // Loading starts after mounting, and leaving the screen destroys the controller. destroy is
  // handed over without its object, so it can't rely on being called as a method.
  useEffect(() => {
    void test.loadScenarios();
    return test.destroy;
  }, [test]);

  const state = test.getState();
  const { running, scenarios, selectedScenarioId } = state;
  // This is undefined while no scenario matches the selected id. The gate is asked all the same,
  // and the description below is left out.
  const scenario = scenarios.find(({ scenario_id: id }) => id === selectedScenarioId);
  const closed = evaluateStartGate({ scenario, runtime, protocol });
  // An error from the controller takes precedence over the gate's text. The start button looks at
  // the gate alone, so an error left from an earlier run is shown without blocking a new start.
  const error = state.error ?? closed;
  return (
    <View role="region" aria-label="被推荐方 Autopilot" style={styles.console}>
      <Card
        title="被推荐方自测 (Autopilot)"
        action={
          running ? (
            <Button title="停止" label="停止被推荐方自测" stops onPress={() => void test.stop()} />
          ) : (
            <Button
              title="开始"
              label="开始被推荐方自测"
              disabled={!!closed}
              onPress={() => void test.start()}
            />
          )
        }
      >
        <Text style={texts.small}>{REFERRAL_SELF_TEST_PHASE_LABELS[state.phase]}</Text>
        {state.phase === 'loading_scenarios' ? (
          <ActivityIndicator size="small" color={look.ACCENT} />
        ) : error ? (
          <Text role="alert" style={texts.error}>
            {error}
          </Text>
        ) : null}
      </Card>
      {state.protocolGaps.length ? (
        <Card title="客户端协议缺口（不会记为通过）">
          {state.protocolGaps.map(({ code, label }) => (
            <Text key={code} style={texts.body}>{`${code} · ${label}`}</Text>
          ))}
        </Card>
      ) : null}
      {!running && scenarios.length ? (
        <Card title="设置">
          <Choices
            title="场景"
            items={scenarios.map(({ scenario_id: id, title }) => ({ id, label: title, title }))}
            chosen={selectedScenarioId}
            onChoose={test.selectScenario}
          />
          {scenario ? (
            <Text style={texts.small}>
              {`${scenario.description}\n人格：${scenario.recipient_persona_label} · 默认态度：${scenario.default_attitude}`}
            </Text>
          ) : null}
          <View style={styles.row}>
            <Field
              title="最大轮数"
              label="被推荐方自测最大轮数"
              inputMode="numeric"
              value={String(state.maxTurns)}
              onChange={(maxTurns) => test.configure({ maxTurns })}
            />
            <Field
              title="回复间隔(ms)"
              label="被推荐方自测回复间隔"
              inputMode="numeric"
              value={String(state.replyDelayMs)}
              onChange={(replyDelayMs) => test.configure({ replyDelayMs })}
            />
          </View>
        </Card>
      ) : null}
      {running || state.finishedAt ? (
        <Card title={`Run: ${state.selfTestRunId ?? '—'}`}>
          <Text style={texts.body}>{`轮次: ${state.turnCount}/${state.maxTurns}`}</Text>
          <Text style={texts.body}>{`报告: ${state.reportStatus}`}</Text>
          <Text style={texts.body}>
            {`角色坍缩保护: ${state.roleCollapseDetected ? '已触发安全回复' : '未触发'}`}
          </Text>
          <Button
            title="生成报告"
            label="生成被推荐方自测报告"
            quiet
            onPress={() => void copyReport(terminal, test.buildReport(), '被推荐方')}
          />
        </Card>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  console: { gap: 12 },
  row: { flexDirection: 'row', gap: 10 },
});
