/*
 * Describes the bodies that requests about projects, articles, comments, moments and investor
 * groups may have, put together from the field shapes in `../shapes`. Routes pass a shape to
 * `withBody` and then read the typed body. The type arguments tie most shapes to the records that
 * the app uses.
 */
import type { ArticleBody } from '../../src/store/records/article';
import type { FormAnswer } from '../../src/store/records/form';
import type { IdeaBody } from '../../src/store/records/idea';
import type { Momentable, MomentForm, WrittenMoment } from '../../src/store/records/moment';
import {
  answers,
  choice,
  either,
  flag,
  form,
  html,
  id,
  line,
  list,
  number,
  optional,
  orNull,
  photos,
  type Shape,
  text,
} from '../shapes';

export const projectForm = form<IdeaBody>({
  idea: form<IdeaBody['idea']>({
    title: line,
    cover: line,
    city: line,
    investment: line,
    team_members: line,
    partners_count: number,
    description: text,
    recruit: flag,
    bp: optional(
      form<NonNullable<IdeaBody['idea']['bp']>>({
        url: line,
        name: line,
        permission: choice('everyone', 'investor_only'),
      }),
    ),
  }),
  idea_detail: optional(form({ detail: photos })),
});

/** The member's own order of the categories. */
export const orderForm = form({ verticals: list(line) });

export const commentForm = form({ comment: text });
/**
 * `comment_id` is the comment being answered. `writeComment` refuses one that belongs to another
 * subject.
 */
export const replyForm = form({ comment: text, comment_id: number });
export const uncommentForm = form({ comment_id: number });

/**
 * `create` tells the two bodies apart by whether they have `form_data`, so the second must not get
 * a field of that name.
 */
export const momentForm: Shape<MomentForm> = either(
  form({ form_data: answers }),
  form<WrittenMoment>({
    momentable: form<Momentable>({ type: choice('Idea', 'User', 'Project'), id }),
    images: orNull(list(line)),
    text,
  }),
);

export const articleForm = form<ArticleBody>({ title: line, body: html, is_draft: flag });

export interface GroupForm {
  idea_id: number | string;
  form_data: FormAnswer[];
}

/** Opens a project's investor group. */
export const groupForm = form<GroupForm>({ idea_id: id, form_data: answers });
