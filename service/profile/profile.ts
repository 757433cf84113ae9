/*
 * Answers the request for the member's own profile page. The route calls profile, which takes the
 * member from the call, gathers counts, account and top card from the modules that keep them, and
 * adds a menu and a percentage worked out here. The functions here store nothing themselves: each
 * request puts the page together from the present state of the world.
 */
import type { MenuEntry, MenuKey, ProfileRecord } from '../../src/store/records/profile';
import { accountOf } from '../account/account';
import { content } from '../content';
import { genderOf } from '../discovery/members';
import { openMissions } from '../membership/missions';
import { projectsOf } from '../projects/projectPage';
import { listingsOf } from '../recruit/recruits';
import { relations } from '../relations';
import type { Call, Routes } from '../route';
import { face } from '../show';
import { standing, topCard, topCardStatus, vipEnd } from '../standing';
import type { Member } from '../world';

/**
 * Fixes the order of the menu in the answer. The cast at the end of menu hides a forgotten key
 * from the type check, so a new MenuKey has to be entered here by hand.
 */
const MENU_KEYS: MenuKey[] = [
  'verification',
  'zuzuduvazu',
  'promo',
  'ideas',
  'notifications',
  'mission',
  'share',
  'review',
  'setting',
  'help',
  'kefu',
];

function menu({ world }: Call, me: Member): Record<MenuKey, MenuEntry> {
  // Each entry is a title and a hint. For verification and notifications the hint is a table by
  // state, from which the hints below pick one text.
  const texts = content.service.profile_menu as Record<MenuKey, (string | Record<string, string>)[]>;
  const missions = openMissions(world, me);
  const { trainDays, topCards } = standing(world, me);
  const topped = Boolean(topCard(world, me));
  // An undefined hint falls back to the fixed text in entry. The empty string for mission does
  // not, since ?? replaces only null and undefined: without open missions the hint stays blank. A
  // running top card wins over the number of cards left.
  const hints: { [key in MenuKey]?: string } = {
    verification: (texts.verification[1] as Record<string, string>)[me.verified.realname],
    zuzuduvazu: trainDays ? `还有 ${trainDays} 天` : undefined,
    promo: topped ? '置顶中' : topCards ? `还有 ${topCards} 张` : undefined,
    ideas: `${projectsOf(world, me).length + listingsOf(world, me).length} 个`,
    notifications: (texts.notifications[1] as Record<string, string>)[me.linked.wechat ? 'on' : 'off'],
    mission: missions ? `${missions} 个待完成` : '',
  };
  const entry = (key: MenuKey): MenuEntry => {
    // A key without texts gets an empty title and is hidden instead of failing.
    const [title = '', hint = ''] = texts[key] ?? [];
    return {
      title: String(title),
      hint: hints[key] ?? String(hint),
      hide: !texts[key],
      // Highlights what the member should do next.
      highlighted:
        (key === 'verification' && me.verified.realname !== 'approved') ||
        (key === 'mission' && missions > 0) ||
        (key === 'promo' && topCards > 0 && !topped),
    };
  };
  return Object.fromEntries(MENU_KEYS.map((key) => [key, entry(key)])) as Record<MenuKey, MenuEntry>;
}

/** Returns how complete the profile is, in per cent. */
function progress(me: Member) {
  // Ten parts count 10 per cent each, so seven filled ones give 70. Empty lists count as missing
  // through their length of 0.
  const parts = [
    me.avatar || me.face,
    me.bio,
    me.city,
    me.industry,
    me.experience,
    me.skills.length,
    me.wanted.length,
    me.work.length,
    Object.keys(me.contacts).length,
    me.verified.realname === 'approved',
  ];
  return Math.round((parts.filter(Boolean).length / parts.length) * 100);
}

function profile(call: Call): ProfileRecord {
  const { world } = call;
  const me = call.member();
  const known = relations(world);
  // Later spreads win: a field from accountOf or topCardStatus replaces one of the same name above
  // it.
  return {
    user: {
      id: me.id,
      number: me.number,
      name: me.name,
      avatar: face(call, me),
      gender: genderOf(me),
      city: me.city,
      created_at: `${me.joinedAt.getFullYear()}年${me.joinedAt.getMonth() + 1}月加入`,
      profile_progress: progress(me),
      is_vip: me.vip,
      vip_expire_date: vipEnd(world, me),
      zhima_verified: me.verified.realname === 'approved',
    },
    stars_count: known.follows.from(me).length,
    stars_by_count: known.follows.to(me).length,
    views_count: known.visits.to(me).length,
    menu: menu(call, me),
    kefu: content.service.customer_service,
    // Paying members have a customer service chat of their own.
    wx_customer_service: me.vip
      ? { url: call.url('/pages/support'), corp_id: 'ww0000000000000000' }
      : undefined,
    ...accountOf(world, me),
    contact_info: { wechat: me.contacts.wechat?.value, phone: me.phone },
    ...topCardStatus(world, me),
    // The fast detail pages are on for paying members. Others can switch them on.
    client_flags: { detail_v2_enabled: me.vip, detail_v2_force_off: false },
  };
}

export const profileRoutes: Routes = { 'GET /users/profile': (call) => ({ data: profile(call) }) };
