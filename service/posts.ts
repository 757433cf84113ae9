/*
 * Builds one list of posts from two sources, the world's moments and the notes of the projects'
 * investor groups, and answers questions about it. `samplePosts` brings both into the same shape
 * and sorts them, and `posts` gets the result through `world.table`. The filters by subject and by
 * author start from that list and keep its order, so the first match is also the newest.
 */
import type { MomentPreview } from '../src/store/records/moment';
import type { MomentContent } from './content';
import type { Call } from './route';
import { link, picture } from './show';
import type { Member, World } from './world';

/** A moment: a short post, often about a project, a listing or a member. */
export interface Post {
  id: number;
  by: Member;
  at: Date;
  text: string;
  photos: string[];
  kind: MomentContent['kind'];
  about?: { type: 'Idea' | 'User' | 'Project'; id: number };
  /** Votes from before the start, and those of members since then: 1 up, -1 down. */
  up: number;
  down: number;
  /**
   * Keyed by the member, so one member holds at most one vote: voting again replaces the earlier
   * value.
   */
  votes: Map<Member, 1 | -1>;
  topped: boolean;
  link?: MomentContent['link'];
}

/** All posts, the newest first. */
export const posts = (world: World): Post[] => world.table(samplePosts);

function samplePosts(world: World): Post[] {
  const aboutProject = (slug: string) => ({ type: 'Idea', id: world.project(slug).id }) as const;
  // What `about` holds depends on the kind: a member's slug for `member`, otherwise a project's
  // slug. It is resolved to an id here, and a moment without it has no subject.
  const fromMoments = world.moments.map((moment): Post => {
    const { about, kind } = moment;
    return {
      id: moment.id,
      by: world.member(moment.by),
      at: world.hoursAgo(moment.hours_ago),
      text: moment.text,
      photos: moment.photos,
      kind,
      about: !about
        ? undefined
        : kind === 'member'
          ? { type: 'User', id: world.member(about).id }
          : aboutProject(about),
      up: moment.up,
      down: moment.down,
      votes: new Map(),
      topped: Boolean(moment.topped),
      link: moment.link,
    };
  });
  // A project without an investor group adds nothing. Notes count their age in days, so 2 days
  // become 48 hours, and they get new ids because they bring none.
  const fromInvestors = world.projects.flatMap((project) =>
    (project.investor_group?.notes ?? []).map(
      (note): Post => ({
        id: world.newId(),
        by: world.member(note.by),
        at: world.hoursAgo(note.days_ago * 24),
        text: note.text,
        photos: note.photos,
        kind: 'project',
        about: aboutProject(project.slug),
        up: 0,
        down: 0,
        votes: new Map(),
        topped: false,
      }),
    ),
  );
  return [...fromMoments, ...fromInvestors].sort((a, b) => b.at.getTime() - a.at.getTime());
}

/**
 * Compares type and id together, since a member and a project may have the same number.
 */
export const postsAbout = (world: World, type: 'Idea' | 'User' | 'Project', id: number) =>
  posts(world).filter((post) => post.about?.type === type && post.about.id === id);

/**
 * Compares the member object itself, so a copy with the same id would find nothing.
 */
export const postsBy = (world: World, member: Member) => posts(world).filter((post) => post.by === member);

/** How a section about a member, project or listing shows its newest post. */
export const postPreview = (call: Call, post: Post): MomentPreview => ({
  id: post.id,
  month: post.at.getMonth() + 1,
  day: post.at.getDate(),
  text: post.text,
  images: post.photos.map((name) => picture(call, 'photos', name)),
  attached_link: post.link && { text: post.link.text, redirect: link(call.world, post.link) },
});
