import type { MyIdeaRecord } from '../records/idea';
import { answerOf, type StoreAction, sentWith } from '../slice';
import { ideaTypes } from '../types/ideaTypes';
import { profileTypes } from '../types/profileTypes';

/** What a member has just done to a project, as far as its rows in the lists tell of it. */
export interface IdeaChange {
  id: number;
  /** More comments than before, or fewer. */
  comments?: 1 | -1;
  /** What its edited row shows. */
  shown?: Partial<MyIdeaRecord>;
  deleted?: boolean;
}

const commented = (comments: 1 | -1) => (action: StoreAction) => ({
  id: Number(sentWith(action).ideaId),
  comments,
});

const FACTS = ['title', 'cover', 'city', 'investment', 'team_members', 'bp'] as const;
/** How a project stands with its review. What an answer with a state leaves out is over. */
const STANDING = ['status', 'status_formatted', 'retoppable', 'hint', 'redirect'] as const;

function edited(action: StoreAction): IdeaChange {
  const { data = {} } = answerOf(action);
  const keys = [...FACTS.filter((key) => key in data), ...('status' in data ? STANDING : [])];
  const shown = Object.fromEntries(keys.map((key) => [key, data[key]]));
  return { id: data.id, shown };
}

/** The requests after which rows change. */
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

/** Some lists hold collections or listings among the projects; their ids are others'. */
const isProject = (row: object) => !('type' in row && row.type) && !('project' in row && row.project);

/** The rows after a change; all others stay the same records. */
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
