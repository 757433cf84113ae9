/*
 * Condenses the state into one line about the host, taking the first source that yields a text. A
 * run in progress comes first, with its visible activity, its latest searches or its progress
 * text. Without one, the topic is used: the given conversationTopic, or a guess from the member's
 * last message. Only if there is no topic does the last run with a reply supply the line, and a
 * fixed idle text ends the chain.
 */
import { visibleActivityText } from '../../../agent/progress';
import type { GroupAgentState } from '../../../agent/types';
import type { SearchLog } from '../../../store/records/groupAgent';
import type { TerminalMessage } from './messages';
import { isBlogRead, searchDisplayScope } from './searchLabels';

/** What the host is doing. */
export interface PresenceStatus {
  kind: 'progress' | 'searched' | 'topic' | 'idle';
  text: string;
}

function searched(logs: readonly SearchLog[], runId: string): PresenceStatus | undefined {
  const ofRun = logs.filter((log) => log.run_id === runId);
  const labels = ofRun.map((log) =>
    searchDisplayScope(log)
      .trim()
      .replace(/^q\s*=\s*/i, ''),
  );
  // A Set keeps the place of the first occurrence, so searches for A, B, C and A again show B and
  // C.
  const last = [...new Set(labels)].filter(Boolean).slice(-2);
  if (!last.length) return undefined;
  const verb = ofRun.every(isBlogRead) ? '查阅' : '搜索';
  return { kind: 'searched', text: `刚刚${verb}：${last.map((label) => `“${label}”`).join(' · ')}` };
}

const BARE_GREETING = /^(你好|您好|嗨|哈喽|hi|hello)[！!。,.，？?\s]*$/i;
const SALUTATION = /^你好[，,！!\s]*/;
/**
 * The longer 我想要 must stand before 我想, since the first alternative that matches wins and would
 * leave 要 in the topic. Only one such opening is removed.
 */
const REQUEST = /^(请|能否|可以|帮我|我想要|我想|我们来)\s*/;
/** Phone numbers, e-mail addresses and links must not appear as a topic. */
const PRIVATE = /\d{7}|@|https?:\/\//i;

/** Guesses the topic from the member's last message. */
export function guessTopic(said: string): string | undefined {
  const text = said.replace(/\s+/g, ' ').trim();
  if (!text) return undefined;
  if (BARE_GREETING.test(text)) return '刚开始聊聊';
  const topic = text.replace(SALUTATION, '').replace(REQUEST, '').trimStart();
  if (!topic || PRIVATE.test(topic)) return '正在聊你刚才提到的事';
  // Spreading splits by code point, so the cut after 20 can't halve a surrogate pair.
  return `正在聊：${[...topic].slice(0, 20).join('')}`;
}

export function buildPresence(state: GroupAgentState, messages: readonly TerminalMessage[]): PresenceStatus {
  const { activeRun, runs, searchLogs, activityEvents, conversationTopic } = state;
  const received = activeRun?.status === 'sending' ? '正在送出…' : '已收到，正在思考';
  if (activeRun && !activeRun.runId) return { kind: 'progress', text: received };
  const run = activeRun?.runId ? runs[activeRun.runId] : undefined;
  // A finished run, or an id that runs doesn't hold, falls through to the topic.
  if (run && !run.terminal) {
    const activity = visibleActivityText(run.progress, searchLogs, run.runId);
    if (activity) return { kind: 'progress', text: activity };
    return searched(searchLogs, run.runId) ?? { kind: 'progress', text: run.progressText || received };
  }

  const topic =
    conversationTopic ||
    guessTopic(messages.findLast(({ sender, text }) => sender === 'user' && text)?.text ?? '');
  if (topic) return { kind: 'topic', text: topic };

  const lastRun = messages.findLast(({ sender, runId }) => sender === 'agent' && runId)?.runId;
  if (lastRun) {
    const event = activityEvents.findLast(({ runId }) => runId === lastRun);
    const text = visibleActivityText(event, searchLogs, lastRun);
    const last = text ? ({ kind: 'progress', text } as const) : searched(searchLogs, lastRun);
    if (last) return last;
  }
  return { kind: 'idle', text: '吧台后，有人陪你聊' };
}
