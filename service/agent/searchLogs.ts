/*
 * Turns a search and its results into the record that the app lists. `searchLog` takes the kind
 * from the member's wish, looks up the resource name in `SOURCES`, and writes one item per found
 * thing, with a link from `addressOf`. While the search runs, the same record is built with an
 * empty list, so the app can show it before the results are in.
 */
import type { SearchLog } from '../../src/store/records/groupAgent';
import type { Call } from '../route';
import type { Searched } from './talk/memory';
import type { Kind } from './talk/texts';
import type { Thing } from './things';

/** The app's name for each kind of result, and the code that it shows during the search. */
export const SOURCES: Record<Kind, { resource: string; display: string }> = {
  people: { resource: 'users', display: 'searching_public_people' },
  projects: { resource: 'projects', display: 'searching_public_opportunities' },
  opportunities: { resource: 'projects', display: 'searching_public_opportunities' },
  groups: { resource: 'groups', display: 'searching_public_communities' },
  events: { resource: 'groups', display: 'searching_public_communities' },
  articles: { resource: 'blog', display: 'searching_startup_content' },
};

/** Links into the mobile site open the app's own page. */
function addressOf(call: Call, { kind, id, more }: Thing): string {
  if (kind === 'articles') return call.url(`/blog/${id}`);
  if (kind === 'projects') return call.url(`/?check_idea=1&idea_id=${id}`);
  // An event with posters also gets `&one_pager=1`.
  if (kind === 'events')
    return call.url(`/?check_events=1&event_id=${id}${more.posters ? '&one_pager=1' : ''}`);
  if (more.type === 'club') return call.url(`/?check_clubs=1&club_id=${id}`);
  // The order matters: a club has its link by now, so any other group ends here with an empty
  // address, as people do. What goes on is an opportunity, where `recruit` opens a project and any
  // other type a job description.
  if (kind !== 'opportunities') return '';
  return call.url(
    more.type === 'recruit' ? `/?check_project=1&project_id=${id}` : `/?check_jd=1&jd_id=${id}`,
  );
}

/** A search with its results as the app lists them. Before its end there are no results. */
export function searchLog(
  call: Call,
  searchId: string,
  runId: string,
  searched: Searched,
  ended: boolean,
): SearchLog {
  const { wish, query, found, total } = searched;
  // For example, an ended search with 12 hits in total and 3 in `found` gives `candidate_count`
  // 12, `result_count` 3 and `truncated` true. Before the end, `result_count` is null, which
  // differs from 0, the count of a search that found nobody.
  return {
    search_id: searchId,
    run_id: runId,
    timestamp: call.world.now().toISOString(),
    query,
    rank_query: null,
    match_status: !ended ? 'searching' : found.length ? 'matched' : 'no_match',
    match_reason: '',
    candidate_count: ended ? total : 0,
    candidate_names: ended ? found.map(({ thing }) => thing.name) : [],
    resource: SOURCES[wish.kind].resource,
    page: 1,
    result_count: ended ? found.length : null,
    items: ended
      ? found.map(({ thing }) => ({
          id: String(thing.id),
          url: addressOf(call, thing),
          name: thing.name,
          city: thing.city,
          industry: thing.industry,
          role: thing.kind === 'people' ? (thing.owner?.role_text ?? '') : '',
          summary: thing.fact ?? '',
          review_status: 'eligible',
          review_reasons: [],
        }))
      : [],
    truncated: total > found.length,
  };
}
