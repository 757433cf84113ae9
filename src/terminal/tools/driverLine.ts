import type { DemandStartRequest } from './demandTest';
import { speaksAsHost } from './roleCollapse';

export interface SelfTestLogEntry {
  /** The user is the model, the assistant the real agent. */
  role: 'user' | 'assistant';
  text: string;
  ts: number;
}

export interface ChatMessage {
  role: 'system' | 'user' | 'assistant';
  content: string;
}

export const DRIVER_ROLE_NUDGE =
  '提醒：你只扮演找搭子的用户。不要生成候选人或系统结论；直接回答助手最后的问题，只回 1–3 句口语。';
export const ROLE_COLLAPSE_FALLBACK = '好的，我只补充自己的需求。就按你刚才建议的方向继续帮我看看吧。';
const RELAX = '可以，那就按你建议的方向放宽，先帮我看看相关的人选。';

const SPEAKS_OF_MEETINGS = /【会议准备/;
const OFFERS_TO_RELAX = /放宽|换个|方向|建议|选择|或者|暂未/;

/** Lines that are at least this similar count as a repetition. */
const SAME = 0.8;

export function buildDemandDriverMessages(
  { persona }: Pick<DemandStartRequest, 'persona'>,
  log: readonly SelfTestLogEntry[],
): ChatMessage[] {
  const messages: ChatMessage[] = [
    { role: 'system', content: persona.systemPrompt },
    ...log.map(({ role, text }) => ({ role, content: text })),
  ];
  return log.length ? [...messages, { role: 'user', content: DRIVER_ROLE_NUDGE }] : messages;
}

/** The similarity of two texts, from 0 to 1, without regard to blanks. */
export function calculateDemandTextSimilarity(one: string, other: string): number {
  const a = one.replace(/\s/g, '');
  const b = other.replace(/\s/g, '');
  const longest = Math.max(a.length, b.length);
  return longest ? 1 - distance(a, b) / longest : 1;
}

function distance(a: string, b: string): number {
  let row = Array.from({ length: b.length + 1 }, (_, index) => index);
  for (let i = 1; i <= a.length; i++) {
    const next = [i];
    for (let j = 1; j <= b.length; j++) {
      const change = row[j - 1]! + (a[i - 1] === b[j - 1] ? 0 : 1);
      next.push(Math.min(change, row[j]! + 1, next[j - 1]! + 1));
    }
    row = next;
  }
  return row[b.length]!;
}

/** Replaces a line in which the model has forgotten its role, so that the test can continue. */
export function sanitizeDemandDriverReply(reply: string, log: readonly SelfTestLogEntry[]): string {
  const text = reply.trim();
  if (!text || speaksAsHost(text) || SPEAKS_OF_MEETINGS.test(text)) return ROLE_COLLAPSE_FALLBACK;
  const said = log.findLast(({ role }) => role === 'user');
  if (!said || calculateDemandTextSimilarity(text, said.text) < SAME) return text;
  const heard = log.findLast(({ role }) => role === 'assistant');
  return heard && OFFERS_TO_RELAX.test(heard.text) ? RELAX : ROLE_COLLAPSE_FALLBACK;
}
