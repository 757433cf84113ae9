/*
 * Describes the request bodies that the agent's routes accept. Routes pass a form to withBody, as
 * cups.ts does with drinkForm and searchForm, while driver.ts gives the schema of promptForm to
 * Fastify. The forms for drinks, searches and prompts are tied to a type, so the handlers get
 * typed bodies.
 */
import type { DrinkSessionRequest, SearchConfirmationRequest } from '../../src/store/records/groupAgent';
import { choice, flag, form, line, list, optional, orNull, text } from '../shapes';

export const episodeForm = form({ execution_mode: optional(line) });
export const voteForm = form({ score: choice(-2, -1, 0, 1, 2) });

/**
 * A null pending_search_ref starts a cup without claiming a search; replace_active is needed while
 * another cup is active.
 */
export const drinkForm = form<DrinkSessionRequest>({
  drink_key: choice('coffee', 'cocktail', 'juice'),
  idempotency_key: line,
  replace_active: flag,
  pending_search_ref: orNull(line),
});

export const searchForm = form<SearchConfirmationRequest>({
  pending_search_ref: line,
  idempotency_key: line,
});

// The app also sends what it shows of the card. The service knows that itself.
export const actionForm = form({
  candidate_id: line,
  action: choice('invite_copy', 'view_profile', 'quick_contact'),
});
export const copyForm = form({
  event_name: choice('invite_copied'),
  run_id: line,
  payload: form({ candidate_id: line }),
});
export const referralForm = form({ candidate_id: line, run_id: line, applicant_wechat: line });

/** A conversation that the language model continues. */
export interface Prompt {
  model: string;
  messages: { role: string; content: string }[];
}

export const promptForm = form<Prompt>({
  model: line,
  messages: list(form({ role: line, content: text }), 1000),
});

export const selfTestForm = form({ scenario_id: line });
