import type { SearchLog } from '../../../store/records/groupAgent';

/** Articles are listed, not searched, so the text says "read". */
export const isBlogRead = ({ resource }: Pick<SearchLog, 'resource'>): boolean =>
  resource === 'weekly' || resource === 'blog';

/** Returns what was searched for, as shown to members. */
export function searchDisplayScope({ resource, query }: Pick<SearchLog, 'resource' | 'query'>): string {
  if (resource === 'weekly') return 'Kinmora博客 · 近 7 日文章';
  if (resource === 'blog' && (!query || query === '（无关键词）')) return 'Kinmora博客文章列表';
  return typeof query === 'string' ? query : '';
}
