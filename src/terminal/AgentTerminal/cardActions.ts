/*
 * Carries out what the member chooses on a card: opening a page, copying an invitation or asking
 * for an introduction. Where the service is asked first, isOpen is checked after the wait, because
 * the terminal may have closed meanwhile and must then show no toast and open no page. Before a
 * page opens, the views listed in closed are shut.
 */
import type { Terminal } from './terminal';
import type { CandidateCard, ProjectResultCard } from './view/cards';

const UNAVAILABLE = '当前推荐已不可用，请刷新后重试';

/** Asks the service before anything is done with a recommended person. Public profiles are open to everybody. */
async function isAllowed(
  { facade, isOpen, toast }: Terminal,
  { id, kind }: CandidateCard,
  action: 'view_profile' | 'quick_contact',
): Promise<boolean> {
  // A public card passes without a request, because the left side already decides.
  const ok = kind === 'public' || (await facade.authorizeCandidate(id, action)).ok;
  if (!ok && isOpen()) toast(UNAVAILABLE);
  // Also false if the terminal closed during the wait, so the callers need no check of their own.
  return ok && isOpen();
}

/**
 * Merged into the state by set, so the member doesn't return to a card or history that is still
 * open.
 */
const closed = { selectedCandidateId: null, selectedProjectResultId: null, historyOpen: false };

export async function openProfile(terminal: Terminal, candidate: CandidateCard): Promise<void> {
  const { profileUserId: userId } = candidate;
  if (!(await isAllowed(terminal, candidate, 'view_profile'))) return;
  terminal.set(closed);
  if (userId) terminal.navigation.navigate('HomeDetail', { userId });
}

export async function openQuickContact(terminal: Terminal, candidate: CandidateCard): Promise<void> {
  const { quickContact, quickContactUserId: userId } = candidate;
  if (!quickContact.canTrigger || !userId) return;
  if (!(await isAllowed(terminal, candidate, 'quick_contact'))) return;
  terminal.set(closed);
  terminal.navigation.navigate('Contact', { userId });
}

/** Copies the invitation, then reports that to the service. The button shows whether the report has arrived. */
export async function copyInvite(terminal: Terminal, { id, copyAction }: CandidateCard): Promise<void> {
  const { facade, get, isOpen, toast } = terminal;
  if (!copyAction?.canTrigger) return;
  const { ok, errorCode } = await facade.copyInvite(id);
  if (ok || errorCode === 'action_busy' || !isOpen()) return;
  // localCopied means that the text did reach the clipboard and only the report failed, so no
  // toast calls the card unavailable.
  if (errorCode === 'clipboard_failed') toast('复制失败，请检查剪贴板权限');
  else if (!get().groupAgentState.actionsByCandidate[id]?.copy?.localCopied) toast(UNAVAILABLE);
}

/** Asks the operators for an introduction. They reach the member by WeChat, so that has to be linked first. */
export async function askForReferral(terminal: Terminal, { id, referral }: CandidateCard): Promise<void> {
  const { facade, get, isOpen, navigation, toast } = terminal;
  if (!referral?.canTrigger) return;
  // With this status on record, a press leads to the page for linking and sends no request.
  if (get().groupAgentState.actionsByCandidate[id]?.referral?.status === 'requires_wechat') {
    terminal.set(closed);
    return navigation.navigate('Profile', { screen: 'SocialBind' });
  }
  const { ok, errorCode } = await facade.requestAdminReferral(id);
  if (!isOpen()) return;
  if (ok) toast('运营收到了，会先问过对方再介绍你们认识');
  else if (errorCode === 'missing_unionid') toast('运营会用微信联系你，请先关联微信');
}

export function openResult({ set, toast, navigation }: Terminal, result: ProjectResultCard) {
  const { resource, recordId, title, detailUrl, kindLabel, canOpenDetail } = result;
  if (!canOpenDetail) return toast(`该${kindLabel || '结果'}暂无可打开的详情页`);
  set(closed);
  // Events and clubs are communities with a page of their own.
  const [, event] = /[?&]event_id=(\d+)/.exec(detailUrl ?? '') ?? [];
  // '?club_id=42' gives the string '42'. Without a match the empty array leaves club undefined.
  const [, club] = /[?&]club_id=(\d+)/.exec(detailUrl ?? '') ?? [];
  // The order matters: an idea opens by its recordId whatever its address contains, an event goes
  // before a club, and the plain web page comes last.
  if (resource === 'ideas') navigation.navigate('IdeaDetail', { ideaId: recordId });
  else if (event)
    navigation.navigate(detailUrl?.includes('one_pager') ? 'ImageEvent' : 'EventDetail', { eventId: event });
  else if (club) navigation.navigate('GroupDetail', { groupId: club });
  else if (resource === 'groups') navigation.navigate('SourceList', { sourceId: Number(recordId), title });
  else if (detailUrl) navigation.navigate('WebPage', { uri: detailUrl });
}
