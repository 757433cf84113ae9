import type { SearchLog } from '../../../store/records/groupAgent';

/** Articles are read rather than searched. */
export const isBlogRead = ({ resource }: Pick<SearchLog, 'resource'>): boolean =>
  resource === 'weekly' || resource === 'blog';

/** What a search was about, in words for the member. */
export function searchDisplayScope({ resource, query }: Pick<SearchLog, 'resource' | 'query'>): string {
  if (resource === 'weekly') return 'Kinmora博客 · 近 7 日文章';
  if (resource === 'blog' && (!query || query === '（无关键词）')) return 'Kinmora博客文章列表';
  return typeof query === 'string' ? query : '';
}
