import type { ResponseBody } from '../request';

/** A text written in the article editor. */
export interface ArticleBody {
  title: string;
  /** HTML. */
  body: string;
  /** Saves the text as the member's only draft, instead of publishing it. */
  is_draft: boolean;
}

export interface DraftAnswer extends ResponseBody {
  title?: string;
  /** HTML. */
  draft?: string;
}
