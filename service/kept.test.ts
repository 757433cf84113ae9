/** @jest-environment node */
import * as connections from '../src/store/actions/connectionActions';
import * as events from '../src/store/actions/eventActions';
import * as home from '../src/store/actions/homeActions';
import * as ideas from '../src/store/actions/ideaActions';
import * as login from '../src/store/actions/loginActions';
import * as missions from '../src/store/actions/missionActions';
import * as moments from '../src/store/actions/momentActions';
import * as own from '../src/store/actions/profileActions';
import * as recruits from '../src/store/actions/recruitActions';
import type { RequestAction } from '../src/store/request';
import { eventBody, ideaBody, recruitBody } from '../test/bodies';
import { sample, startService } from '../test/service';
import { experiences } from './profile/experiences';
import { comments } from './projects/comments';
import { needsOf } from './recruit/needs';

// For these changes it is enough that they alter the next read.

const all = { paginate: { page: 1, per: 100 } };
const form = [{ title: '一句话', answer: '想一起做' }];
/**
 * The ids below are read from `sample` but sent to the started service, so both have to number the
 * same data alike.
 */
const person = sample.member('lin-zhixia');
const me = person.id;
const id = (slug: string) => sample.member(slug).id;
const event = (slug: string) => sample.event(slug).id;
const club = sample.club('shang-hai-zhou-si').id;
const project = sample.project('pai-chan-zhu-shou').id;
const post = sample.moments[0]!.id;
const need = needsOf(sample).find(({ owner }) => owner === person)!.id;
/**
 * The table below needs at least two jobs and one education here, as it edits the first job and
 * deletes the second.
 */
const { work, education } = experiences(sample, person);
/**
 * An `end_year` of 0 is how `experiences` shows a job that still goes on.
 */
const job = { company: '新公司', title: '顾问', start_year: 2024, end_year: 0, responsibility: '' };
const school = {
  school: '夜校',
  major: '会计',
  degree: '本科',
  start_year: 2020,
  end_year: 2024,
  description: '',
};
const seeking = { role: '设计合伙人', money: '不投', time: '全职', description: '会画图，也会和工厂说话' };
/**
 * Needs a subject that has a comment already, since the reply names its first one.
 */
const reply = (subject: number) => ({ comment: '同意', comment_id: comments(sample).of(subject)[0]!.id });
/**
 * Finds a comment that the member has in the sample. It is looked up while the table is built,
 * before a request is sent, so the removal below doesn't aim at the reply just posted.
 */
const mine = (subject: number) =>
  comments(sample)
    .of(subject)
    .find(({ member }) => member === person)!.id;

type Request = RequestAction<object>;

/**
 * Each row is a read followed by the changes that must show in it. The changes of a row run in
 * order on one service, so each starts from what the ones before it left: `retopIdea` runs after
 * `createIdea` has been sent.
 */
const kept: [read: Request, ...changes: Request[]][] = [
  [own.fetchProfileIdeas(all), ideas.createIdea(ideaBody), own.retopIdea(project)],
  [
    ideas.fetchIdeaComment(all, project),
    ideas.replyIdeaComment(project, reply(project)),
    ideas.removeIdeaComment(project, { comment_id: mine(project) }),
  ],
  [moments.fetchMoments(all), moments.postMoment({ form_data: form })],
  [
    moments.fetchComments(all, post),
    moments.replyComment(reply(post), post),
    moments.deleteComment(mine(post)),
  ],
  [recruits.fetchMyRecruitList(all), recruits.composeRecruit(recruitBody)],
  [events.fetchEventList(all), events.composeEvent(eventBody)],
  [
    events.fetchEventDetail(event('shi-er-ren-wan-fan')),
    events.registerEventIdea(event('shi-er-ren-wan-fan'), project),
  ],
  [
    events.fetchEventDetail(event('jia-meng-da-hui')),
    events.cancelEvent(event('jia-meng-da-hui'), { reason: '天气' }),
  ],
  [events.fetchGroupDetail(club), events.applyGroupHost(club, form)],
  [
    own.fetchProfileData(),
    own.changeBindPhone({ phone: '13912345678', identifying_code: '5678' }),
    own.bindEmail({ email: 'a@b.cn' }),
    own.requestAccountRemoval(),
    login.unBindWechat(),
  ],
  [
    own.fetchProfileDetail(me),
    own.updateSelfTags({ skill_ids: [80005] }),
    own.updateNeedsTags({ required_skill_ids: [80005] }),
    own.editSocialPage({ wechat: { value: 'km_new', level: 'to_all' } }),
  ],
  [
    own.fetchRoleList(),
    own.createWorkExp(job),
    own.editWorkExp(job, work[0]!.id),
    own.deleteWorkExp(work[1]!.id),
  ],
  [
    own.fetchEduList(),
    own.createEduExp(school),
    own.editEduExp(school, education[0]!.id),
    own.deleteEduExp(education[0]!.id),
  ],
  [
    own.fetchNeedList(all),
    own.createEditHireJoinNeed(seeking),
    own.businessAssetUpload({ asset_type: 'service', form_data: form }),
  ],
  [home.fetchHomeNeeds(all), home.topMyJD(need), home.recruitMyJD({ ujids: [need] })],
  [own.fetchFollowingList(all), own.unfollowUser(id('luo-jiheng'))],
  [own.fetchBlockList(), home.unblockUser(id('lou-xiangrong'))],
  [connections.fetchPendingFriendList(all), connections.refuseNewFriend(id('han-yu'))],
  [connections.fetchSystemMessageList(all), connections.removeSysMessage([95001])],
  [missions.fetchRedeems(all), missions.missionRedeem(92102)],
  [
    own.fetchCouponList({ product_name: 'vip_month' }),
    own.redeemCoupon({ code: 'KAIMEN5', product_name: 'vip_month' }),
  ],
];

test.each(kept.map(([read, ...changes]) => ({ name: read.type, read, changes })))(
  '$name',
  async ({ read, changes }) => {
    const send = (await startService()).as('lin-zhixia');
    // The first read may change something itself, such as what counts as seen.
    await send(read);
    let known = await send(read);
    // Without a change, two reads must agree. Otherwise a read that varies by itself would pass
    // the check below even if the change did nothing.
    expect(await send(read)).toEqual(known);
    for (const change of changes) {
      await send(change);
      const now = await send(read);
      // Both sides carry the same `after`, so it can't decide the result; it names the change when
      // the test fails. `toEqual` ignores undefined properties, so a field that merely turns from
      // missing to undefined doesn't count as a change.
      expect({ after: change.type, now }).not.toEqual({ after: change.type, now: known });
      // The next change is compared with this state and not with the first one, so a change that
      // restores the beginning, such as a deletion after a creation, passes as well.
      known = now;
    }
  },
);
