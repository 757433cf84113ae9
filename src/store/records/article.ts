import type { ResponseBody } from '../request';

/** A text written in the article editor. */
export interface ArticleBody {
  title: string;
  /** HTML. */
  body: string;
  /** Only kept for the member; there is one draft. */
  is_draft: boolean;
}

export interface DraftAnswer extends ResponseBody {
  title?: string;
  /** HTML. */
  draft?: string;
}
