import type { MyIdeaRecord } from '../records/idea';
import { answerOf, type StoreAction, sentWith } from '../slice';
import { ideaTypes } from '../types/ideaTypes';
import { profileTypes } from '../types/profileTypes';

/** The latest change of a project by the member, with what its rows in lists need to know. */
export interface IdeaChange {
  id: number;
  /** Change of the number of comments. */
  comments?: 1 | -1;
  /** New values for the row. */
  shown?: Partial<MyIdeaRecord>;
  deleted?: boolean;
}

const commented = (comments: 1 | -1) => (action: StoreAction) => ({
  id: Number(sentWith(action).ideaId),
  comments,
});

const FACTS = ['title', 'cover', 'city', 'investment', 'team_members', 'bp'] as const;
/** The fields about the review. If the answer contains a status, a missing one of these is cleared. */
const STANDING = ['status', 'status_formatted', 'retoppable', 'hint', 'redirect'] as const;

function edited(action: StoreAction): IdeaChange {
  const { data = {} } = answerOf(action);
  const keys = [...FACTS.filter((key) => key in data), ...('status' in data ? STANDING : [])];
  const shown = Object.fromEntries(keys.map((key) => [key, data[key]]));
  return { id: data.id, shown };
}

/** For each action that changes rows, the function that returns the change. */
export const ideaChanges: Record<string, (action: StoreAction) => IdeaChange> = {
  [ideaTypes.COMPOSE_IDEA_COMMENT_SUCCESS]: commented(1),
  [ideaTypes.REPLY_IDEA_COMMENT_SUCCESS]: commented(1),
  [ideaTypes.REMOVE_IDEA_COMMENT_SUCCESS]: commented(-1),
  [profileTypes.UPDATE_IDEA_DATA_SUCCESS]: edited,
  [profileTypes.REMOVE_IDEA_DATA_SUCCESS]: (action) => ({
    id: Number(sentWith(action).itemId),
    deleted: true,
  }),
};

/** Lists of projects can also contain collections and listings, whose ids may be equal to a project's. */
const isProject = (row: object) => !('type' in row && row.type) && !('project' in row && row.project);

/** Returns the rows after a change. Unchanged rows stay the same objects. */
export function withIdeaChange<Row extends { id: number }>(rows: Row[], change: IdeaChange): Row[] {
  const hit = (row: Row) => row.id === change.id && isProject(row);
  if (!rows.some(hit)) return rows;
  if (change.deleted) return rows.filter((row) => !hit(row));
  const { comments, shown } = change;
  return rows.map((row) => {
    if (!hit(row)) return row;
    const { total_comments: total = 0 } = row as { total_comments?: number };
    return { ...row, ...shown, ...(comments && { total_comments: Math.max(0, total + comments) }) };
  });
}
