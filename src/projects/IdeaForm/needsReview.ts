import type { IdeaForm } from './ideaForm';

/**
 * Whether saving sends the project to the review again, after one more change: always for a new name, and for
 * other words and pictures where the project has passed already.
 */
export function needsReview(before: boolean, form: IdeaForm, change: Partial<IdeaForm>, accepted: boolean) {
  if ('title' in change) return true;
  if ('cover' in change) return before || accepted;
  const added = (change.pictures?.length ?? 0) > form.pictures.length;
  return 'description' in change || added ? accepted : before;
}
