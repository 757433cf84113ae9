/*
 * Decides what stands in the host's place: a message, a notice or both. The cases are tried in
 * order and the first that fits wins: no visit, a visit that isn't ready, the group agent's mode,
 * something said during this visit, a conversation that goes on, the administrator's session, and
 * last the greeting. Messages are expected oldest first, because the latest is searched from the
 * end.
 */
import type { GroupAgentState, VenueGreeting } from '../../../agent/types';
import { type VisitCursor, visitMessageKey } from '../visit';
import type { TerminalMessage } from './messages';

export interface TerminalNotice {
  text: string;
  action?: 'recover_venue' | 'greet_again';
}

/** The host's reply or a notice in its place, and the member's last message. */
export interface ReplyBar {
  message?: TerminalMessage;
  latestUser?: TerminalMessage;
  notice?: TerminalNotice;
}

/**
 * Also used for a greeting status that has no text in the table below.
 */
const UNAVAILABLE = '吧台前的位置留给你。直接说说想喝什么，或最近在做的事。';
const GREETING: Partial<Record<VenueGreeting['status'], string>> = {
  queued: '正在准备这次到访的招呼，你也可以直接开口。',
  sending: '正在把你的到访告诉吧台，你也可以直接开口。',
  pending: '正在结合我们之前聊过的，为你准备这次招呼。',
  unknown: '这次招呼的状态还待确认。可以恢复状态，也可以直接聊。',
  not_found: '正在重新确认这次到访，不会另开一轮对话。',
  failed: '这次招呼暂时没有接上。你可以直接聊，或请我再招呼一次。',
  skipped: '这次先不单独招呼了，你可以直接聊。',
};
/**
 * Keyed by the reason code. A reason that isn't listed gets the general text for a skipped
 * greeting.
 */
const SKIPPED: Record<string, string> = {
  superseded_by_user: '先听你说，接下来直接聊。',
  superseded_by_visit: '已有一次更新的到访，这次就不重复招呼了。',
  episode_changed: '已经开启新一轮，我们从这里继续聊。',
  conversation_busy: '之前的话题还在处理中，不再插入新的招呼。',
  expired: '这次招呼已经过期。可以直接聊，或请我再招呼一次。',
  feature_disabled: '当前不单独发送到店招呼，你仍可以直接聊。',
};

function greetingNotice({ greeting }: GroupAgentState, visit: VisitCursor): TerminalNotice {
  const isOwn = greeting.visitId === visit.visitId;
  // A greeting of another visit says nothing about this one. Until its own arrives, this visit
  // counts as queued, or as unavailable if it has an error.
  const status = isOwn ? greeting.status : visit.lastError ? 'unavailable' : 'queued';
  const reason = (isOwn && greeting.reasonCode) || '';
  const text = GREETING[status] ?? UNAVAILABLE;
  // Only the table's own keys count, since the reason is an arbitrary string: `constructor` would
  // otherwise find an inherited function instead of a text.
  if (status === 'skipped')
    return {
      text: (Object.hasOwn(SKIPPED, reason) && SKIPPED[reason]) || text,
      action: reason === 'expired' ? 'greet_again' : undefined,
    };
  if (status === 'unknown') return { text, action: 'recover_venue' };
  return { text, action: status === 'failed' ? 'greet_again' : undefined };
}

function pendingNotice({ banner, activeRun }: GroupAgentState): TerminalNotice {
  // A banner takes precedence over an active run, so a failed message isn't shown as being
  // listened to.
  if (banner) return { text: '这条消息暂未发送成功，请稍后再试。' };
  return { text: activeRun ? '正在认真听你说，稍等片刻…' : '你的话已留在吧台，正在同步回复状态。' };
}

const isUser = ({ sender }: TerminalMessage) => sender === 'user';
const isAgent = ({ sender }: TerminalMessage) => sender === 'agent';
/**
 * A greeting comes without a question, so it can't serve as the answer to one.
 */
const isReply = (message: TerminalMessage) => isAgent(message) && message.resultKind !== 'greeting';

export function buildBarDisplay(
  state: GroupAgentState,
  messages: readonly TerminalMessage[],
  visit?: VisitCursor,
): ReplyBar {
  const last = { message: messages.findLast(isAgent), latestUser: messages.findLast(isUser) };
  if (!visit) return last;
  // Holds back even older messages until the visit is ready, because what is new can't be told
  // before its baseline exists.
  if (!visit.active || !visit.ready) return { notice: { text: '正在准备这次到访…' } };
  if (state.executionMode === 'group_agent') {
    const text = state.executionModeNotice;
    return { ...last, notice: text ? { text } : undefined };
  }

  // Messages that were there when the visit began. They don't count as said during it.
  const known = new Set(visit.baselineMessageKeys);
  const isNew = (message: TerminalMessage) => !known.has(visitMessageKey(message));
  const said = messages.findLast((message) => isUser(message) && isNew(message));
  // The answer must belong to the same run: for a question of run `b`, a reply of run `a` is
  // passed over and a notice stands in. A question without a run can't be matched yet, so it gets
  // the notice too.
  if (said) {
    const message = said.runId
      ? messages.findLast((one) => isReply(one) && one.runId === said.runId)
      : undefined;
    return { latestUser: said, message, notice: message ? undefined : pendingNotice(state) };
  }

  if (visit.continuingConversation) {
    const { latestUser } = last;
    const message = messages.findLast(isReply) ?? last.message;
    // Answered means that the reply comes later in the list. With the question at 4 and the reply
    // at 5 the reply is shown; with the reply at 3 the notice is.
    const isAnswered = message && (!latestUser || messages.indexOf(latestUser) < messages.indexOf(message));
    return isAnswered || !latestUser ? { latestUser, message } : { latestUser, notice: pendingNotice(state) };
  }

  if (state.debug.adminMode) {
    // Leaves out local messages and runs known before the visit, since an earlier run can still
    // add a message with a new key.
    const isOfVisit = (one: TerminalMessage) =>
      isAgent(one) && !one.localOnly && isNew(one) && !visit.baselineRunIds.includes(one.runId ?? '');
    return { message: messages.findLast(isOfVisit), notice: { text: '当前为隔离的运营管理员会话。' } };
  }

  const { greeting } = state;
  const { status, text, runId, suggestedReplies } = greeting;
  const isHere = greeting.visitId === visit.visitId && greeting.visible && !greeting.superseded;
  // Anything short of a final, visible greeting of this visit with a text becomes a notice.
  if (!isHere || status !== 'final' || !text) return { notice: greetingNotice(state, visit) };
  // Gives the greeting the shape of an ordinary message. Its id depends only on the visit, so it
  // stays the same each time the bar is built.
  const message: TerminalMessage = {
    id: `venue-greeting:${visit.visitId}`,
    sender: 'agent',
    kind: 'text',
    resultKind: 'greeting',
    text,
    runId,
    clientMessageId: null,
    status: 'confirmed',
    suggestedReplies,
    reactionSpans: [],
    reactionVotes: {},
  };
  return { message };
}
