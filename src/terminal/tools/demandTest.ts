import { createTimer } from '../../agent/timer';
import type { CandidateCard } from '../AgentTerminal/view/cards';
import type { SafeDebugPack } from './debugPack';
import type { DriverReplyRequest } from './driver';
import { buildDemandDriverMessages, type SelfTestLogEntry, sanitizeDemandDriverReply } from './driverLine';
import type { DemandTestPersona } from './personas';

export interface DemandStartRequest {
  persona: DemandTestPersona;
  llmApiKey: string;
  llmModel: string;
  llmEndpoint: string;
  /** The test ends after this many lines of the model. */
  maxTurns: number;
  /** Milliseconds between an answer of the agent and the model's next line. */
  replyDelayMs: number;
}

export interface DemandSelfTestState {
  running: boolean;
  phase: 'idle' | 'generating' | 'waiting_final' | 'reply_delay' | 'complete';
  turnCount: number;
  log: readonly SelfTestLogEntry[];
  finalCandidates: readonly CandidateCard[];
  finalInvite: string;
  stopReason: 'manual' | 'max_turns' | 'send_unavailable' | 'send_failed' | 'driver_error' | null;
  error: string | null;
  startedAt: number | null;
  endedAt: number | null;
}

interface AgentFinal {
  text: string;
  /** Identifies the answer. */
  finalKey: string;
  candidates?: readonly CandidateCard[];
  inviteText?: string;
}

interface Options {
  /** Rejects with a message for the operator. */
  requestDriverReply: (request: DriverReplyRequest) => Promise<string>;
  /** Returns whether the line was accepted. */
  sendMessage: (text: string) => boolean;
  canSend: () => boolean;
  onState: (state: DemandSelfTestState) => void;
}

export const IDLE: DemandSelfTestState = {
  running: false,
  phase: 'idle',
  turnCount: 0,
  log: [],
  finalCandidates: [],
  finalInvite: '',
  stopReason: null,
  error: null,
  startedAt: null,
  endedAt: null,
};

/** Lets a model talk to the real agent as if it were a member, line after line. */
export function createDemandSelfTestController(options: Options) {
  const { requestDriverReply, sendMessage, canSend, onState } = options;
  let state = IDLE;
  let last: DemandStartRequest | undefined;
  let lastFinal: string | undefined;
  /** Changes with every start and end, so that late answers to an older test are recognised. */
  let generation = 0;
  const pause = createTimer();

  function set(change: Partial<DemandSelfTestState>) {
    state = { ...state, ...change };
    onState(state);
  }

  function end(stopReason: DemandSelfTestState['stopReason'], error = state.error) {
    generation += 1;
    pause.clear();
    set({ running: false, phase: 'complete', stopReason, error, endedAt: Date.now() });
    return false;
  }

  async function takeTurn(request: DemandStartRequest): Promise<boolean> {
    const generationAtStart = generation;
    if (!canSend()) return end('send_unavailable', '智能体仍在回复或消息通道未就绪');
    set({ phase: 'generating', error: null });
    try {
      const reply = await requestDriverReply({
        endpoint: request.llmEndpoint,
        model: request.llmModel,
        apiKey: request.llmApiKey,
        messages: buildDemandDriverMessages(request, state.log),
        maxTokens: 160,
        temperature: 0.6,
      });
      if (generationAtStart !== generation) return false;
      const text = sanitizeDemandDriverReply(reply, state.log);
      if (!sendMessage(text)) return end('send_failed', '发送失败，请检查会话与消息通道');
      const log = [...state.log, { role: 'user', text, ts: Date.now() } as const];
      set({ phase: 'waiting_final', turnCount: state.turnCount + 1, log });
      return true;
    } catch (error) {
      if (generationAtStart !== generation) return false;
      const message = error instanceof Error ? error.message : String(error);
      // Some clients quote a refused header, with the key in it.
      const { llmApiKey: key } = request;
      return end('driver_error', key ? message.replaceAll(key, '[key]') : message);
    }
  }

  return {
    getState: () => state,

    /** Returns whether the first line was sent. */
    start(request: DemandStartRequest): Promise<boolean> {
      generation += 1;
      pause.clear();
      last = request;
      lastFinal = undefined;
      set({ ...IDLE, running: true, phase: 'generating', startedAt: Date.now() });
      return takeTurn(request);
    },

    stop: () => void end('manual'),

    /** Takes an answer of the agent. Returns false if the test isn't waiting for one. */
    handleAgentFinal({ text, finalKey, candidates = [], inviteText }: AgentFinal): boolean {
      const request = last;
      if (!request || state.phase !== 'waiting_final' || !text || finalKey === lastFinal) return false;
      lastFinal = finalKey;
      set({
        log: [...state.log, { role: 'assistant', text, ts: Date.now() }],
        finalCandidates: candidates.length ? candidates : state.finalCandidates,
        finalInvite: inviteText || state.finalInvite,
      });
      if (state.turnCount >= request.maxTurns) end('max_turns');
      else {
        set({ phase: 'reply_delay' });
        pause.set(request.replyDelayMs, () => void takeTurn(request));
      }
      return true;
    },

    exportReport: (agentContext: SafeDebugPack | null = null) => ({
      schema: 'kinmora.demand-self-test.v1',
      generatedAt: new Date().toISOString(),
      persona: last ? { id: last.persona.id, label: last.persona.label } : null,
      config: last
        ? {
            model: last.llmModel,
            maxTurns: last.maxTurns,
            replyDelayMs: last.replyDelayMs,
            endpoint: last.llmEndpoint,
          }
        : null,
      result: state,
      agentContext,
    }),
  };
}
