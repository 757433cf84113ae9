import type { Middleware } from 'redux';
import { events } from '../platform/events';
import { success } from '../store/actionTypes';
import type { PageCacheTicket, RequestAction, ResponseBody, ResultAction } from '../store/request';
import type { RootState } from '../store/rootReducer';
import { homeTypes } from '../store/types/homeTypes';
import { ideaTypes } from '../store/types/ideaTypes';
import { profileTypes } from '../store/types/profileTypes';
import { applyClientFlagsFromProfile } from './detailV2Gate';
import { type CachedPage, pageCache } from './pageCache';

const PROJECT_LISTS = [ideaTypes.GET_IDEA_DATA, ideaTypes.GET_SCALING_IDEA_DATA, ideaTypes.GET_IDEA_REC_DATA];
const CACHED = [homeTypes.GET_HOME_DATA, profileTypes.GET_PROFILE_DATA, ...PROJECT_LISTS];
const PROJECT_QUERY = ['scaling', 'paginate', 'page', 'per', 'show_collection', 'collection_channel', 'rank'];

/**
 * Returns where the answer to a request is cached, or nothing if the request isn't for a page's first answer.
 */
export function cachePlace(
  action: Partial<RequestAction>,
): { page: CachedPage; variant: string } | undefined {
  const { type, payload } = action;
  if (!type || payload?.request?.method !== 'GET') return undefined;
  if (type === homeTypes.GET_HOME_DATA) {
    return payload.currentPage === 1 ? { page: 'home', variant: 'main' } : undefined;
  }
  if (type === profileTypes.GET_PROFILE_DATA) {
    return payload.fromMyIdea ? undefined : { page: 'profile', variant: 'main' };
  }
  return PROJECT_LISTS.includes(type) && isFirstProjectPage(type, payload.request)
    ? { page: 'projects', variant: type }
    : undefined;
}

function isFirstProjectPage(type: string, { url, params = {} }: RequestAction['payload']['request']) {
  if (url !== '/ideas' && url !== '/projects') return false;
  if (Object.keys(params).some((key) => !PROJECT_QUERY.includes(key))) return false;
  if ('rank' in params && !(type === ideaTypes.GET_IDEA_REC_DATA && params.rank === 'recommend'))
    return false;
  const paginate = params.paginate as { page?: unknown } | undefined;
  return (!paginate || paginate.page === 1) && (!params.page || params.page === 1);
}

/** The types of the requests whose answer the store already holds. It is newer than the cached one. */
const held = new Set<string>();
events.on('SignedOut', () => held.clear());

/**
 * The first step for each action: shows the cached answer at once if the page is still empty, and then sends the
 * request.
 */
export const pageCacheMiddleware: Middleware = () => (next) => (action) => {
  const asked = action as RequestAction;
  const place = cachePlace(asked);
  return place ? showCached(asked, place, next) : next(action);
};

async function showCached(
  asked: RequestAction,
  { page, variant }: { page: CachedPage; variant: string },
  next: (action: unknown) => unknown,
) {
  let ticket: PageCacheTicket | undefined;
  try {
    ticket = await pageCache.begin(page, variant);
    const cached = await pageCache.read(ticket);
    if (!(await pageCache.current(ticket))) {
      // The member has signed out meanwhile, so nobody needs the answer.
      if (!(await pageCache.isFor(ticket))) return asked;
      ticket = undefined;
    } else if (cached !== undefined && !held.has(asked.type)) {
      const hydration: ResultAction = {
        type: success(asked.type),
        payload: { data: cached as ResponseBody },
        meta: { previousAction: asked },
        pageCacheHydration: true,
      };
      next(hydration);
    }
  } catch (error) {
    console.warn('The page cache cannot be read:', error);
  }
  return next(ticket ? { ...asked, pageCacheTicket: ticket } : asked);
}

/**
 * The last step before the reducers: ignores answers for another member and caches new first pages. It also
 * stores the server's switches, because both the cached and the new profile pass here.
 */
export const pageCacheResults: Middleware<unknown, RootState> = (store) => (toReducers) => (action) => {
  const result = action as ResultAction;
  const next = (passed: unknown) => {
    const before = store.getState();
    const returned = toReducers(passed);
    noteChange(result.type, before, store.getState());
    return returned;
  };
  const ticket = result.meta?.previousAction?.pageCacheTicket;
  const isResult = /_(SUCCESS|FAIL)$/.test(result.type ?? '');
  if (!ticket || !isResult) {
    takeOverFlags(result);
    return next(action);
  }
  return keepFresh(result, ticket, next);
};

async function keepFresh(result: ResultAction, ticket: PageCacheTicket, next: (action: unknown) => unknown) {
  if (!(await pageCache.isFor(ticket))) return result;
  const body = result.payload?.data;
  if (body !== undefined && (await pageCache.current(ticket))) pageCache.write(ticket, structuredCopy(body));
  takeOverFlags(result);
  return next(result);
}

/** Lets a cached page expire after the member has changed what it shows. */
function noteChange(type: string, before: RootState, { Profile, Home }: RootState) {
  const load = CACHED.find((one) => success(one) === type);
  if (load) return held.add(load);
  const { profile } = Profile;
  if (profile && profile !== before.Profile.profile) pageCache.expire('profile').catch(console.warn);
  // A member who was marked as uninteresting leaves the list.
  const rows = Home.list.length;
  if (rows && rows < before.Home.list.length) pageCache.expire('home').catch(console.warn);
}

/** Copies the body, so that changes by the reducers can't get into the cache. */
const structuredCopy = (body: object): unknown => JSON.parse(JSON.stringify(body));

function takeOverFlags({ type, payload }: ResultAction) {
  if (type === success(profileTypes.GET_PROFILE_DATA)) applyClientFlagsFromProfile(payload?.data?.data);
}
