/*
 * Gives each member drinks, called cups, that open searches for a limited time, and serves the
 * routes that read this state, start a cup and confirm a kept search. A search asks admit first,
 * which lets it pass or returns a code and may keep it. Starts and confirmations run inside once
 * and can then take the kept search through claim. There are no timers: cups, kept searches and
 * daily counts are compared with the world's clock when they are next read. Everything is held in
 * memory, in one Cups object for each member of a world.
 */
import { randomUUID } from 'node:crypto';
import { DAY } from '../../src/shell/commonUtils/dates';
import type {
  ChatAccessRecord,
  DrinkSessionAnswer,
  DrinkSessionRequest,
  DrinkSource,
  PendingSearchOutcomeRecord,
  Plan,
  SearchConfirmationRequest,
  SearchIntent,
} from '../../src/store/records/groupAgent';
import { LIMITS } from '../limits';
import { type Call, Refusal, type Routes, withBody } from '../route';
import { membershipPlan, standing } from '../standing';
import { getOrMake, type Member, type World } from '../world';
import { entryOf } from './entry';
import { drinkForm, searchForm } from './forms';

const MINUTE = 60_000;
const DRINKING = 30 * MINUTE;
const LINGERING = 5 * MINUTE;
/** How long the host remembers a search that waits for a cup. */
const WAITING = 30 * MINUTE;

interface Cup {
  id: number;
  drink: string;
  source: DrinkSource;
  /**
   * The membership plan behind a vip cup; null for a complimentary one, even if the member has a
   * plan.
   */
  plan: Plan | null;
  startedAt: number;
  emptyAt: number;
}

interface WaitingSearch {
  ref: string;
  intent: SearchIntent;
  until: number;
}

const iso = (time: number) => new Date(time).toISOString();
/**
 * Adds eight hours and takes the UTC date of the result, so 16:30 UTC already counts as the next
 * day in Shanghai.
 */
const shanghaiDay = (time: number) => iso(time + 8 * 60 * MINUTE).slice(0, 10);

/** A member's cups. Searches need one that is running, or has run out only minutes ago. */
class Cups {
  private cup?: Cup;
  private day = '';
  private used = { complimentary: 0, vip: 0 };
  private waiting?: WaitingSearch;
  /** The answers to starts and confirmations by their key, so that a repeated request changes nothing. */
  private readonly known = new Map<string, { body: string; outcome: PendingSearchOutcomeRecord }>();
  private revision = 0;
  private content = '';

  constructor(
    private readonly world: World,
    private readonly member: Member,
  ) {}

  private get now() {
    return this.world.now().getTime();
  }

  /** The current cup, if there is one. */
  get active(): Cup | undefined {
    // A cup that is empty at 12:30 is returned until just before 12:35.
    return this.cup && this.now < this.cup.emptyAt + LINGERING ? this.cup : undefined;
  }

  /**
   * The kept search while its time lasts. `waiting` itself can still hold an expired one.
   */
  private get search(): WaitingSearch | undefined {
    return this.waiting && this.now < this.waiting.until ? this.waiting : undefined;
  }

  /**
   * Returns the code of what a search still needs, or undefined. Without a cup, the search is kept until there is
   * one.
   */
  admit(intent: SearchIntent, resumes: boolean): string | undefined {
    // There is room for one search: a newer one replaces it, and the older ref no longer matches.
    if (!this.active) {
      this.waiting = { ref: `psr_${randomUUID()}`, intent, until: this.now + WAITING };
      return 'chat_session_required';
    }
    // The search stays kept here, so that confirm can claim it.
    if (resumes && this.search) return 'search_confirmation_required';
    // A search that passes drops the kept one, whose ref can't be claimed afterwards.
    this.waiting = undefined;
    return undefined;
  }

  private membership() {
    const until = standing(this.world, this.member).vipUntil?.getTime() ?? 0;
    const plan = until > this.now ? membershipPlan(this.world, this.member) : null;
    return { active: plan !== null, plan, expires_at: plan && iso(until) };
  }

  /**
   * Returns what remains of today's allowances. It also moves `day` and `used` on to a new day, so
   * it has to run before either is used; record and start depend on that.
   */
  private left() {
    const today = shanghaiDay(this.now);
    if (today !== this.day) {
      this.day = today;
      this.used = { complimentary: 0, vip: 0 };
    }
    const { plan } = this.membership();
    const limit = plan ? LIMITS.cups[plan] : 0;
    // The plan can change during the day. With 3 vip cups used and a limit that is now 2, this
    // gives 2, so that 0 are left and not -1.
    const vip = Math.min(this.used.vip, limit);
    return { complimentary: LIMITS.cups.user - this.used.complimentary, vip: limit - vip, limit };
  }

  /** Which allowance the next cup would use; null if none is left today. */
  nextSource(): DrinkSource | null {
    const left = this.left();
    return left.complimentary ? 'complimentary' : left.vip ? 'vip' : null;
  }

  /**
   * Describes the state for the app. This is more than a read: it can begin a new day and raise
   * the revision.
   */
  record(): ChatAccessRecord {
    const { now, active: cup, search } = this;
    const left = this.left();
    const next = this.nextSource();
    const membership = this.membership();
    const active = cup !== undefined;
    const reason = active
      ? 'active_session'
      : next
        ? (`${next}_available` as const)
        : membership.active
          ? 'daily_drink_limit_reached'
          : 'membership_required';
    const lasting = {
      mode: active ? 'active' : 'ordinary',
      timezone: 'Asia/Shanghai',
      membership,
      daily: {
        date: this.day,
        complimentary_limit: LIMITS.cups.user,
        complimentary_used: LIMITS.cups.user - left.complimentary,
        complimentary_remaining: left.complimentary,
        vip_limit: left.limit,
        vip_used: left.limit - left.vip,
        vip_remaining: left.vip,
      },
      capabilities: {
        ordinary_chat: true,
        people_search: active,
        project_search: active,
        opportunity_search: active,
      },
      actions: {
        next_drink_source: next,
        can_start_chat_session: next !== null,
        can_upgrade: !membership.active && next === null,
        next_reset_at: iso(Date.parse(`${this.day}T00:00:00+08:00`) + DAY),
        reason,
      },
      pending_search: search
        ? ({
            version: 1,
            ref: search.ref,
            intent: search.intent,
            expires_at: iso(search.until),
            single_use: true,
          } as const)
        : null,
    } as const;
    // `cup` is the active one, so these fields turn to null when the lingering time is over.
    const session = {
      active,
      id: cup?.id ?? null,
      drink_key: cup?.drink ?? null,
      source: cup?.source ?? null,
      membership_plan: cup?.plan ?? null,
      started_at: cup ? iso(cup.startedAt) : null,
      cup_empty_at: cup ? iso(cup.emptyAt) : null,
      expires_at: cup ? iso(cup.emptyAt + LINGERING) : null,
    };
    // Much of the record changes with time alone. Any difference makes a new revision.
    const content = JSON.stringify([lasting, session]);
    // server_time is left out of the comparison, or nearly every call would make a new revision.
    if (content !== this.content) this.revision += 1;
    this.content = content;
    const phase = !cup ? 'none' : now < cup.emptyAt ? 'drinking' : 'lingering';
    return {
      version: 2,
      revision: this.revision,
      server_time: iso(now),
      ...lasting,
      session: { ...session, phase },
    };
  }

  /**
   * Sends the current record along with the error. It never returns, so the code after a check can
   * rely on the condition.
   */
  private refuse(code: string, action: string | null = null): never {
    const data = { error: { code, retryable: false, action }, chat_access: this.record() };
    throw new Refusal(409, { data });
  }

  /** Does the work once for each key and returns the same answer to repeated requests. */
  private once(
    body: DrinkSessionRequest | SearchConfirmationRequest,
    work: () => PendingSearchOutcomeRecord,
  ) {
    const key = body.idempotency_key;
    // Starts and confirmations share the keys, so one key used for both is a conflict too.
    const text = JSON.stringify(body);
    const known = this.known.get(key);
    if (known && known.body !== text) this.refuse('idempotency_conflict');
    // If the work refuses, it throws before anything is stored under the key, and the same key can
    // be tried again.
    const outcome = known?.outcome ?? work();
    this.known.set(key, { body: text, outcome });
    // A repeated request gets the old outcome but a fresh record.
    return { data: { chat_access: this.record(), pending_search_outcome: outcome } };
  }

  /**
   * Hands out the kept search once. A ref that doesn't match gives an outcome instead of a
   * refusal, because start has already counted the cup by then.
   */
  private claim(ref: string | null): PendingSearchOutcomeRecord {
    const none = { search_confirmation_id: null, confirmed_search_intent: null };
    if (ref === null) return { status: 'none', ...none, code: null };
    const { search } = this;
    if (search?.ref !== ref) return { status: 'unavailable', ...none, code: 'pending_search_unavailable' };
    this.waiting = undefined;
    return {
      status: 'claimed',
      search_confirmation_id: `scf_${randomUUID()}`,
      confirmed_search_intent: search.intent,
      code: null,
    };
  }

  /** Starts a cup. It adds its time to what is left of the last one. */
  start(body: DrinkSessionRequest): { data: DrinkSessionAnswer } {
    return this.once(body, () => {
      const { active, now } = this;
      // The refusals come before the first change, so a refused start uses up no allowance.
      if (active && !body.replace_active)
        this.refuse('active_session_confirmation_required', 'confirm_replace');
      const source = this.nextSource();
      const { plan } = this.membership();
      if (!source) this.refuse(plan ? 'daily_drink_limit_reached' : 'membership_required');
      this.used[source] += 1;
      // If the active cup is empty at 12:30, a new one at 12:10 lasts until 13:00. At 12:32 the
      // old end has passed, so the new one lasts until 13:02.
      this.cup = {
        id: this.world.newId(),
        drink: body.drink_key,
        source,
        plan: source === 'vip' ? plan : null,
        startedAt: now,
        emptyAt: Math.max(active?.emptyAt ?? 0, now) + DRINKING,
      };
      return this.claim(body.pending_search_ref);
    });
  }

  confirm(body: SearchConfirmationRequest): { data: DrinkSessionAnswer } {
    return this.once(body, () => {
      if (!this.active) this.refuse('chat_session_required', 'start_chat_session');
      // An expired search has no ref here and is refused like a wrong one.
      if (this.search?.ref !== body.pending_search_ref) this.refuse('pending_search_unavailable');
      return this.claim(body.pending_search_ref);
    });
  }
}

const table = (_world: World) => new Map<Member, Cups>();

export const cups = (world: World, member: Member): Cups =>
  getOrMake(world.table(table), member, () => new Cups(world, member));

/** Refuses members who meet the AI through the assistant: they have no cups. */
function own({ world, member }: Call) {
  const me = member();
  if (entryOf(me) !== 'cafe_host') throw new Refusal(404, { error: 'not_available' });
  return cups(world, me);
}

export const cupRoutes: Routes = {
  'GET /micro/cafe_host/chat_access': (call) => ({ data: own(call).record() }),
  'POST /micro/cafe_host/drink_sessions': withBody(drinkForm, (call) => own(call).start(call.body)),
  'POST /micro/cafe_host/search_confirmations': withBody(searchForm, (call) => own(call).confirm(call.body)),
};
