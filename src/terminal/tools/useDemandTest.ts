/*
 * Runs a self-test against the conversation that the given terminal holds. `connect` builds a
 * controller and the glue around it; the hook keeps both for the life of the component and mirrors
 * the controller's state for rendering. A start first notes the runs that already exist. After
 * that `offerFinal`, called by the terminal's watcher, hands new final answers to the controller.
 */
import { useEffect, useState } from 'react';
import type { Terminal } from '../AgentTerminal/terminal';
import { copyReport } from './actions';
import { buildSafeDebugPack } from './debugPack';
import { type DemandSelfTestConfig, FIRST_CONFIG, requestOf } from './demandConfig';
import { createDemandSelfTestController, IDLE } from './demandTest';
import { requestDriverReply } from './driver';

export type DemandTest = ReturnType<typeof useDemandTest>;

/** Connects the test with the conversation on the screen and keeps its settings. */
export function useDemandTest(terminal: Terminal) {
  const [config, setConfig] = useState(FIRST_CONFIG);
  const [state, setState] = useState(IDLE);
  // The initializer runs once on mounting, so the controller and `old` survive redraws; `terminal`
  // must therefore stay the same for the life of the component.
  const [{ controller, begin, offerFinal }] = useState(() => connect(terminal, setState));
  useEffect(() => {
    const unwatch = terminal.watch(offerFinal);
    return () => {
      unwatch();
      controller.stop();
    };
  }, [terminal, controller, offerFinal]);

  return {
    config,
    state,
    change: (change: Partial<DemandSelfTestConfig>) => setConfig((before) => ({ ...before, ...change })),
    start() {
      const request = requestOf(config);
      if (!request.llmApiKey) return terminal.toast('请先填写 Driver API Key');
      // Must come before `start`, so that a reply from an earlier run isn't taken for an answer to
      // the test.
      begin();
      void controller.start(request);
    },
    stop: controller.stop,
    exportReport() {
      const pack = buildSafeDebugPack(terminal.get().groupAgentState);
      void copyReport(terminal, controller.exportReport(pack), '需求方');
    },
  };
}

function connect(terminal: Terminal, onState: (state: typeof IDLE) => void) {
  const controller = createDemandSelfTestController({
    requestDriverReply,
    sendMessage: (text) => terminal.sendThroughVenue(text).ok,
    canSend: terminal.facade.isReady,
    onState,
  });
  /** Runs from before the test. Their replies don't answer the model. */
  let old = new Set<string>();
  return {
    controller,
    begin() {
      old = new Set(Object.keys(terminal.get().groupAgentState.runs));
    },
    offerFinal() {
      if (controller.getState().phase !== 'waiting_final') return;
      const run = Object.values(terminal.get().groupAgentState.runs).at(-1);
      // With runs a and b in `old`, a finished b is ignored, and c passes only once it is final
      // and has a text.
      if (!run?.terminal || run.status !== 'final' || !run.finalText || old.has(run.runId)) return;
      const { candidates } = terminal.view();
      const inviteText = candidates.find((candidate) => candidate.inviteText)?.inviteText ?? '';
      controller.handleAgentFinal({ text: run.finalText, finalKey: run.runId, candidates, inviteText });
    },
  };
}
