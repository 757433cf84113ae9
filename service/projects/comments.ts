import { type Call, notFound, Refusal } from '../route';
import type { Member, World } from '../world';

export interface Comment {
  id: number;
  /** The id of the project or moment that was commented on. */
  subject: number;
  member: Member;
  text: string;
  at: Date;
}

/** The comments on all projects and moments. Each list starts with the newest. */
class Comments {
  private readonly lists = new Map<number, Comment[]>();
  private nextSample = 200001;

  constructor(private readonly world: World) {
    for (const project of world.projects) {
      const group = project.investor_group;
      // Notices of the service are comments between "==".
      const notices = group ? [{ by: project.owner, text: `==${group.title}开始报名了==` }] : [];
      this.take(project.id, [...notices, ...project.comments], project.publishedAt);
    }
    for (const moment of world.moments)
      this.take(moment.id, moment.comments, world.hoursAgo(moment.hours_ago));
  }

  /**
   * Adds sample comments, which are given oldest first, and spreads them over the time since the publication.
   */
  private take(subject: number, comments: { by: string; text: string; to?: string }[], published: Date) {
    const from = published.getTime();
    const time = this.world.startedAt - from;
    comments.forEach(({ by, text, to }, index) => {
      const at = new Date(from + (time * (index + 1)) / (comments.length + 1));
      const answered = to && this.world.member(to).name;
      this.add(subject, this.world.member(by), text, answered, at, this.nextSample++);
    });
  }

  of(subject: number): Comment[] {
    return this.lists.get(subject) ?? [];
  }

  add(
    subject: number,
    member: Member,
    text: string,
    answered?: string,
    at = this.world.now(),
    id = this.world.newId(),
  ): Comment {
    const comment = { id, subject, member, text: worded(text, answered), at };
    this.lists.set(subject, [comment, ...this.of(subject)]);
    return comment;
  }

  find(id: unknown): Comment | undefined {
    for (const list of this.lists.values()) {
      const comment = list.find((one) => one.id === Number(id));
      if (comment) return comment;
    }
    return undefined;
  }

  remove(comment: Comment) {
    this.lists.set(
      comment.subject,
      this.of(comment.subject).filter((one) => one !== comment),
    );
  }
}

const worded = (text: string, answered?: string) => (answered ? `回复${answered}：${text}` : text);

const makeComments = (world: World) => new Comments(world);
export const comments = (world: World) => world.table(makeComments);

/**
 * Adds the member's comment, as an answer if `to` is the id of another comment. `tell` notifies the author of what
 * was commented on.
 */
export function writeComment(
  call: Call,
  subject: number,
  text: string,
  to: number | undefined,
  tell: (comment: Comment) => void,
): Comment {
  const member = call.member();
  if (!text.trim()) throw new Refusal(422, { error: '评论不能为空' });
  const answered = to === undefined ? undefined : comments(call.world).find(to);
  if (to !== undefined && answered?.subject !== subject) throw notFound('评论');
  const name = answered?.member.name;
  const comment = call.once(() => {
    const comment = comments(call.world).add(subject, member, text, name);
    tell(comment);
    return comment;
  });
  comment.text = worded(text, name);
  return comment;
}

export function deleteComment(call: Call, id: unknown): Comment {
  const member = call.member();
  const comment = comments(call.world).find(id);
  if (!comment) throw notFound('评论');
  if (comment.member !== member) throw new Refusal(403, { error: '只能删除自己的评论' });
  comments(call.world).remove(comment);
  return comment;
}
