/** What most screens need: measures of the screen, texts, dates, choices of the pickers, small views. */
import { appConstants } from '../../appConstants';

export * from './choices';
export * from './dates';
export * from './metrics';
export * from './texts';
export * from './views';

/** The app's version, sent with every request. */
export const getCurrentVersion = () => appConstants.APP_VERSION;

const statusOf = (failure: unknown) =>
  (failure as { response?: { status?: number } } | null)?.response?.status;

export const is401 = (failure: unknown) => statusOf(failure) === 401;
export const is404 = (failure: unknown) => statusOf(failure) === 404;

/** What can't be a number of unread messages counts as none. */
export const getUnreadMessage = (count: unknown) => Math.max(Number(count) || 0, 0);

export const hasIntersection = <T>(some: readonly T[], others: readonly T[]) =>
  others.some((item) => some.includes(item));
