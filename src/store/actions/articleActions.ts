/*
 * Builds the requests for reading the draft and posting an article.
 */
import type { ArticleBody, DraftAnswer } from '../records/article';
import { request } from '../request';
import { articleTypes as types } from '../types/articleTypes';

export const fetchDraft = () => request<DraftAnswer>(types.FETCH_DRAFT, 'GET', '/articles/draft');

/**
 * `published` is also true when `is_draft` is missing.
 */
export const postArticle = (data: ArticleBody) =>
  request(types.POST_ARTICLE, 'POST', '/articles', { data, payload: { published: !data.is_draft } });
