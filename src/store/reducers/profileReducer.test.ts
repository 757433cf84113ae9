/*
 * Checks the profile reducer from outside, by running real action creators through it and looking
 * at the resulting state. The helpers below turn a request into its answered or failed result, so
 * a test reads as a list of events. Most cases sit in one table, where each row gives the steps
 * and the part of the state that matters. Many rows check what happens when answers arrive before
 * the profile or the page has loaded. The last test compares the whole state, because there a
 * forgotten field is the mistake to catch.
 */
import { answered, failed, stateAfter } from '../../../test/results';
import * as actions from '../actions/profileActions';
import type { SkillRecord } from '../records/common';
import type { FormAnswer } from '../records/form';
import type { CouponRecord } from '../records/payment';
import { profileReducer } from './profileReducer';

/**
 * Only `type` is required, so that results of action creators and plain objects such as `{ type:
 * 'start' }` can stand in the same list of steps.
 */
type Action = { type: string };

/**
 * Every call starts from the reducer's own initial state, so no row depends on another. The order
 * of the steps is the order in which the reducer sees them.
 */
const after = (...steps: Action[]) => stateAfter(profileReducer, ...steps);

/**
 * Always asks for page 1. The reducer takes the page from the answer, so `ideas` sets it there and
 * the query can stay the same.
 */
const query = { paginate: { page: 1, per: 10 } };
/**
 * `fromMyIdea` belongs to the request, not to the answer. It tells the reducer that the refresh
 * follows a membership bought among the projects.
 */
const profile = (data: object, fromMyIdea?: boolean) =>
  answered(actions.fetchProfileData(undefined, fromMyIdea), { data });
/**
 * Loads the member's own page. Rows that leave this step out check what happens while `detail` is
 * still null.
 */
const detail = (data: object) => answered(actions.fetchProfileDetail(1), { data });
/**
 * There are two pages in total, so an answer for page 1 leaves the list open, and one for page 2
 * ends it. `body` comes last and may replace `meta`.
 */
const ideas = (body: object, page = 1) =>
  answered(actions.fetchProfileIdeas(query), { meta: { current_page: page, total_pages: 2 }, ...body });
/**
 * Empty, because the expected needs come from the answers and not from the form that was sent.
 */
const form: FormAnswer[] = [];
const role = { role: '设计合伙人', money: '不投', time: '全职', description: '…' };
/**
 * Takes the whole answer instead of its `data`, because `jd_options` stands beside the need.
 */
const saveNeed = (need: object) => answered(actions.createEditHireJoinNeed(role), need);
/**
 * Sent with each created or edited work. The expected rows hold what the answer returned, such as
 * `{ id: 2 }`, and not these values.
 */
const work = { company: '青禾', title: '顾问', start_year: 2020, end_year: 0, responsibility: '' };
/**
 * The request alone, which each row still has to answer. The dates are plain letters, because only
 * their number counts.
 */
const application = (...deliver_dates: string[]) => actions.composeZTC({ deliver_dates, description: '…' });
/**
 * Loads the ticket count. Without this step the count is null, and neither a payment nor an
 * application changes it.
 */
const booking = (tickets: number) => answered(actions.fetchZTCData(), { data: { tickets } });
/**
 * `count` and `isVIP` go out with the request, while `aasm_state` comes back in the answer.
 * Tickets are credited only if the state is accepted and it was no membership: 1 ticket and 2 paid
 * days give 3.
 */
const paid = (count: number, isVIP: boolean, aasm_state = 'accepted') =>
  answered(actions.verifyFuqian('1', count, isVIP), { data: { aasm_state } });
/**
 * Builds the name from the id, so that two tags with the same id are equal wherever they are
 * compared.
 */
const tag = (id: number): SkillRecord => ({ id, name: `标签${id}` });

// Rows are grouped by subject. The prompt rows are generated from text, membership and result:
// only the membership prompt goes, and only when one was bought, while a prompt about something
// else stays. The rows on the page's head start from a current, verified job with id 2. Changing
// it rewrites the head, removing it leaves the text for no career, and adding job 3, which isn't
// current, changes nothing. For the applications, 3 tickets less two days leave 1, and two more
// days stop at 0 instead of -1.
test.each<{ name: string; steps: Action[]; state: object }>([
  // The own profile
  {
    name: 'an account that is hidden again is no longer handed out in chats',
    steps: [
      profile({ contact_info: { wechat: 'km', phone: '1' } }),
      detail({ id: 1 }),
      actions.exchangeDetailSocial({ wechat: { value: '未填写' } }),
    ],
    state: {
      profile: { contact_info: { wechat: null, phone: '1' } },
      detail: { id: 1, social_network: { wechat: { value: '未填写' } } },
    },
  },
  {
    name: 'a changed account before the own profile has loaded',
    steps: [actions.exchangeDetailSocial({ wechat: { value: 'km' } })],
    state: { profile: null, detail: { social_network: { wechat: { value: 'km' } } } },
  },
  {
    name: 'a new e-mail address waits for its confirmation, whatever the answer says',
    steps: [profile({ phone: '1' }), answered(actions.bindEmail({ email: 'a@b.cn' }), {})],
    state: { profile: { phone: '1', email: 'a@b.cn', email_status: 'pending' } },
  },
  {
    name: 'a failed refresh keeps the profile, and the next try forgets the failure',
    steps: [profile({ phone: '1' }), failed(actions.fetchProfileData()), actions.fetchProfileData()],
    state: { profile: { phone: '1' }, profileError: null, profileLoading: true },
  },
  // The prompt for a membership among the own projects
  ...[
    { text: '开通VIP会员', bought: true, left: null },
    { text: '开通VIP会员', bought: undefined, left: '开通VIP会员' },
    { text: '先认证', bought: true, left: '先认证' },
  ].map(({ text, bought, left }) => ({
    name: `"${text}" ${left ? 'stays' : 'goes'} ${bought ? 'with a membership' : 'with any other refresh'}`,
    steps: [ideas({ data: [], alertTextOnNewIdea: text }), profile({}, bought)],
    state: { ideaAlertText: left },
  })),
  // Tags
  {
    name: 'stored tags show on the own page',
    steps: [
      detail({ id: 1, skills: [tag(1), tag(2)] }),
      actions.deleteCurrentTag(1),
      actions.addRequiredTag(tag(3)),
      answered(actions.updateProfileTags({}), {}),
    ],
    state: { detail: { id: 1, skills: [tag(2)], required_skills: [tag(3)] }, updateTagsLoading: false },
  },
  {
    name: 'opening the own page again drops tags that were not stored',
    steps: [actions.addCurrentTag(tag(1)), detail({ id: 1 })],
    state: { currentSkills: [], requiredSkills: [] },
  },
  // Work
  {
    name: 'a new work is first in the list and on the own page',
    steps: [
      answered(actions.fetchRoleList(), { data: [{ id: 1 }] }),
      detail({ id: 1 }),
      answered(actions.createWorkExp(work), { data: { id: 2 } }),
    ],
    state: { roleList: [{ id: 2 }, { id: 1 }], detail: { professional_experiences: [{ id: 2 }] } },
  },
  {
    name: 'a work created before the own page has loaded is in the list alone',
    steps: [answered(actions.createWorkExp(work), { data: { id: 2 } })],
    state: { roleList: [{ id: 2 }], detail: null },
  },
  {
    name: 'a removed work leaves both, though its id came as a text',
    steps: [
      answered(actions.fetchRoleList(), { data: [{ id: 1 }, { id: 2 }] }),
      detail({ id: 1, professional_experiences: [{ id: 1 }, { id: 2 }] }),
      answered(actions.deleteWorkExp('2'), {}),
    ],
    state: { roleList: [{ id: 1 }], detail: { professional_experiences: [{ id: 1 }] } },
  },
  ...[
    {
      name: 'a changed job shows in the head of the page, no longer verified',
      step: answered(actions.editWorkExp(work, 2), {
        data: { id: 2, company: '青禾', title: '顾问', is_current: true, verified: false },
      }),
      head: { status_role: '青禾 · 顾问', verified: false },
    },
    {
      name: 'a job removed from the page leaves its head',
      step: answered(actions.deleteWorkExp(2), {}),
      head: { status_role: '未提供职业经历', verified: false },
    },
    {
      name: 'an earlier job changes nothing in the head',
      step: answered(actions.createWorkExp(work), { data: { id: 3, company: '旧厂', title: '学徒' } }),
      head: { status_role: '云杉 · 副总裁', verified: true },
    },
  ].map(({ name, step, head }) => ({
    name,
    steps: [
      detail({
        id: 1,
        status_role: '云杉 · 副总裁',
        verified: true,
        professional_experiences: [
          { id: 2, company: '云杉', title: '副总裁', is_current: true, verified: true },
        ],
      }),
      step,
    ],
    state: { detail: head },
  })),
  {
    name: 'choosing a work that is not there chooses none',
    steps: [
      answered(actions.fetchRoleList(), { data: [{ id: 1 }] }),
      actions.selectRole(1),
      actions.selectRole(9),
    ],
    state: { selectedRole: null },
  },
  // Verification
  {
    name: 'a passed check confirms the name, also before the state was read',
    steps: [actions.storeBizNO('7'), answered(actions.fetchZhimaVerificationCheck({ biz_no: '7' }), {})],
    state: { verificationListData: { zhima_name_verified: true }, bizNO: null },
  },
  {
    name: 'a failed check is no longer asked for',
    steps: [actions.storeBizNO('7'), failed(actions.fetchZhimaVerificationCheck({ biz_no: '7' }))],
    state: { verificationListData: null, bizNO: null, verificationLoading: false },
  },
  {
    name: 'papers whose pictures could not be sent can be sent again',
    steps: [actions.uploadExpImage(), actions.uploadExpImageFail()],
    state: { expVerificationLoading: false, expVerificationError: {} },
  },
  {
    name: 'a success forgets the failure before it',
    steps: [
      failed(actions.fetchVerificationList()),
      answered(actions.fetchVerificationList(), { data: { locked: true } }),
    ],
    state: { verificationListError: null, verificationListData: { locked: true } },
  },
  // Own projects
  {
    name: 'a changed project takes its state from the answer and keeps what that does not tell',
    steps: [
      ideas({
        data: [
          { id: 1, title: '旧', status: 'accepted', redirect: { check_vip: 1 }, vertical: '餐饮' },
          { id: 2 },
        ],
      }),
      answered(actions.updateIdeaData({} as never, 1), { data: { id: 1, title: '新', status: 'pending' } }),
    ],
    state: {
      ideaList: [{ id: 1, title: '新', status: 'pending', redirect: undefined, vertical: '餐饮' }, { id: 2 }],
      ideaUpdateLoading: false,
    },
  },
  {
    name: 'a later page is appended and ends the list',
    steps: [ideas({ data: [{ id: 1 }], alertTextOnNewIdea: '先认证' }), ideas({ data: [{ id: 2 }] }, 2)],
    state: { ideaList: [{ id: 1 }, { id: 2 }], ideaNoMore: true, ideaAlertText: null },
  },
  // Needs
  {
    name: 'a new need is first on the own page and handed over',
    steps: [
      detail({ id: 1, job_descriptions: [{ id: 5 }] }),
      saveNeed({ data: { id: 6 }, jd_options: { role: [] } }),
    ],
    state: {
      detail: { job_descriptions: [{ id: 6 }, { id: 5 }], jd_options: { role: [] } },
      updatedJDData: { id: 6 },
    },
  },
  {
    name: 'a changed need stays in its place',
    steps: [
      detail({ id: 1, job_descriptions: [{ id: 5 }, { id: 6 }], jd_options: { role: [] } }),
      answered(actions.businessAssetUpload({ form_data: form }), { data: { id: 6, title: '新' } }),
    ],
    state: { detail: { job_descriptions: [{ id: 5 }, { id: 6, title: '新' }], jd_options: { role: [] } } },
  },
  {
    name: 'needs changed before the own page has loaded are only handed over',
    steps: [saveNeed({ data: { id: 6 } }), answered(actions.deleteNeed(5), {})],
    state: { detail: null, updatedJDData: { id: 6 }, deletedJDData: { id: 5 } },
  },
  {
    name: 'what was handed over is gone after the reset',
    steps: [
      answered(actions.registerUIJoinHireNeed({ jd_id: 6, form_data: form }), { data: { id: 6 } }),
      answered(actions.deleteNeed(5), {}),
      actions.resetUpdatedJDData(),
    ],
    state: { updatedJDData: null, deletedJDData: null },
  },
  // Payments
  {
    name: 'paid days are credited',
    steps: [booking(1), paid(2, false)],
    state: { ZTCCardDateTicket: { tickets: 3 } },
  },
  {
    name: 'an order that is not paid credits nothing',
    steps: [booking(1), paid(2, false, 'pending')],
    state: { ZTCCardDateTicket: { tickets: 1 }, fuqianLoading: false },
  },
  {
    name: 'a membership is no ticket',
    steps: [booking(1), paid(2, true)],
    state: { ZTCCardDateTicket: { tickets: 1 } },
  },
  {
    name: 'an application costs a ticket a day, down to none',
    steps: [booking(3), answered(application('a', 'b'), {}), answered(application('c', 'd'), {})],
    state: { ZTCCardDateTicket: { tickets: 0 }, composingZTC: false },
  },
  {
    name: 'tickets that were never read are not counted',
    steps: [paid(2, false), answered(application('a'), {})],
    state: { ZTCCardDateTicket: null },
  },
  {
    name: 'the place of the top card is read beside the data',
    steps: [
      profile({ phone: '1', remaining_top_cards: 2 }),
      answered(actions.untopUser(1), { current_top_pos: null, data: { current_top_pos: 9 } }),
    ],
    state: { profile: { phone: '1', remaining_top_cards: 2, current_top_pos: null } },
  },
])('$name', ({ steps, state }) => {
  // Compares only the fields named in the row, so other fields may differ unnoticed. Arrays must
  // still match in length and order, which is how a removed or misplaced entry shows up.
  expect(after(...steps)).toMatchObject(state);
});

// Guards against data of one member showing up for the next one who signs in on the same device.
test('after a sign-in nothing is left of the previous member', () => {
  // Fills fields from different handler groups, so that a reset of only one group would fail. The
  // cast allows a coupon with nothing but an id.
  const used = [profile({ phone: '1' }), booking(1), actions.selectCoupon({ id: 1 } as CouponRecord)];
  // The expected state comes from the reducer itself, through an action that it doesn't handle. A
  // field added to the initial state later is therefore covered without a change here.
  expect(after(...used, actions.cleanProfileState())).toEqual(after({ type: 'start' }));
});
