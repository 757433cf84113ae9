/*
 * Answers with lists of members, each row carrying how long ago something happened: a visit, a
 * follow, a block or the reading of a plan. The handlers collect pairs of member and time, and one
 * shared helper turns them into rows. Most answers are paged, but the blocked members come as one
 * whole list.
 */
import type { VisitorListBody, VisitorRecord } from '../../src/store/records/profile';
import { limitOf } from '../limits';
import { projectById } from '../projects/projectPage';
import { relations } from '../relations';
import { type Call, paged, Refusal, type Routes } from '../route';
import { ago, userRow } from '../show';
import type { Member } from '../world';

// Rows for lists of members, such as visitors, followers and readers of a plan.

const rows = (call: Call, found: { member: Member; at: Date }[]): VisitorRecord[] =>
  found.map(({ member, at }) => ({ ...userRow(call, member), last_visited_at: ago(call.world, at) }));

function visitors(call: Call): VisitorListBody {
  const { world, query } = call;
  const me = call.member();
  const { visits } = relations(world);
  if (query.reverse) return paged(rows(call, visits.from(me)), query);
  const found = visits.to(me);
  // The limit cuts the list before it is paged, so no later page reaches the rest. With 25
  // visitors and a limit of 20, hidden is 5 and the first 20 are shown with the offer.
  const shown = limitOf(me, 'visitors');
  const hidden = found.length - shown;
  if (hidden <= 0) return paged(rows(call, found), query);
  return {
    ...paged(rows(call, found.slice(0, shown)), query),
    action: {
      above_text: `还有 ${hidden} 位访客，会员可以看到全部`,
      button_text: '开通会员',
      redirect: { check_vip_purchase: true },
    },
  };
}

/** The members who have read a project's business plan, the latest first. */
function planReaders(call: Call): VisitorListBody {
  const { world, params, query } = call;
  const { owner, plan } = projectById(world, params.id);
  if (owner !== call.member().slug) throw new Refusal(403, { error: '只有项目主可以查看' });
  // The plan holds a number of readers, so that many members other than the owner fill the list.
  // Their times are 2, 9, 16 hours ago and so on, which puts the latest first without sorting. No
  // plan gives an empty list.
  const readers = world.members.filter(({ slug }) => slug !== owner).slice(0, plan?.viewers ?? 0);
  return paged(
    rows(
      call,
      readers.map((member, index) => ({ member, at: world.hoursAgo(2 + index * 7) })),
    ),
    query,
  );
}

export const peopleListRoutes: Routes = {
  'GET /ideas/:id/bp_viewers': planReaders,
  'GET /users/following': (call) =>
    paged(rows(call, relations(call.world).follows.from(call.member())), call.query),
  'GET /users/followers': (call) =>
    paged(rows(call, relations(call.world).follows.to(call.member())), call.query),
  'GET /users/visitors': visitors,
  'GET /users/black_listed_users': (call) => ({
    data: rows(call, relations(call.world).blocks.from(call.member())),
  }),
};
