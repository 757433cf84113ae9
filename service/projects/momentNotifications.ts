/*
 * Keeps the notifications about votes and comments on moments in one list for all members and
 * picks a member's own by the author of the moment. `tell` puts new ones at the front, reading the
 * list marks them as seen, which empties the badge, and archiving takes them out.
 */
import type { MomentNotificationRecord } from '../../src/store/records/moment';
import { type Call, paged, type Routes } from '../route';
import { ago, face } from '../show';
import { latestFirst, type Member, type World } from '../world';
import { comments } from './comments';
import { momentRecord, type Post, posts } from './posts';

/** A notification about a vote or comment on a member's moment. */
interface Notification {
  id: number;
  post: Post;
  by: Member;
  /** "upvote", "downvote", or the text of the comment. */
  action: string;
  at: Date;
  seen: boolean;
}

const notifications = (world: World): Notification[] => world.table(sampleNotifications);

/**
 * A sample comment by someone other than the author gives two notifications, one for the comment
 * and one for a vote. Comments come newest first, so just the newest of a moment is unseen: three
 * comments give six notifications and a badge of 1.
 */
function sampleNotifications(world: World): Notification[] {
  let id = 300001;
  return posts(world).flatMap((post) =>
    comments(world)
      .of(post.id)
      .filter(({ member }) => member !== post.by)
      .flatMap(({ member, text, at }, index) => [
        { id: id++, post, by: member, action: text, at, seen: index > 0 },
        { id: id++, post, by: member, action: 'upvote', at, seen: true },
      ]),
  );
}

const notificationsOf = (world: World, member: Member) =>
  notifications(world).filter(({ post }) => post.by === member);

/** These are counted in the badge on the first tab until the member opens the list. */
export const unseenNotifications = (world: World, member: Member) =>
  notificationsOf(world, member).filter(({ seen }) => !seen).length;

/** Notifies the author of a moment about the member's vote or comment. */
export function tell({ world, member }: Call, post: Post, action: string) {
  const by = member();
  if (by === post.by) return;
  notifications(world).unshift({ id: world.newId(), post, by, action, at: world.now(), seen: false });
}

function readNotifications(call: Call) {
  const notices = notificationsOf(call.world, call.member());
  // The samples are grouped by moment, so they need sorting by time. `notices` is a filtered copy,
  // and the shared list keeps its order.
  notices.sort(latestFirst(({ at }) => at));
  // This covers the whole list, not just the page that is returned.
  for (const notification of notices) notification.seen = true;
  return paged(
    notices.map(
      ({ id, post, by, action, at }): MomentNotificationRecord => ({
        id,
        user_id: by.id,
        name: by.name,
        avatar: face(call, by),
        action,
        created_at_friendly: ago(call.world, at),
        moment_data: momentRecord(call, post),
      }),
    ),
    call.query,
  );
}

export const momentNotificationRoutes: Routes = {
  'GET /moments/notifications': readNotifications,
  'POST /moments/archive_notifications': (call) => {
    const member = call.member();
    const ids = new Set((call.query.ids ?? []).map(Number));
    const all = notifications(call.world);
    // Ids of other members' notifications have no effect, because those are kept whatever was
    // asked for.
    const kept = all.filter(({ id, post }) => !ids.has(id) || post.by !== member);
    // The list is changed in place because the world's table holds this very array.
    all.splice(0, all.length, ...kept);
  },
};
