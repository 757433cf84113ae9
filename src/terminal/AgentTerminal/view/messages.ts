/*
 * Merges the messages of the conversation with replies that are known only from their runs, giving
 * one ordered list to draw. buildMessages links a message to its run, by run id or else by client
 * message id, and saidBefore converts it. Runs without an assistant message go through saidByRun,
 * and the result waits until the message that it answers has been added. A placed entry leaves the
 * waiting map, so a reply isn't added a second time.
 */
import type { AgentRun, GroupAgentMessage, GroupAgentState } from '../../../agent/types';
import type { ReactionSpan, ReactionVotes, SuggestedReply } from '../../../store/records/groupAgent';
import { reasonText } from './reasons';

/** A message as the screen draws it. */
export interface TerminalMessage {
  id: string;
  sender: 'user' | 'agent';
  /** Finished, still arriving, or a run that has failed. */
  kind: 'text' | 'stream' | 'error';
  text: string;
  clientMessageId: string | null;
  runId: string | null;
  resultKind?: 'greeting' | 'conversation';
  status: string;
  suggestedReplies: readonly SuggestedReply[];
  reactionSpans: readonly ReactionSpan[];
  reactionVotes: ReactionVotes;
  /** Written by the app. The service doesn't know it. */
  localOnly?: true;
}

const SAFE_GREETING =
  '欢迎来到日咖夜酒小馆。我是这里的 AI 接待者，可以聊聊咖啡和酒，也可以随便坐坐，聊你愿意说的事。';

/**
 * The spread is shallow, so the entries that use this share the same empty lists. Nothing may
 * write to them.
 */
const PLAIN = { suggestedReplies: [], reactionSpans: [], reactionVotes: {} } as const;

/**
 * An empty own list counts as missing, so the marks held by the run still show.
 */
const filled = <Item>(own?: readonly Item[], other?: readonly Item[]) => (own?.length ? own : (other ?? []));

/**
 * The index ends up in the id only if the message has no id, client id or run id of its own. It
 * counts messages with text, because the caller filters first.
 */
function saidBefore(message: GroupAgentMessage, index: number, run?: AgentRun): TerminalMessage {
  const { role, clientMessageId, text } = message;
  const runId = message.runId || run?.runId || null;
  return {
    id: message.id || clientMessageId || (message.runId ? `${role}-${message.runId}` : `message-${index}`),
    sender: role === 'user' ? 'user' : 'agent',
    kind: 'text',
    text,
    clientMessageId,
    runId,
    resultKind: message.resultKind ?? 'conversation',
    status: run ? (run.terminal ? 'confirmed' : 'accepted') : (message.status ?? 'confirmed'),
    ...(role === 'assistant'
      ? {
          suggestedReplies: filled(message.suggestedReplies, run?.suggestedReplies),
          reactionSpans: filled(message.reactionSpans, run?.reactionSpans),
          reactionVotes: { ...run?.reactionVotes, ...message.reactionVotes },
        }
      : PLAIN),
  };
}

/** Returns the reply of a run, or its failure, as long as it isn't in the conversation yet. */
function saidByRun(run: AgentRun): TerminalMessage | undefined {
  const { runId, status, finalText, streamText } = run;
  const entry = { sender: 'agent', clientMessageId: null, runId, status, ...PLAIN } as const;
  // A terminalReason without a text falls through to errorCode: "failed" with "tool_timed_out"
  // gives the text for the timeout.
  if (status === 'error') {
    const text =
      reasonText(run.terminalReason) ?? reasonText(run.errorCode) ?? '本次处理未完成，请稍后重试。';
    return { ...entry, id: `run-error-${runId}`, kind: 'error', text };
  }
  if (status === 'final') {
    if (!finalText) return undefined;
    const { suggestedReplies = [], reactionSpans = [], reactionVotes = {} } = run;
    const marks = { suggestedReplies, reactionSpans, reactionVotes };
    return { ...entry, ...marks, id: `run-final-${runId}`, kind: 'text', text: finalText };
  }
  return streamText ? { ...entry, id: `run-active-${runId}`, kind: 'stream', text: streamText } : undefined;
}

/** The conversation, with each run's reply right after the message that it answers. */
export function buildMessages({ messages, runs, historyStatus }: GroupAgentState): TerminalMessage[] {
  const all = Object.values(runs);
  const byClientId = new Map(all.map((run) => [run.clientMessageId, run]));
  const runOf = ({ runId, clientMessageId }: GroupAgentMessage) =>
    runId ? runs[runId] : clientMessageId ? byClientId.get(clientMessageId) : undefined;
  // Messages of the user add false here, which equals no run id and so hides no reply.
  const answered = new Set(messages.map(({ role, runId }) => role === 'assistant' && runId));
  const waiting = new Map(
    all.filter(({ runId }) => !answered.has(runId)).map((run) => [run.runId, saidByRun(run)]),
  );

  const merged: TerminalMessage[] = [];
  function place(runId: string | null | undefined) {
    const entry = runId && waiting.get(runId);
    if (!entry) return;
    merged.push(entry);
    waiting.delete(runId);
  }
  messages
    .filter(({ text }) => text)
    .forEach((message, index) => {
      const entry = saidBefore(message, index, runOf(message));
      merged.push(entry);
      if (entry.sender === 'user' && entry.clientMessageId) place(entry.runId);
    });
  // Runs whose question wasn't found above come last, in the order of the runs object.
  for (const runId of [...waiting.keys()]) place(runId);

  // An empty list while the history is still loading stays empty. Otherwise the greeting would
  // flash up before an existing conversation appears.
  if (merged.length || historyStatus !== 'loaded') return merged;
  return [
    {
      id: 'safe-local-greeting',
      sender: 'agent',
      kind: 'text',
      text: SAFE_GREETING,
      clientMessageId: null,
      runId: null,
      status: 'confirmed',
      localOnly: true,
      ...PLAIN,
    },
  ];
}
