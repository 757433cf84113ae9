/** Helpers that most screens need, for measures, texts, dates, choices and small views. */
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

/** Returns the number of unread messages. Invalid values count as 0. */
export const getUnreadMessage = (count: unknown) => Math.max(Number(count) || 0, 0);

export const hasIntersection = <T>(some: readonly T[], others: readonly T[]) =>
  others.some((item) => some.includes(item));
