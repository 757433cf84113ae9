/** The orders in which members and projects can be searched. The service knows them by these names. */
export const SEARCH_ORDERS = ['最近活跃', '字母排序'] as const;
export type SearchOrder = (typeof SEARCH_ORDERS)[number];

/** The orders within a category of projects, with the service's names for them. */
export const PROJECT_RANKS = { 人气优先: 'pop', 更新时间: 'new', 发布时间: 'create' } as const;
export type ProjectRank = (typeof PROJECT_RANKS)[keyof typeof PROJECT_RANKS];
