/*
 * Puts together the record shown on a member's page and carries out what one member does to
 * another there, such as following, blocking, reporting or befriending. The record is layered:
 * fields that depend on the viewer go over the public ones, and on the member's own page the
 * editing fields go over both. Contact accounts are checked one by one against the viewer and
 * replaced by a hint when not open to them. The actions pair the signed-in member with the one in
 * the path, then change the tables behind relations, which later records read back.
 */
import type { Redirect } from '../../src/store/records/common';
import type {
  MemberRecord,
  MemberVerification,
  SocialKind,
  SocialNetwork,
  SpeedVerify,
} from '../../src/store/records/member';
import { content } from '../content';
import { clubsOf } from '../events/clubs';
import { roleOf } from '../limits';
import { countVisit } from '../membership/throughTrain';
import { notify } from '../notices';
import { experiences, ownExperience, publicExperience } from '../profile/experiences';
import { postPreview, postsBy } from '../projects/posts';
import { needRecord, needsOf } from '../recruit/needs';
import { relations } from '../relations';
import { type Call, notFound, orNotFound, type Routes } from '../route';
import { face, picture, projectSummary, skillRecords, userRow } from '../show';
import { standing, topCard } from '../standing';
import { allowed, use } from '../uses';
import type { Member } from '../world';

export const memberById = ({ world, params }: Call) => orNotFound(world.memberById(params.id ?? ''), '会员');

export const SOCIAL_KINDS: SocialKind[] = ['wechat', 'weibo', 'linkedin', 'website'];

/** Shown instead of an account that this viewer may not see. */
const HIDDEN = {
  to_verified: { value: '认证会员可见', action: 'verify_page' },
  to_vip: { value: 'VIP会员可见', action: 'vip_page' },
  to_friend: { value: '好友可见' },
} as const;

/**
 * Gives each kind of account an entry, so the page can show a row even for an empty one. The cases
 * are tried in order: the member's own view, nothing to show, open to this viewer, and otherwise a
 * hint at what would open it.
 */
export function socialNetwork({ world, me }: Call, member: Member): SocialNetwork {
  const shown: SocialNetwork = {};
  for (const kind of SOCIAL_KINDS) {
    // A contact saved without a level counts as 'to_verified'. A kind with no contact at all
    // leaves value undefined and ends as '未填写'.
    const { value, level = 'to_verified' } = member.contacts[kind] ?? {};
    if (member === me) {
      shown[kind] = { value: value || '未填写', level };
      continue;
    }
    // A private account looks the same as an empty one, so its existence is not given away.
    // 'to_self' has to leave the loop here because HIDDEN has no entry for it.
    if (!value || level === 'to_self') {
      shown[kind] = { value: '未填写' };
      continue;
    }
    // Friends see the account at each level that gets this far, and a top card with openContacts
    // opens it even to guests. Otherwise the level must match: for 'to_vip', a viewer with a
    // verified name but no VIP, who is not a friend, still gets the hint.
    const open =
      level === 'to_all' ||
      topCard(world, member)?.openContacts ||
      (me !== undefined &&
        (relations(world).areFriends(me, member) ||
          (level === 'to_vip' && me.vip) ||
          (level === 'to_verified' && me.verified.realname === 'approved')));
    // Only the three levels listed in HIDDEN can arrive here, since 'to_all' is open and 'to_self'
    // was handled above.
    if (!open) shown[kind] = { ...HIDDEN[level], level };
    else if (kind === 'wechat') shown[kind] = { value, level, action: 'copy', follow_action: 'weixin' };
    else shown[kind] = { value, level, action: kind === 'website' ? 'link' : 'copy' };
  }
  return shown;
}

/** Members of the same industry. They stand in for those whom the same viewers have looked at. */
const similar = ({ world, me }: Call, member: Member) =>
  world.members
    .filter(
      (other) => other !== member && other !== me && other.industry && other.industry === member.industry,
    )
    .slice(0, 4);

/**
 * Gives 1 for 'female' and 0 for anything else, an unset gender included.
 */
export const genderOf = (member: Member) => (member.gender === 'female' ? 1 : 0);

/** The part of a member's page that is the same for everybody. */
function publicRecord(call: Call, member: Member): MemberRecord {
  const { world, url } = call;
  const { work, education } = experiences(world, member);
  // The first post becomes latest_moment, so the order from postsBy decides which one is shown.
  // Without posts that field is undefined and the total is 0.
  const posts = postsBy(world, member);
  // The row is spread first so that the fields below replace any of the same name. The Set in
  // location prints equal names once: province 北京 and city 北京 give "北京".
  return {
    ...userRow(call, member),
    avatar: face(call, member, 'portraits'),
    share_url: url(`/?check_user=1&user_id=${member.id}`),
    admin_flagged: member.flags.includes('flagged'),
    zhima_name_verified: member.verified.realname === 'approved',
    zhima_credit_verified: member.verified.credit,
    gender: genderOf(member),
    industry: member.industry,
    sub_industry: member.sub_industry,
    experience: member.experience,
    province: member.province,
    city: member.city,
    location: [...new Set([member.province, member.city])].join(' ').trim(),
    social_list_card_on_top: topCard(world, member)?.openContacts ?? false,
    required_skills: skillRecords(world, member.wanted),
    ideas: world.projects
      .filter((project) => project.owner === member.slug && project.state === 'accepted')
      .map((project) => projectSummary(call, project)),
    invest_preference: member.investor && {
      areas: member.investor.areas,
      range: [`${member.investor.min}万`, `${member.investor.max}万`],
    },
    latest_moment: posts[0] && postPreview(call, posts[0]),
    moments_title: '最新动态',
    total_moments: posts.length,
    clubs: clubsOf(world, member),
    professional_experiences: work.map(publicExperience),
    educational_experiences: education.map(publicExperience),
    other_users: similar(call, member).map((other) => userRow(call, other)),
  };
}

/** Additional fields that only the member sees, for editing the profile. */
function ownRecord({ world }: Call, me: Member): Partial<MemberRecord> {
  const { work, education } = experiences(world, me);
  // The industry, experience and both lists of experiences reuse names from publicRecord with
  // other contents, so these fields must be spread after the public ones.
  return {
    jd_options: content.service.options.need,
    industry: [me.industry, me.sub_industry].join(' ').trim(),
    experience: me.experience || '未透露经验',
    status_role: me.role_text || '未提供职业经历',
    verified_name: me.verified.realname === 'approved' ? (me.verified.name ?? me.name) : undefined,
    flagging: me.flags.includes('flagged') ? { bio: content.service.prompts.flagged_text } : undefined,
    professional_experiences: work.map(ownExperience),
    educational_experiences: education.map(ownExperience),
  };
}

/** The fields that depend on the viewer. */
function viewerRecord(call: Call, member: Member): Partial<MemberRecord> {
  const { world, me } = call;
  const known = relations(world);
  // Spreading undefined or false adds nothing, so guests get no relation fields and other viewers
  // no editing fields. Needs that are not yet approved are listed for their owner alone.
  return {
    social_network: socialNetwork(call, member),
    job_descriptions: needsOf(world)
      .filter((need) => need.owner === member && (need.approved || me === member))
      .map((need) => needRecord(call, need)),
    // True for guests, because the next page asks them to sign in.
    can_send_intro: !me || allowed(world, me, 'introductions'),
    ...(me && {
      friend_status: known.status(me, member),
      star_status: known.follows.has(me, member),
      black_listed: known.blocks.has(me, member),
      user_flagged: known.reports.has(me, member),
      can_add_friend: allowed(world, me, 'friends'),
      current_user_role: roleOf(me),
    }),
    ...(me === member && ownRecord(call, member)),
  };
}

/**
 * The order matters: viewerRecord also carries the member's own versions of some public fields,
 * and the later spread wins.
 */
export const memberRecord = (call: Call, member: Member): MemberRecord => ({
  ...publicRecord(call, member),
  ...viewerRecord(call, member),
});

/** The offer of a quick check of the member's real name. */
export function speedVerify(call: Call): SpeedVerify {
  const product = (content.service.products.other as { product: string; price: number }[]).find(
    (one) => one.product === 'speed_verify',
  );
  // Guests have no quick checks to spend, so their credit is 0. The price also falls back to 0
  // when the product is not in the content.
  return {
    credit: call.me ? standing(call.world, call.me).quickChecks : 0,
    price: product?.price ?? 0,
    image: picture(call, 'photos', 'quick-check'),
    product_name: 'speed_verify',
  };
}

/** Returns the warning that the chat with this member shows above the messages. */
function warning(member: Member) {
  // Tested before the verified name, so a flagged member gets the stronger warning even with an
  // approved name.
  if (member.flags.includes('flagged')) {
    return { type: 'warning', text: '系统在对方的资料里发现了敏感词汇，请保持谨慎' };
  }
  if (member.verified.realname === 'approved') return undefined;
  return { type: 'info', text: content.service.safety_bar, redirect: pageOf(member) };
}

/**
 * The notices below pass the acting member here, so that they lead to the page of whoever followed
 * or accepted.
 */
const pageOf = (member: Member): Redirect => ({ check_user: true, user_id: member.id });

const verification = (call: Call, member: Member): MemberVerification => {
  const { realname, credit } = member.verified;
  // Any state other than 'approved' is shown as not verified. The tip to verify now appears only
  // when members look at their own entry.
  const named = realname === 'approved';
  return {
    zhima_name: {
      verification: named,
      header: named ? '已通过实名认证' : '还没有实名认证',
      title: '实名认证',
      subtitle: named ? '姓名与身份证号码一致' : '完成后，名字旁边会有认证标记',
      footer: ['认证材料只有审核人员能看', '见面前，请当面再核对一次'],
      tip: member === call.me && !named ? '现在去认证 >' : undefined,
    },
    zhima_credit: {
      verification: credit,
      header: credit ? '信用良好' : '还没有信用认证',
      title: '信用认证',
      subtitle: credit ? '由第三方信用服务确认' : '实名认证时可以一起完成',
      footer: ['结果只供参考，不代表合作没有风险'],
    },
    speed_verify: speedVerify(call),
  };
};

/**
 * Fields are evaluated in order, so call.member() asks for a signed-in member before the id in the
 * path is looked up.
 */
const mine = (call: Call) => ({ me: call.member(), other: memberById(call), known: relations(call.world) });

export const memberRoutes: Routes = {
  'GET /users/:id': (call) => {
    const { world, me, params, query } = call;
    // With the number parameter set, the id in the path is read as a member's number instead of
    // the id.
    const found = query.number ? world.memberByNumber(params.id ?? '') : world.memberById(params.id ?? '');
    const member = orNotFound(found, '会员');
    // Returns before the visit is recorded, so asking for the warning in a chat does not make the
    // viewer a visitor.
    if (query.check_warning) return { warningObject: warning(member) };
    // Guests and members on their own page leave no visit here, while countVisit below is called
    // for them too.
    if (me && me !== member) relations(world).visits.add(me, member, world.now());
    countVisit(world, me, member);
    return { data: memberRecord(call, member) };
  },
  'GET /users/:id/verifications': (call) => ({ data: verification(call, memberById(call)) }),

  'PUT /users/:id/star_user': (call) => {
    const { me, other, known } = mine(call);
    // The test must come before the follow is added, or it would always find one. Following twice
    // therefore sends one notice.
    if (!known.follows.has(me, other)) notify(call.world, me, other, '关注了你', pageOf(me));
    known.follows.add(me, other, call.world.now());
  },
  'DELETE /users/:id/unstar_user': (call) => {
    const { me, other, known } = mine(call);
    known.follows.remove(me, other);
  },
  'PUT /users/:id/black_list': (call) => {
    const { me, other, known } = mine(call);
    known.blocks.add(me, other, call.world.now());
  },
  'PUT /users/:id/white_list': (call) => {
    const { me, other, known } = mine(call);
    known.blocks.remove(me, other);
  },
  'POST /users/:id/flag': (call) => {
    const { me, other, known } = mine(call);
    known.reports.add(me, other, call.world.now());
  },

  'POST /users/:id/request_friend': (call) => {
    const { me, other, known } = mine(call);
    const status = known.status(me, other);
    // 'pending' means that the other member has already asked, so asking back accepts that request
    // without spending a use.
    if (status === 'pending') return known.befriend(me, other);
    // Friends, and members whose request is still open, end here and spend nothing.
    if (status !== 'none') return;
    // Counted before the request is stored: if use throws, no request is left behind.
    use(call.world, me, 'friends');
    known.ask(me, other);
  },
  'POST /users/:id/accept_friend': (call) => {
    const { me, other, known } = mine(call);
    // Without an open request from the other member, anybody could make themselves a friend by
    // calling this route.
    if (known.status(me, other) !== 'pending') throw notFound('好友请求');
    known.befriend(me, other);
    notify(call.world, me, other, '通过了你的好友请求', pageOf(me));
  },
  'POST /users/:id/decline_friend': (call) => {
    const { me, other, known } = mine(call);
    // The member who asked comes first in request, so this finds what other sent to me, not the
    // reverse.
    orNotFound(known.request(other, me), '好友请求').state = 'rejected';
  },
  'DELETE /users/:id/remove_friend': (call) => {
    const { me, other, known } = mine(call);
    known.unfriend(me, other);
  },
  // Sent once a day while a chat is open. The id is a member's number or the name of the customer service.
  'POST /users/:id/refresh_friend': ({ member }) => void member(),
};
