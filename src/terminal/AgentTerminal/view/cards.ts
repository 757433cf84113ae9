/*
 * Turns search logs and the host's recommendations into cards with ready labels and permissions.
 * `buildResults` assigns each log to a run, collects the cards of people and of things separately,
 * and puts the recommendation in place of the people found by its run. `chooseShown` then ranks
 * these groups and picks a single one for the counter. Nothing is kept between calls, so the cards
 * follow from the state alone.
 */
import type { CandidateActionState, GroupAgentState } from '../../../agent/types';
import { settings } from '../../../settings';
import type {
  ProjectionCandidate,
  ReferralStatus,
  SearchLog,
  SearchLogItem,
} from '../../../store/records/groupAgent';

/** A person whom the host has found. */
export interface CandidateCard {
  id: string;
  /** Set for a result of a public search. Other cards are recommendations of the host. */
  kind?: 'public';
  title: string;
  subtitle: string;
  avatar: string | null;
  fullIntro: string | null;
  showDoingFact: boolean;
  doing: string | null;
  need: string | null;
  worthMeeting: string | null;
  relationLabel: string;
  canOpenProfile: boolean;
  profileUserId: string | null;
  inviteText: string | null;
  /**
   * Null if the person isn't a contact from a shared group or there is no text to copy.
   */
  copyAction: ActionView | null;
  /** An introduction by the operators, to somebody with whom the member shares no group. */
  referral: ActionView | null;
  quickContact: { label: string; canTrigger: boolean };
  /**
   * Can be set while `canTrigger` is false, so it doesn't by itself permit the contact.
   */
  quickContactUserId: string | null;
  quickContactText: string;
}

export interface ActionView {
  label: string;
  /**
   * False whenever `busy` is true, which keeps a running request from being started twice.
   */
  canTrigger: boolean;
  busy: boolean;
}

/** A project, an opportunity, a community or an article. */
export interface ProjectResultCard {
  /**
   * Made of run, resource and record, so the same record found by two runs has two different ids.
   */
  id: string;
  recordId: string;
  resource: ResultResource;
  kindLabel: string;
  title: string;
  subtitle: string;
  metadata: string[];
  detailUrl: string | null;
  canOpenDetail: boolean;
}

/** The results of a run. A search without a known run has a group of its own. */
export interface ResultGroup<Card> {
  /**
   * The id of the run, or `search:` and the search's id if the run isn't known.
   */
  runId: string;
  cards: Card[];
  /** Whether the group is shown even if the conversation has no message of its run. */
  allowFallback: boolean;
}

/**
 * People are missing here on purpose of the types: logs of `users` become candidate cards instead.
 */
const RESOURCES = ['ideas', 'projects', 'groups', 'weekly', 'blog'] as const;
export type ResultResource = (typeof RESOURCES)[number];
const KIND_LABELS: Record<ResultResource, string> = {
  ideas: '创业机会',
  projects: '创业项目',
  groups: '创业社群',
  weekly: '博客文章',
  blog: '博客文章',
};

/**
 * Limits the search results of a run. The cards of a recommendation aren't cut.
 */
const MOST = 3;
const QUICK_CONTACT = '直接发起联系';
/**
 * Only ids made of digits can open a profile or a record: `42` stays `42`, while `u42` and an
 * empty id give null.
 */
const digits = (id: string) => (/^\d+$/.test(id) ? id : null);
const joined = (...texts: (string | undefined)[]) => texts.filter(Boolean).join(' · ');

type Public = Pick<ProjectionCandidate, 'candidate_id' | 'display_name' | 'short_intro' | 'avatar'>;

/**
 * Serves both people from a search and public candidates of a recommendation. Its actions depend
 * only on a numeric id, not on the agent's capabilities or on whether actions are disabled.
 */
function publicCard({ candidate_id: id, display_name, short_intro, avatar }: Public): CandidateCard {
  const userId = digits(id);
  return {
    id,
    kind: 'public',
    title: display_name || `用户${id}`,
    subtitle: short_intro || '公开资料',
    avatar: avatar || null,
    fullIntro: null,
    showDoingFact: false,
    doing: null,
    need: null,
    worthMeeting: null,
    relationLabel: '来自公开搜索结果',
    canOpenProfile: !!userId,
    profileUserId: userId,
    inviteText: null,
    copyAction: null,
    referral: null,
    quickContact: { label: QUICK_CONTACT, canTrigger: !!userId },
    quickContactUserId: userId,
    quickContactText: '你好，在Kinmora看到你的公开资料，希望能和你交流合作。',
  };
}

type CopyStatus = NonNullable<CandidateActionState['copy']>['status'];
/**
 * A status without an entry keeps the ordinary label of the button.
 */
const COPY_LABELS: Partial<Record<CopyStatus, string>> = {
  copying: '正在复制…',
  reporting: '正在同步复制状态…',
  local_only: '已复制，状态未同步 · 重试',
  pending_confirmation: '已复制，服务器待确认 · 刷新',
  error: '复制失败 · 重试',
};

function copyAction(
  { source_scope, connection, invite_text }: ProjectionCandidate,
  status: CopyStatus | undefined,
  allowed: boolean,
): ActionView | null {
  if (source_scope !== 'same_group' || connection?.type !== 'same_group_manual') return null;
  // Comes before the check of the text, so a finished copy is still shown when the record has no
  // text.
  if (connection.status === 'copied') return { label: '联系词已复制', canTrigger: false, busy: false };
  if (!invite_text) return null;
  // Only these two states block the button. After an error or an unconfirmed copy it stays usable,
  // as its label offers a retry or a refresh.
  const busy = status === 'copying' || status === 'reporting';
  return { label: (status && COPY_LABELS[status]) ?? '复制联系词', canTrigger: allowed && !busy, busy };
}

/** How far the operators are with an introduction. */
const REFERRAL_LABELS: Record<ReferralStatus, string> = {
  not_requested: '请运营引荐',
  requested: '运营已收到请求',
  dispatched: '运营正在联系对方',
  accepted: '对方愿意认识你',
  introduced: '运营已为你们引荐',
};
type RequestStatus = NonNullable<CandidateActionState['referral']>['status'];
const REQUEST_LABELS: Partial<Record<RequestStatus, string>> = {
  submitting: '正在提交…',
  requires_wechat: '先关联微信 ›',
  pending_confirmation: '已提交，待确认 · 刷新',
  error: '提交失败 · 重试',
};

function referral(
  { connection, admin_referral }: ProjectionCandidate,
  request: RequestStatus | undefined,
  allowed: boolean,
): ActionView | null {
  if (connection?.type !== 'admin_referral' || !admin_referral) return null;
  const { status } = admin_referral;
  // The member's own request matters only until the operators' record moves on. With the record at
  // `requested` and the local request at `error`, the card says that the request was received, and
  // can't be triggered.
  const isOpen = status === 'not_requested';
  const label = (isOpen && request && REQUEST_LABELS[request]) || REFERRAL_LABELS[status];
  const busy = isOpen && request === 'submitting';
  return { label, canTrigger: isOpen && allowed && !busy, busy };
}

function relationOf({ source_scope, shared_groups, shared_group }: ProjectionCandidate): string {
  // The single group is used only if the list is null or undefined. An empty list is taken at its
  // word and leads to the text for no shared group.
  const groups = source_scope === 'same_group' ? (shared_groups ?? (shared_group ? [shared_group] : [])) : [];
  const names = groups.map(({ group_name }) => group_name).filter(Boolean);
  return names.length ? `与你同在：${names.join('、')}` : '与你暂无共同群组';
}

function recommendedCard(state: GroupAgentState, candidate: ProjectionCandidate): CandidateCard {
  const { capability, actionsDisabled, projectionError } = state;
  const { candidate_id: id, role, full_intro, quick_connect_copy } = candidate;
  const doing = candidate.doing || null;
  // Without permission to view the profile the id is withheld, which also turns off the quick
  // contact.
  const userId = candidate.can_view_profile ? digits(id) : null;
  const disabled = actionsDisabled || !!projectionError;
  // Contact actions wait until the history is loaded and no run is active. Opening a profile needs
  // less: it is only barred while actions are disabled or the projection has an error.
  const isSettled = capability.enabled && state.historyStatus === 'loaded' && !state.activeRun;
  const isActionable = !disabled && isSettled;
  const actions = state.actionsByCandidate[id];
  const canOpenProfile = !disabled && !!userId && !!capability.actions?.viewProfile;

  const subtitle = candidate.short_intro || role || doing || '职业身份未提供';
  // Avoids saying the same thing twice. With the role `PM`, the activity `X` and no introductions,
  // the subtitle is `PM`, the full text is `X`, and the separate fact is hidden. If there is a
  // full introduction with other words, `X` appears as the fact.
  const fullIntro = full_intro || (doing !== subtitle ? doing : null);
  const background = doing ? `“${doing}”相关背景` : '公开资料';
  return {
    id,
    title: candidate.display_name || (candidate.is_masked ? '匿名合作伙伴' : '合作伙伴'),
    subtitle,
    avatar: candidate.avatar || null,
    fullIntro,
    showDoingFact: !!role && !!doing && doing !== subtitle && doing !== fullIntro,
    doing,
    need: candidate.need || null,
    worthMeeting: candidate.worth_meeting || null,
    relationLabel: relationOf(candidate),
    canOpenProfile,
    profileUserId: canOpenProfile ? userId : null,
    inviteText: candidate.invite_text || null,
    copyAction: copyAction(
      candidate,
      actions?.copy?.status,
      isActionable && !!capability.actions?.inviteCopy,
    ),
    referral: referral(
      candidate,
      actions?.referral?.status,
      isActionable && !!digits(id) && !!capability.actions?.adminReferral,
    ),
    quickContact: { label: QUICK_CONTACT, canTrigger: isActionable && !!userId },
    quickContactUserId: userId,
    quickContactText: quick_connect_copy || `你好，在Kinmora看到你的${background}，希望能和你交流合作。`,
  };
}

/** Finds the run of a search. Older records don't name it, but the search's id begins with it. */
function createRunFinder({ messages, runs }: GroupAgentState) {
  // Gathered at the first log that needs it and then reused. A finder therefore fits only the
  // state it was created with.
  let runIds: string[] | undefined;
  return ({ run_id, search_id }: SearchLog): string => {
    if (run_id) return run_id;
    // Longest first, because one id can begin another. The search `a:b:1` fits both `a` and `a:b`,
    // and must go to `a:b`.
    runIds ??= [...new Set([...messages.map(({ runId }) => runId ?? ''), ...Object.keys(runs)])]
      .filter(Boolean)
      .sort((a, b) => b.length - a.length);
    return runIds.find((runId) => search_id.startsWith(`${runId}:`)) ?? `search:${search_id}`;
  };
}

/** Collects the cards by run: at most three each, without duplicates. */
function collect<Card>(
  logs: readonly { log: SearchLog; runId: string }[],
  toCard: (item: SearchLogItem, log: SearchLog, runId: string) => Card,
): ResultGroup<Card>[] {
  // Maps keep the order of insertion, so groups appear in the order of their first log and the
  // earliest cards stay.
  const groups = new Map<string, Map<string, Card>>();
  for (const { log, runId } of logs) {
    // Several logs of a run share one map, so the limit holds for the run: two logs with two
    // different items each give three cards.
    const cards = groups.get(runId) ?? new Map<string, Card>();
    groups.set(runId, cards);
    for (const entry of Array.isArray(log.items) ? log.items : []) {
      // Ids may arrive as numbers or with spaces, and are made uniform before they are compared.
      // An item without an id or a name is dropped.
      const item = { ...entry, id: String(entry.id ?? '').trim(), name: String(entry.name ?? '').trim() };
      // The resource belongs to the key, since records of different kinds can have the same
      // number: `ideas:7` and `projects:7` are two cards.
      const key = `${log.resource}:${item.id}`;
      if (item.id && item.name && !cards.has(key) && cards.size < MOST)
        cards.set(key, toCard(item, log, runId));
    }
  }
  return [...groups]
    .filter(([, cards]) => cards.size > 0)
    .map(([runId, cards]) => ({ runId, cards: [...cards.values()], allowFallback: false }));
}

const foundPerson = ({ id, name, summary, city, industry, role }: SearchLogItem) =>
  publicCard({ candidate_id: id, display_name: name, short_intro: summary || joined(city, industry, role) });

/** Articles open only on the service's own site. */
function detailUrlOf(resource: ResultResource, { id, url }: SearchLogItem): string | null {
  const site = settings.memberSite;
  // Anything but a full web address counts as none, including relative paths and other schemes.
  const address = /^https?:\/\//i.test(url ?? '') ? url : null;
  if (resource === 'weekly' || resource === 'blog') {
    const blog = `${site}/blog/`;
    // The address must continue the blog's path with a name: `post-1`, `post-1/` and `post-1?x=2`
    // pass, but the bare blog page doesn't. The prefix is compared without regard to case.
    const isArticle =
      address?.toLowerCase().startsWith(blog.toLowerCase()) &&
      /^[\w-]+(\/|[/?#]\S+)?$/.test(address.slice(blog.length));
    return isArticle ? address : null;
  }
  // Only a project can do without an address of its own, as its page follows from a numeric id.
  return address ?? (resource === 'projects' && digits(id) ? `${site}/projects/${id}` : null);
}

function foundResult(item: SearchLogItem, log: SearchLog, runId: string): ProjectResultCard {
  // The cast holds because `buildResults` passes on only logs whose resource is in `RESOURCES`.
  const resource = log.resource as ResultResource;
  const isEvent = /[?&]check_events=/.test(item.url ?? '');
  const metadata = [item.industry, item.role, item.city].filter(Boolean);
  const detailUrl = detailUrlOf(resource, item);
  const isArticle = resource === 'weekly' || resource === 'blog';
  const fallback =
    resource === 'groups'
      ? '查看社群成员与报名'
      : isArticle
        ? '点开阅读全文'
        : metadata.join(' · ') || '查看项目详情';
  // Ideas and groups open by their numeric id, even without an address. A group never opens by
  // address alone: with the id `x1` and a valid link it still can't be opened.
  const isRecord = (resource === 'ideas' || resource === 'groups') && !!digits(item.id);
  return {
    id: `${runId}:${resource}:${item.id}`,
    recordId: item.id,
    resource,
    kindLabel: isEvent ? '创业活动' : KIND_LABELS[resource],
    title: item.name,
    subtitle: item.summary || fallback,
    metadata,
    detailUrl,
    canOpenDetail: isRecord || (resource !== 'groups' && !!detailUrl),
  };
}

export interface Results {
  people: ResultGroup<CandidateCard>[];
  things: ResultGroup<ProjectResultCard>[];
}

/** Groups all results by their run. */
export function buildResults(state: GroupAgentState): Results {
  const runOf = createRunFinder(state);
  const logs = state.searchLogs.map((log) => ({ log, runId: runOf(log) }));
  const people = collect(
    logs.filter(({ log }) => log.resource === 'users'),
    foundPerson,
  );
  const things = collect(
    logs.filter(({ log }) => (RESOURCES as readonly unknown[]).includes(log.resource)),
    foundResult,
  );
  const { projection } = state;
  // An empty recommendation replaces nothing, so the people found by the search stay.
  if (!projection?.candidates.length) return { people, things };
  const cards = projection.candidates.map((candidate) =>
    candidate.kind === 'public' ? publicCard(candidate) : recommendedCard(state, candidate),
  );
  const group = { runId: projection.run_id, cards, allowFallback: true };
  // Without a group of the same run the index is -1, and the recommendation is added at the end,
  // where there is nothing to remove.
  const at = people.findIndex(({ runId }) => runId === group.runId);
  // The recommendation replaces the search results that it was made from.
  people.splice(at < 0 ? people.length : at, 1, group);
  return { people, things };
}

/** Chooses the cards on the counter: those of the active run, else of the last one that spoke or searched. */
export function chooseShown(
  state: GroupAgentState,
  messages: readonly { runId: string | null }[],
  { people, things }: Results,
): { candidates: CandidateCard[]; projectResults: ProjectResultCard[] } {
  const runOf = createRunFinder(state);
  // Three numbers in order of weight: whether the run is active, its last message, and its last
  // search of this kind. A missing message or search gives -1 and so ranks below one at index 0.
  const rankOf = (isPeople: boolean, runId: string) => [
    state.activeRun?.runId === runId ? 1 : 0,
    messages.findLastIndex((message) => message.runId === runId),
    state.searchLogs.findLastIndex((log) => (log.resource === 'users') === isPeople && runOf(log) === runId),
  ];
  // The first difference decides: `[0, 5, 0]` beats `[0, 4, 9]`. Equal ranks are not greater, so
  // the earlier group keeps its place.
  const isGreater = (a: number[], b: number[]) => {
    const at = a.findIndex((value, index) => value !== b[index]);
    return at >= 0 && a[at]! > b[at]!;
  };
  // For people and things of one run the first two numbers are equal, so the later search decides.
  // If the recommendation's run has no search for people, things found by that run win.
  const ranked = [
    ...people.map(({ runId, cards }) => ({
      rank: rankOf(true, runId),
      candidates: cards,
      projectResults: [],
    })),
    ...things.map(({ runId, cards }) => ({
      rank: rankOf(false, runId),
      candidates: [],
      projectResults: cards,
    })),
  ];
  const [first, ...others] = ranked;
  if (!first) return { candidates: [], projectResults: [] };
  return others.reduce(
    (best, one) => (isGreater(one.rank, best.rank) ? one : best),
    first as (typeof ranked)[0],
  );
}
