/*
 * Turns the state of chat access into the texts and flags about the cup, and leads the member
 * through ordering one. For display, cupTexts builds a view from the state and the given time and
 * derives the rest from it. An order takes two steps: requestCup only puts a question into
 * chatAccessConfirm, and confirmCup takes it out, calls the facade and passes the answer to
 * afterSearch or afterStart. These two continue a waiting search if it was claimed, and otherwise
 * answer with a toast, an error text or a further question.
 */
import { chatAccessView, usablePendingSearch } from '../../agent/chatAccess';
import type { ChatAccess, ChatAccessState, ChatAccessView, FacadeResult } from '../../agent/types';
import type { ScreenState } from './screenState';
import type { Terminal } from './terminal';

/** The host's skills. Most of them need a cup. */
const SKILLS = [
  { label: '找人', capability: 'peopleSearch', needsCup: true },
  { label: '找机会', capability: 'opportunitySearch', needsCup: true },
  { label: '找项目', capability: 'projectSearch', needsCup: true },
  { label: '找社群', capability: 'communitySearch', needsCup: true },
  { label: '创业简报', capability: 'startupDigest', needsCup: true },
  { label: '平台帮助', capability: 'platformHelp', needsCup: false },
] as const;

/**
 * Rounds up, so a started minute counts in full: 61,000 ms gives 2 and 60,000 ms gives 1. A
 * negative rest gives 0.
 */
const minutesLeft = ({ remainingMs }: ChatAccessView) => Math.max(0, Math.ceil(remainingMs / 60_000));

/**
 * The tests follow the same order as in requestCup, so that the button names what a press will do.
 * A change to one needs the same change in the other. A pending operation goes before everything
 * else.
 */
function buttonLabel({ pendingOperation }: ChatAccessState, view: ChatAccessView): string {
  const { actions } = view.snapshot ?? {};
  const search = usablePendingSearch(view);
  if (pendingOperation) return pendingOperation.kind === 'search_confirmation' ? '正在确认…' : '正在开杯…';
  if (view.active && search) return '确认搜索';
  if (!actions?.canStartChatSession) return actions?.canUpgrade ? '开通会员' : '明天刷新';
  if (view.active) return '再来一杯';
  return search ? '开杯继续查找' : '开始畅聊';
}

/**
 * The first match wins. A search waiting under an active cup goes before the minutes left, and the
 * lines about the daily limit are reached only if no cup is active, no search waits and none can
 * be started.
 */
function hintOf(view: ChatAccessView): string {
  const { available, active, phase, snapshot } = view;
  if (!available) return '杯子只是今天的陈设，普通聊天照常';
  const search = usablePendingSearch(view);
  if (active && search) return '刚才的查找已冻结，确认后立即开始；不会再扣一杯';
  if (phase === 'drinking') return `畅聊中，还剩 ${minutesLeft(view)} 分钟`;
  if (phase === 'lingering') return `杯子喝空了 · 余韵还有 ${minutesLeft(view)} 分钟`;
  if (search) return '刚才的查找已经记下，开一杯就能继续';
  if (snapshot?.actions.canStartChatSession) return '普通聊天中 · 开一杯可使用搜索技能';
  return snapshot?.membership.active
    ? '今天的会员杯已用完，明天 0 点刷新；普通聊天照常'
    : '今天的赠饮已用完，普通聊天照常';
}

function timeLine(view: ChatAccessView): string {
  if (!view.available) return '畅聊时间同步中';
  if (!view.active) return '普通聊天 · 未开杯';
  // Any active phase other than 'lingering' is shown as chat time.
  return `${view.phase === 'lingering' ? '余韵' : '畅聊'}还剩 ${minutesLeft(view)} 分钟`;
}

/**
 * With 1 of 1 gifts and 2 of 3 member cups left, a member reads '今日赠饮 1/1 · 会员杯 2/3'. Without a
 * membership the second half is left out.
 */
function balanceOf({ daily, membership }: ChatAccess): string {
  const { complimentaryRemaining, complimentaryLimit, vipRemaining, vipLimit } = daily;
  const gift = `今日赠饮 ${complimentaryRemaining}/${complimentaryLimit}`;
  return membership.active ? `${gift} · 会员杯 ${vipRemaining}/${vipLimit}` : gift;
}

/** All texts about the member's cup. They change every minute, not every second. */
export function cupTexts(access: ChatAccessState, now: number) {
  const view = chatAccessView(access, now);
  const { available, active, fill, snapshot } = view;
  // A skill is on if the service grants its capability and a cup is active or not needed. Without
  // a cup, platformHelp can thus be on while peopleSearch is off. Without a snapshot, skills stays
  // undefined, which Skills shows as still synchronising.
  return {
    available,
    title: active ? '畅聊已经开启' : '普通聊天一直开放',
    balance: snapshot ? balanceOf(snapshot) : '',
    button: buttonLabel(access, view),
    busy: !!access.pendingOperation,
    hint: hintOf(view),
    timeLine: timeLine(view),
    /** Until the service has answered, the glass is only decoration and is drawn full. */
    percent: available ? Math.round(fill * 100) : 100,
    syncFailed: !available && access.status === 'error',
    canRetry: !!access.errorCode && access.action === 'retry_start' && !!access.pendingOperation,
    skills: snapshot
      ? SKILLS.map(({ label, capability, needsCup }) => ({
          label,
          needsCup,
          isOn: snapshot.capabilities[capability] && (active || !needsCup),
        }))
      : undefined,
  };
}

/**
 * Builds a new object at each call, so two results with equal texts are still not identical.
 * Compare their contents to find out whether something changed.
 */
export const cupOf = ({ groupAgentState, venueNow }: ScreenState) =>
  cupTexts(groupAgentState.chatAccess, venueNow);

/**
 * Uses up no drink: it opens a question or the membership window, or says that nothing is left
 * today.
 */
export function requestCup({ get, set, toast }: Terminal) {
  const { groupAgentState, venueNow } = get();
  const view = chatAccessView(groupAgentState.chatAccess, venueNow);
  // Without a snapshot it isn't known what the member may do, so the press has no effect.
  if (!view.snapshot) return;
  const { actions } = view.snapshot;
  // The waiting search goes before another cup. Otherwise a press meant to confirm the search
  // would ask about replacing the cup.
  if (view.active && usablePendingSearch(view)) set({ chatAccessConfirm: 'search' });
  else if (actions.canStartChatSession) set({ chatAccessConfirm: view.active ? 'replace' : 'start' });
  else if (actions.canUpgrade) set({ vipModalVisible: true });
  else toast('今天的畅聊饮品已用完，明天再来吧');
}

/** The texts of the question before a cup is started or a waiting search confirmed. */
export function confirmationOf(kind: 'start' | 'replace' | 'search', snapshot: ChatAccess | null) {
  if (kind === 'search')
    return {
      title: '确认刚才的查找？',
      body: '会按刚才记下的条件开始搜索；不会换杯、扣杯或延长当前畅聊时间。',
      cancel: '先不查',
      confirm: '确认搜索',
    };
  // The service names the source of the next drink. Anything but 'vip', even a missing snapshot,
  // reads as today's gift.
  const cup = snapshot?.actions.nextDrinkSource === 'vip' ? '会员杯' : '今日赠饮';
  return {
    title: kind === 'replace' ? '现在再来一杯？' : '开始这杯畅聊？',
    body:
      kind === 'replace'
        ? `会使用${cup}，在当前剩余时间上增加 30 分钟；结束后仍有 5 分钟余韵。`
        : `将使用${cup}，接下来 30 分钟可以找人、找机会、找合作项目、找社群和查看创业简报，喝完后还有 5 分钟余韵。`,
    more: snapshot?.pendingSearch ? '也会继续刚才记下的查找，不需要重新描述。' : undefined,
    cancel: '先不喝',
    confirm: '确认开杯',
  };
}

interface Outcome {
  pendingSearchOutcome?: { status: 'claimed' | 'unavailable' | 'none' };
}

/** Tells the host to continue the search that had to wait. */
function goOn({ sendThroughVenue, set }: Terminal, done: string) {
  // done says what has already succeeded. If the message can't be sent, the member learns that
  // only this last step has to be repeated.
  if (!sendThroughVenue('继续刚才的查找').ok) set({ uiError: `${done}，请再点一次“继续刚才的查找”` });
}

/**
 * The cast checks nothing at run time. Missing data gives undefined, which the callers treat as no
 * claimed search.
 */
const outcomeOf = ({ data }: FacadeResult) =>
  (data as Outcome | null | undefined)?.pendingSearchOutcome?.status;

export async function confirmCup(terminal: Terminal): Promise<void> {
  const { get, set, facade } = terminal;
  const { chatAccessConfirm: kind, drinkKey, groupAgentState } = get();
  if (!kind) return;
  // Cleared before the first wait, so a second press finds no question and returns above. One
  // question therefore sends one request.
  set({ chatAccessConfirm: null, uiError: null });
  if (kind === 'search') {
    const answer = await facade.confirmPendingSearch();
    if (terminal.isOpen()) afterSearch(terminal, answer);
    return;
  }
  // Passes on whether the snapshot holds a search, without testing here whether it is still
  // usable. An expired one can come back as 'unavailable', which afterStart handles.
  const answer = await facade.startChatSession({
    appearanceKey: drinkKey,
    replaceActive: kind === 'replace',
    includePendingSearch: !!groupAgentState.chatAccess.snapshot?.pendingSearch,
  });
  if (terminal.isOpen()) afterStart(terminal, answer);
}

/**
 * A lost search can arrive as a successful answer with 'unavailable' or as an error code, and both
 * give the same toast. If the cup has ended meanwhile, the member is told to open one first.
 */
function afterSearch(terminal: Terminal, answer: FacadeResult) {
  const { set, toast } = terminal;
  const { ok, errorCode, retryable } = answer;
  const outcome = outcomeOf(answer);
  if (ok && outcome === 'claimed') goOn(terminal, '搜索已经确认');
  else if ((ok && outcome === 'unavailable') || errorCode === 'pending_search_unavailable')
    toast('刚才的查找已过期，请重新告诉我');
  else if (errorCode === 'chat_session_required') toast('这杯已经结束，请先开一杯再继续查找');
  else if (retryable) set({ uiError: '确认结果尚未返回，可以使用同一次操作重试' });
  else set({ uiError: '这次搜索暂时没有确认成功，请重新试一次' });
}

function afterStart(terminal: Terminal, answer: FacadeResult) {
  const { set, toast } = terminal;
  // ok speaks of the cup alone, so an expired search is still reported together with the good
  // news.
  if (answer.ok) {
    const outcome = outcomeOf(answer);
    if (outcome === 'claimed') goOn(terminal, '畅聊已经开始');
    else if (outcome === 'unavailable') toast('畅聊已经开始；刚才的查找已过期，请重新告诉我');
    else toast('这杯已经为你留好，接下来可以畅聊');
    return;
  }
  switch (answer.errorCode) {
    case 'membership_required':
      return set({ vipModalVisible: true });
    case 'active_session_confirmation_required':
      // Asks again with the other kind, so the next confirmCup sends replaceActive as true.
      return set({ chatAccessConfirm: 'replace' });
    case 'daily_drink_limit_reached':
      return toast('今天的畅聊饮品已用完，明天会刷新');
    case 'invalid_drink':
      // Opens the menu along with the error, so another drink can be chosen at once.
      return set({ drinkMenuOpen: true, uiError: '这款饮品暂时不能开启畅聊，请重新选一杯' });
    case 'idempotency_conflict':
      return set({ uiError: '这次开杯已结束，请重新确认后再试' });
    default:
      set({
        uiError: answer.retryable
          ? '开杯结果尚未确认，可以使用同一次操作重试'
          : '这杯暂时没有开成，请稍后重试',
      });
  }
}

/** Sends the same order again. The service carries it out only once. */
export async function retryCup({ facade, isOpen, set }: Terminal): Promise<void> {
  // Success clears the earlier error text, and a failure replaces it.
  const { ok } = await facade.retryStartChatSession();
  if (isOpen()) set({ uiError: ok ? null : '仍未确认开杯结果，请稍后刷新' });
}
