import type { IdeaForm } from './ideaForm';

/**
 * Returns whether saving sends the project to the review again: always after a new title, and after a new
 * description or new pictures if it has passed the review before. `before` is the result for the earlier
 * changes.
 */
export function needsReview(before: boolean, form: IdeaForm, change: Partial<IdeaForm>, accepted: boolean) {
  if ('title' in change) return true;
  if ('cover' in change) return before || accepted;
  const added = (change.pictures?.length ?? 0) > form.pictures.length;
  return 'description' in change || added ? accepted : before;
}
