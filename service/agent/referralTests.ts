/*
 * Lets operators start a trial referral from a fixed list of scenarios, ask how it stands and
 * delete it. A start stores who began it and when, under a new id. No referral is carried out
 * here: the state is worked out from the time that has passed whenever somebody asks.
 */
import { randomUUID } from 'node:crypto';
import { orNotFound, type Routes, withBody } from '../route';
import type { Member, World } from '../world';
import { selfTestForm } from './forms';

// The operators' test of referrals: it recommends somebody without a real request, to see how that person reacts.

const SCENARIOS = [
  {
    scenario_id: 'sales_partner',
    title: '工厂软件找销售合伙人',
    description: '对方做工厂排产软件，想认识一位跑过工厂的销售。',
    recipient_persona_label: '做了十年的工业销售',
    default_attitude: 'positive',
    max_turns: 6,
  },
  {
    scenario_id: 'too_busy',
    title: '最近没有时间',
    description: '被推荐的人手上有急事，会客气地拒绝。',
    recipient_persona_label: '正在赶交付的项目经理',
    default_attitude: 'polite_decline',
    max_turns: 4,
  },
  {
    scenario_id: 'careful',
    title: '先问清楚再说',
    description: '被推荐的人会先问对方是谁、为什么找他。',
    recipient_persona_label: '谨慎的财务顾问',
    default_attitude: 'cautious',
    max_turns: 8,
  },
];

/**
 * What is kept of a test. Whether it has been discovered isn't stored, as it follows from
 * `startedAt`.
 */
interface SelfTest {
  by: Member;
  scenario_id: string;
  startedAt: Date;
}

const table = (_world: World) => new Map<string, SelfTest>();

/** Milliseconds from the start of a test until the app has found its referral. */
const DISCOVERY = 1000;

export const referralTestRoutes: Routes = {
  'GET /micro/group_agent/referral_self_test_scenarios': ({ member }) => {
    member();
    return { data: { scenarios: SCENARIOS } };
  },
  'POST /micro/group_agent/referral_self_tests': withBody(selfTestForm, ({ world, member, body }) => {
    // The scenario is looked up before the test is stored, so that a stored test refers to an
    // existing one.
    const { scenario_id } = orNotFound(
      SCENARIOS.find((scenario) => scenario.scenario_id === body.scenario_id),
      '场景',
    );
    const self_test_run_id = `rst_${randomUUID()}`;
    world.table(table).set(self_test_run_id, { by: member(), scenario_id, startedAt: world.now() });
    return { data: { self_test_run_id, scenario_version: '1' } };
  }),
  'GET /micro/group_agent/referral_self_tests/:id': ({ world, member, params }) => {
    const me = member();
    const test = orNotFound(world.table(table).get(params.id!), '自测');
    // True only for the member who started the test, and from exactly 1000 milliseconds on: at 999
    // it is still false. Both times come from the world's clock, so they can be compared.
    const discovered = test.by === me && world.now().getTime() - test.startedAt.getTime() >= DISCOVERY;
    return {
      data: {
        self_test_run_id: params.id,
        scenario_id: test.scenario_id,
        discovered,
        introduced_at: null,
        injection_count_estimated: 1,
      },
    };
  },
  'DELETE /micro/group_agent/referral_self_tests/:id': ({ world, member, params }) => {
    member();
    // Map.delete returns false for an unknown id, so a second deletion answers with `deleted:
    // false` and not with an error.
    return { data: { deleted: world.table(table).delete(params.id!) } };
  },
};
