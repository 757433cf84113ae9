/*
 * Holds the action types for posting an article and fetching a draft.
 */
import { actionTypes } from '../actionTypes';

export const articleTypes = actionTypes('kinmora_rn/article/', ['POST_ARTICLE', 'FETCH_DRAFT']);
