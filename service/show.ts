import { dayText, twoDigits } from '../src/shell/commonUtils/dayText';
import type { GlobalAlert, MemberSummary, Redirect, SkillRecord } from '../src/store/records/common';
import type { IdeaSummary } from '../src/store/records/idea';
import type { UserRecord } from '../src/store/records/member';
import type { CommentRecord } from '../src/store/records/moment';
import { content, type OpenContent } from './content';
import { type Comment, comments } from './projects/comments';
import type { Call } from './route';
import type { Member, Project, World } from './world';

// Functions that convert the sample world to the records that the app reads.

type PictureFolder =
  | 'ads'
  | 'answers'
  | 'banners'
  | 'clubs'
  | 'compose'
  | 'covers'
  | 'events'
  | 'faces'
  | 'listings'
  | 'missions'
  | 'portraits'
  | 'photos'
  | 'shortcuts';

/** Returns the address of a sample picture. Pictures uploaded by members are addresses already. */
export const picture = (call: Call, folder: PictureFolder, name: string) =>
  /^https?:/.test(name) ? name : name && call.url(`/pictures/${folder}/${name}.png`);

/**
 * Returns a member's picture, or an empty text for a new member. `portraits` are larger versions of `faces`.
 */
export const face = (call: Call, member: Member, size: 'faces' | 'portraits' = 'faces') =>
  member.avatar ?? (member.face && picture(call, size, member.face));

export const summary = (call: Call, member: Member): MemberSummary => ({
  name: member.name,
  avatar: face(call, member),
  is_vip: member.vip,
  zhima_verified: member.verified.realname === 'approved',
  verified_investor: member.kind === 'investor' && member.verified.role === 'approved',
  verified: member.verified.role === 'approved',
  status_role: member.role_text,
  last_accessed_at: ago(call.world, member.activeAt),
});

/** Returns a member's row for a list. */
export const userRow = (call: Call, member: Member): UserRecord => ({
  id: member.id,
  number: member.number,
  ...summary(call, member),
  bio: member.bio,
  skills: skillRecords(call.world, member.skills),
  seeking: member.seeking,
});

/** Whether the viewer can see a project: others see it only after its review. */
export const isShown = ({ me }: Call, { state, owner }: Project) =>
  state === 'accepted' || me?.slug === owner;

export const projectSummary = (call: Call, project: Project): IdeaSummary => ({
  id: project.id,
  title: project.title,
  cover: picture(call, 'covers', project.cover),
  city: project.city,
  investment: project.invested,
  team_members: project.team,
  vertical: project.industry,
  sub_vertical: project.sub_industry,
  total_comments: comments(call.world).of(project.id).length,
  bp: Boolean(project.plan),
  created_at: ago(call.world, project.publishedAt),
});

export const commentRecord = (call: Call, comment: Comment): CommentRecord => ({
  id: comment.id,
  user_id: comment.member.id,
  name: comment.member.name,
  avatar: face(call, comment.member),
  comment: comment.text,
  created_at_friendly: ago(call.world, comment.at),
  can_delete: comment.member === call.me,
});

/** The skills that every member can choose from. */
export const offeredSkills = [
  ...new Set([...content.service.everyday_skills, ...Object.values(content.service.industry_skills).flat()]),
];

function skillTable(): Map<string, SkillRecord> {
  const names = new Set([
    ...offeredSkills,
    ...content.people.flatMap((person) => [...person.skills, ...person.wanted]),
  ]);
  return new Map([...names].map((name, index) => [name, { id: 80001 + index, name }]));
}

/** All skills that any member has or wants, by name. */
export const allSkills = (world: World) => world.table(skillTable);

export function skillRecords(world: World, names: string[]): SkillRecord[] {
  const skills = allSkills(world);
  return names.map((name) => {
    const skill = skills.get(name) ?? { id: world.newId(), name };
    skills.set(name, skill);
    return skill;
  });
}

/** Whether a city belongs to the region of a filter, which is a city or a whole province such as "浙江全省". */
export function inRegion(city: string, region?: string): boolean {
  if (!region || region === city) return true;
  const province = content.people.find((person) => person.city === city)?.province;
  return region === `${province}全省`;
}

/** Returns the alert that members with a flagged profile get for every row that they tap. */
export function gate({ me }: Call): { alert?: GlobalAlert; flaggedText?: string } {
  if (!me?.flags.includes('flagged')) return {};
  const { alerts, flagged_text } = content.service.prompts;
  const { title, text, buttons } = alerts.find(({ slug }) => slug === 'flagged-profile')!;
  return {
    alert: {
      title,
      description: text,
      buttons: buttons.map((button) => ({
        title: button.title,
        redirect: { ...PAGES[button.open], user_id: me.id },
      })),
    },
    flaggedText: flagged_text,
  };
}

/** Returns texts like "5分钟前", "3小时前" or "12天前". */
export function ago(world: World, date: Date): string {
  const minutes = Math.floor((world.now().getTime() - date.getTime()) / 60_000);
  if (minutes < 5) return '刚刚';
  if (minutes < 60) return `${minutes}分钟前`;
  if (minutes < 60 * 24) return `${Math.floor(minutes / 60)}小时前`;
  return `${Math.floor(minutes / 60 / 24)}天前`;
}

/** Such as "09:30". */
export const clock = (date: Date) => `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;

/** Such as "2026-03-07 09:30". */
export const dayAndTime = (date: Date) => `${dayText(date)} ${clock(date)}`;

/** Such as "3月7日 周六". */
export const weekday = (date: Date) =>
  `${date.getMonth() + 1}月${date.getDate()}日 周${'日一二三四五六'[date.getDay()]}`;

const PAGES: Record<string, Redirect> = {
  groups: { check_verticals: true },
  interactions: { check_notifications: true },
  introductions: { check_introductions: true },
  membership: { check_vip_purchase: true },
  missions: { check_tasks: true },
  moments: { check_moments: true },
  people_search: { check_users: true },
  profile: { check_profile_edit: true },
  project_search: { check_ideas: true },
  referral: { check_share: true },
  through_train: { check_zuzuduvazu_purchase: true },
  top_card: { check_promo_purchase: true },
  verification: { check_verification: true },
};

/** Converts the link of a sample text to the form that the app follows. */
export function link(world: World, open: OpenContent): Redirect {
  if (open.person) return { check_user: true, user_id: world.member(open.person).id };
  if (open.project) return { check_idea: true, idea_id: world.project(open.project).id };
  if (open.event) {
    const { id, posters } = world.event(open.event);
    return { check_events: true, event_id: id, ...(posters && { one_pager: true }) };
  }
  if (open.club) return { check_clubs: true, club_id: world.club(open.club).id };
  if (open.listing) return { check_project: true, project_id: world.listing(open.listing).id };
  const page = PAGES[open.page ?? ''];
  if (!page) throw new Error(`No page of the app belongs to the link ${JSON.stringify(open)}`);
  return page;
}
