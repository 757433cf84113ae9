import type { Redirect } from '../src/store/records/common';
import { content, type OpenContent } from './content';
import { relations } from './relations';
import { link } from './show';
import { latestFirst, type Member, type World } from './world';

interface Notice {
  id: number;
  to: Member;
  text: string;
  at: Date;
  viewed: boolean;
  redirect?: Redirect;
}

/** A notice from the service. All other notices say what a member did. */
interface Announcement extends Notice {
  title: string;
}

interface NoticeContent {
  text: string;
  hours_ago: number;
  viewed: boolean;
  open?: OpenContent;
}

function sampleNotices(world: World) {
  let id = 95001;
  const notice = (to: Member, { text, hours_ago, viewed, open }: NoticeContent): Notice => ({
    id: id++,
    to,
    text,
    at: world.hoursAgo(hours_ago),
    viewed,
    redirect: open && link(world, open),
  });
  const newestFirst = latestFirst(({ at }: Notice) => at);
  const announcements = content.service.system_notices as (NoticeContent & { title: string })[];
  const interactions = content.service.interaction_notices as (NoticeContent & { to: string })[];
  const first = world.member('lin-zhixia');
  return {
    // Announcements with a link concern the first sample member. Others go to every member who had joined by
    // then.
    announcements: world.members
      .flatMap((to) =>
        announcements
          .filter((one) => to === first || (!one.open && world.hoursAgo(one.hours_ago) > to.joinedAt))
          .map((one): Announcement => ({ ...notice(to, one), title: one.title })),
      )
      .sort(newestFirst),
    interactions: interactions.map((one) => notice(world.member(one.to), one)).sort(newestFirst),
  };
}

export const notices = (world: World) => world.table(sampleNotices);

/**
 * Tells a member what another one did, such as "{name} 关注了你". Members get no notices about those whom they have
 * blocked.
 */
export function notify(world: World, by: Member, to: Member, what: string, redirect?: Redirect) {
  if (relations(world).blocks.has(to, by)) return;
  notices(world).interactions.unshift({
    id: world.newId(),
    to,
    text: `${by.name} ${what}`,
    at: world.now(),
    viewed: false,
    redirect,
  });
}

/** Tells a member about a decision of the service. */
export function announce(world: World, to: Member, title: string, text: string, redirect?: Redirect) {
  notices(world).announcements.unshift({
    id: world.newId(),
    to,
    title,
    text,
    at: world.now(),
    viewed: false,
    redirect,
  });
}
