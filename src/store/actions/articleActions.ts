import type { ArticleBody, DraftAnswer } from '../records/article';
import { request } from '../request';
import { articleTypes as types } from '../types/articleTypes';

// The editor keeps the answers; no slice knows them.

export const fetchDraft = () => request<DraftAnswer>(types.FETCH_DRAFT, 'GET', '/articles/draft');

export const postArticle = (data: ArticleBody) => request(types.POST_ARTICLE, 'POST', '/articles', { data });
