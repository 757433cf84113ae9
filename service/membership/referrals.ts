/*
 * Shows members what they have earned by inviting friends and lets them exchange points for
 * rewards. Each member has one account in a table of the world, and the sample member starts with
 * points and past exchanges from the content. redeem() takes the points, has grant() carry out the
 * reward and adds an entry, and the other handlers only read. Rewards have no ids in the content,
 * so their position supplies them.
 */
import { dayText } from '../../src/shell/commonUtils/dayText';
import type { InvitationRecord, RedemptionRecord, ReferralRecord } from '../../src/store/records/mission';
import { content } from '../content';
import { announce } from '../notices';
import { type Call, orNotFound, paged, Refusal, type Routes, withBody } from '../route';
import { ago, picture } from '../show';
import { getOrMake, type Member, type World } from '../world';
import { rewardForm } from './forms';
import { grant } from './rewards';

interface ReferralContent {
  rewards: { title: string; text: string; points: number; icon: string }[];
  points: number;
  flyer: { title: string; line: string; bottom: string };
  invited: { name: string; days_ago: number; state: string }[];
  redeemed: { title: string; days_ago: number; state: string }[];
}

const referral = content.service.referral as ReferralContent;
/**
 * The first reward has this id and the others follow in the order of the content. redeem()
 * subtracts it again, so changing that order changes what an id stands for.
 */
const FIRST_REWARD = 92101;

/**
 * One member's account. redeem() changes it in place, so it has to be the object in the table and
 * not a copy.
 */
interface Referrals {
  points: number;
  total: number;
  /** The newest first. */
  redeemed: { id: number; title: string; at: Date; state: string }[];
}

function sampleReferrals(world: World) {
  const redeemed = referral.redeemed.map(({ title, days_ago, state }, index) => ({
    id: 92201 + index,
    title,
    at: world.hoursAgo(days_ago * 24),
    state,
  }));
  return new Map<Member, Referrals>([
    [world.member('lin-zhixia'), { points: referral.points, total: referral.invited.length, redeemed }],
  ]);
}

/**
 * The account is made on first use. It comes from a function so that each member gets a redeemed
 * list of their own.
 */
const referralsOf = ({ world, member }: Call): Referrals =>
  getOrMake(world.table(sampleReferrals), member(), () => ({ points: 0, total: 0, redeemed: [] }));

/**
 * Rewards that cost more than the member has are listed too, but not as redeemable. Exactly enough
 * points will do.
 */
function referralRecord(call: Call): ReferralRecord {
  const me = call.member();
  const { points, total } = referralsOf(call);
  const { title, line, bottom } = referral.flyer;
  return {
    rewards: referral.rewards.map((reward, index) => ({
      id: FIRST_REWARD + index,
      icon: picture(call, 'shortcuts', reward.icon),
      title: reward.title,
      description: `${reward.points} 积分 · ${reward.text}`,
      redeemable: reward.points <= points,
    })),
    total_referrals: total,
    remaining_credits: points,
    flyer: {
      title: title.replace('{name}', me.name),
      url: call.url(`/?check_user=1&user_id=${me.id}`),
      text: { top: line, bottom },
    },
  };
}

function redeem(call: Call<{ reward_id: number | string }>) {
  const account = referralsOf(call);
  // The id may arrive as a number or a text. 92102 gives index 1, the second reward, while an
  // unknown or unreadable id finds none.
  const reward = orNotFound(referral.rewards[Number(call.body.reward_id) - FIRST_REWARD], '奖励');
  // Checked before anything changes, so the points can't fall below zero.
  if (reward.points > account.points) throw new Refusal(422, { info: '积分还不够' });
  const { world } = call;
  account.points -= reward.points;
  // The title doubles as the instruction: "VIP会员 15 天" would add 15 days. A title that grant()
  // can't read leaves the reward to the staff, and the notice below says so.
  const given = grant(world, call.member(), reward.title);
  const state = given ? '已到账' : '等待安排';
  account.redeemed.unshift({ id: world.newId(), title: reward.title, at: world.now(), state });
  if (!given) {
    const text = `“${reward.title}”已经兑换，工作人员会在三天内联系你安排时间。`;
    announce(world, call.member(), '积分兑换', text, { check_share: true });
  }
  // Built after the points were taken, so the app sees at once which rewards are still within
  // reach.
  return { data: referralRecord(call) };
}

function redemptions(call: Call) {
  return paged(
    referralsOf(call).redeemed.map(
      ({ id, title, at, state }): RedemptionRecord => ({
        id,
        title,
        created_at_formatted: dayText(at),
        status_formatted: state,
      }),
    ),
    call.query,
  );
}

/** The friends whom the first sample member has invited. Only their names are known. */
function invitations(call: Call) {
  // Other members get an empty list, also when their account has a total.
  const invited = call.member().slug === 'lin-zhixia' ? referral.invited : [];
  return paged(
    invited.map(
      ({ name, days_ago, state }, index): InvitationRecord => ({
        id: 92301 + index,
        avatar: '',
        name,
        created_at_formatted: ago(call.world, call.world.hoursAgo(days_ago * 24)),
        status_formatted: state,
      }),
    ),
    call.query,
  );
}

export const referralRoutes: Routes = {
  'GET /referrals': (call) => ({ data: referralRecord(call) }),
  'PUT /referrals/redeem': withBody(rewardForm, redeem),
  'GET /referrals/invites': invitations,
  'GET /referrals/redeems': redemptions,
  // The app asks for rewards for watching ads, but this service shows no such ads.
  'GET /referrals/ad_rewards': (call) => {
    // Called only for its check that there is a member, as the list is empty for everyone.
    call.member();
    return paged<RedemptionRecord>([], call.query);
  },
};
