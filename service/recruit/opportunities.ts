/*
 * Serves the public search of needs, the record of a single need, and the switches for topping and
 * recruiting. A search filters the shared table of needs, sorts and pages the result, and only
 * then turns the rows of that page into records. The switches take a need through `ownNeed` and
 * change it in place, so a later search sees the change.
 */
import type { NeedListBody } from '../../src/store/records/need';
import { content } from '../content';
import { type Call, paged, type Query, Refusal, type Routes, withBody } from '../route';
import { inRegion } from '../show';
import { recruitingForm } from './forms';
import { type Need, needById, needRecord, needsOf, ownNeed } from './needs';

/** The type of need for each choice of the search's filter. */
const DIRECTIONS: Record<string, Need['type']> = {
  找合伙人: 'hiring',
  找项目: 'seeking',
  收购: 'trade',
  转让: 'asset',
  服务: 'service',
};

function selected({ me }: Call, need: Need, select: unknown): boolean {
  // Comes before the approval check, so this choice also returns needs that aren't approved.
  if (select === 'my') return need.owner === me;
  if (!need.approved) return false;
  if (select === 'recruiting') return need.recruiting;
  // Any other value is compared with the type: 'hiring' returns hiring needs, and an unknown value
  // returns nothing.
  return !select || select === 'all' || need.type === select;
}

function matches(need: Need, query: Query): boolean {
  const { city, role, type } = (query.filter ?? {}) as Query;
  const text = [need.title, need.role, need.text, need.owner.name, need.owner.city, ...need.tags]
    .join(' ')
    .toLowerCase();
  // A label that `DIRECTIONS` doesn't know gives undefined there, which equals no need's type, so
  // nothing is found.
  return (
    text.includes(
      String(query.query ?? '')
        .trim()
        .toLowerCase(),
    ) &&
    inRegion(need.owner.city, city) &&
    (!role || need.role === role) &&
    (!type || need.type === DIRECTIONS[type])
  );
}

/** Needs that were put on top come first, then the newest. */
function list(call: Call): NeedListBody {
  const { world, query } = call;
  const topped = (need: Need) => Number((need.toppedUntil ?? 0) > world.now());
  // The sort is stable, so needs with the same rank keep the table's order. `filter` has made a
  // new array, so sorting doesn't disturb the table itself.
  const found = needsOf(world)
    .filter((need) => selected(call, need, query.select) && matches(need, query))
    .sort((a, b) => topped(b) - topped(a));
  const { data, meta } = paged(found, query);
  return {
    data: data.map((need) => needRecord(call, need)),
    meta,
    options: content.service.options.need,
    canShowButtons: true,
  };
}

const TOP_MINUTES = 30;

export const opportunityRoutes: Routes = {
  'GET /job_descriptions': list,
  // This answer has no `data` around the record.
  'GET /job_descriptions/:id': (call) => needRecord(call, needById(call, call.params.id)),
  'PUT /job_descriptions/:id/top': (call) => {
    const need = ownNeed(call, call.params.id);
    if (!need.owner.vip) throw new Refusal(422, { info: '开通VIP会员后可以置顶机会' });
    // Counts from now, so topping again restarts the time instead of adding to it: topped at 10:00
    // and again at 10:20, a need stays on top until 10:50.
    need.toppedUntil = new Date(call.world.now().getTime() + TOP_MINUTES * 60_000);
  },
  'POST /job_descriptions/recruit': withBody(recruitingForm, (call) => {
    const { jids = [], ujids = [] } = call.body;
    for (const id of jids) ownNeed(call, id).recruiting = true;
    // Runs second, so an id that is in both lists ends up not recruiting.
    for (const id of ujids) ownNeed(call, id).recruiting = false;
  }),
};
