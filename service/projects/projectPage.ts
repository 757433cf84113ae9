/*
 * Finds projects, builds their detail page and takes them from a submitted form to publication. A
 * new project passes through newProject, takeProject and reviewProject in that order, and an edit
 * reuses the last two. The state links the steps: takeProject sets it to pending when content
 * needs a review, and the callback in reviewProject sets it to accepted. The sets behind readers
 * hold who follows or has reported a project, and the detail page reads them for the viewer's
 * flags.
 */
import { dayText } from '../../src/shell/commonUtils/dayText';
import type { IdeaBody, IdeaDetailRecord } from '../../src/store/records/idea';
import { content } from '../content';
import { limitOf } from '../limits';
import { announce } from '../notices';
import { needRecord, needsOf } from '../recruit/needs';
import { handIn } from '../reviews';
import { type Call, notFound, orNotFound, Refusal } from '../route';
import { allSkills, face, isShown, picture, projectSummary, skillRecords, userRow } from '../show';
import { limitText } from '../uses';
import type { Member, Project, World } from '../world';
import { groupRecord } from './investorGroups';
import { planRecord } from './plans';

/** Lists of project ids for each member, the latest last. */
function projectsByMember(known: [Member, number[]][] = []) {
  // Sets ignore a repeated id and keep the order of insertion, which is what puts the latest last.
  const all = new Map(known.map(([member, ids]) => [member, new Set(ids)]));
  return (member: Member) => {
    const ids = all.get(member) ?? new Set<number>();
    // The set is stored even when it was just created, so callers can add to or delete from the
    // returned set and find the change on the next call.
    all.set(member, ids);
    return ids;
  };
}

function sampleReaders(world: World) {
  const samples = content.service.relations as Record<string, { followed_projects: string[] }>;
  const followed = Object.entries(samples).map(([slug, relations]): [Member, number[]] => [
    world.member(slug),
    relations.followed_projects.map((project) => world.project(project).id),
  ]);
  return { followed: projectsByMember(followed), reported: projectsByMember() };
}

/** The projects that each member follows, and those that each has reported. */
export const readers = (world: World) => world.table(sampleReaders);

/** Returns the project in the path if the viewer can see it. */
export function openProject(call: Call): Project {
  // A missing project and one hidden from the viewer both end as not found under the same label,
  // so the answer doesn't reveal that a hidden project exists.
  const project = projectById(call.world, call.params.id);
  if (!isShown(call, project)) throw notFound('项目');
  return project;
}

/**
 * The id may be text from the path. Number turns "12" into 12, and text such as "abc" into NaN,
 * which equals no id and so ends as not found. Archived projects count as missing too, even for
 * their owner.
 */
export const projectById = (world: World, id: unknown) =>
  orNotFound(
    world.projects.find((project) => project.id === Number(id) && !project.archived),
    '项目',
  );

/** The member's projects, without those that they have deleted. */
export const projectsOf = (world: World, member: Member): Project[] =>
  world.projects.filter((project) => project.owner === member.slug && !project.archived);

/**
 * Pending and rejected projects count towards the limit, archived ones don't. With a limit of 3, a
 * member with two accepted projects and one pending is full, and archiving one of them makes room
 * again.
 */
export const hasAllProjects = (world: World, member: Member) =>
  projectsOf(world, member).length >= limitOf(member, 'projects');

/** Returns why the member can't publish another project, or nothing if they can. */
export function whyNoProject(world: World, member: Member): string | undefined {
  if (member.verified.realname !== 'approved') return content.service.prompts.project_needs_verification;
  return hasAllProjects(world, member) ? limitText(member, 'projects') : undefined;
}

/**
 * Builds the page in layers: fields for everyone, then those that need a signed-in viewer, then
 * those for the owner. Spreading undefined or false adds nothing, so a guest's copy lacks the
 * later keys entirely instead of holding empty values.
 */
export function ideaDetail(call: Call, project: Project): IdeaDetailRecord {
  const { world, me, url } = call;
  const owner = world.member(project.owner);
  const isOwner = me === owner;
  const { prompts } = content.service;
  // Computed once because it serves three places: the group itself, the viewer's new_applys flag
  // and the owner's warning against deleting.
  const group = groupRecord(call, project);
  return {
    detail: {
      ...projectSummary(call, project),
      bp: planRecord(call, project),
      status: project.state,
      // Without a photo, the page begins with the large drawing of the cover.
      images: project.photos.length
        ? project.photos.map((name) => picture(call, 'photos', name))
        : [picture(call, 'listings', project.cover)],
      partners_count: project.partners,
      recruit: false,
      description: project.text,
      views_count: project.views,
      followers_count: project.followers,
      updated_at: dayText(project.publishedAt),
      reviewer_comment: project.reviewer_comment,
      reject_reason: project.reject_reason,
      skills: skillRecords(world, owner.wanted),
      all_skills: [...allSkills(world).values()],
      funders_group: group,
    },
    share_url: url(`/?check_idea=1&idea_id=${project.id}`),
    publisher: userRow(call, owner),
    lean_camp:
      project.stage === '想法'
        ? {
            title: '精益训练营',
            subtitle: '四周，把想法做成能给十个人用的东西',
            tip: { title: '每月一期' },
          }
        : undefined,
    job_descriptions: needsOf(world)
      .filter((need) => need.project_id === project.id)
      .map((need) => needRecord(call, need)),
    ...(me && {
      follow_status: readers(world).followed(me).has(project.id),
      own_idea: isOwner,
      user_flagged: readers(world).reported(me).has(project.id),
      current_user_avatar: face(call, me),
      new_applys: Boolean(group?.new_funder),
    }),
    ...(isOwner && {
      alertTextOnCanNotDeleteIdea: group?.approved ? prompts.cannot_delete_project : undefined,
      alertTextOnDeleteIdea: prompts.on_delete_project,
    }),
  };
}

/** Fills a project from a member's form. Returns whether the new texts or pictures need a review. */
export function takeProject(project: Project, body: IdeaBody): boolean {
  const { idea, idea_detail, ...more } = body;
  const { title, cover, city, investment, team_members, partners_count, ...others } = idea;
  const { description, bp, recruit: _unchanged, ...forgotten } = { ...others, ...more };
  // The compiler reports any field of the form that isn't listed above.
  forgotten satisfies Record<string, never>;
  // This must stay ahead of the assignment below, so that a refused form leaves the project
  // exactly as it was.
  if (!title.trim() || !description.trim()) throw new Refusal(422, { error: '请写好项目名称和介绍' });
  const photos = idea_detail?.detail;
  const shownBefore = new Set([project.cover, ...project.photos]);
  // The form sends picture URLs while the project may hold bare names, so a picture is known if
  // its URL contains a stored name: with "a.jpg" stored, "/x/a.jpg" isn't new. Empty names are
  // skipped because every string contains the empty string, which would make each picture look
  // known.
  const isNew = (url: string) => ![...shownBefore].some((name) => name && url.includes(name));
  // Compares with the old values, so it has to run before they are overwritten. A project that
  // isn't accepted is always reviewed again; for an accepted one, only the title, description,
  // cover and photos matter, so a change of city alone keeps it public.
  const reviewed =
    project.state !== 'accepted' ||
    title.trim() !== project.title ||
    description !== project.text ||
    [cover, ...(photos ?? []).map(({ url }) => url)].some((url) => url && isNew(url));
  // The viewer count of the plan is carried over, and a form without a plan removes the plan.
  // Missing photos keep the present ones, while an empty list clears them. Photos are ordered by
  // position, not by their order in the form.
  Object.assign(project, {
    title: title.trim(),
    text: description,
    pitch: description.slice(0, 40),
    cover,
    city,
    invested: investment,
    team: team_members,
    partners: partners_count,
    plan: bp && {
      url: bp.url,
      name: bp.name,
      permission: bp.permission,
      viewers: project.plan?.viewers ?? 0,
    },
    photos: photos
      ? [...photos].sort((a, b) => a.position - b.position).map(({ url }) => url)
      : project.photos,
    ...(reviewed && { state: 'pending', reject_reason: undefined }),
  } satisfies Partial<Project>);
  // On true the project is already pending, so the caller has to start reviewProject or it stays
  // hidden.
  return reviewed;
}

/** Starts the review of a new or changed project. Until it ends, only the owner sees the project. */
export function reviewProject(world: World, project: Project) {
  handIn(world, project, () => {
    // The owner may archive the project before the review ends. Accepting it then would bring it
    // back into the public lists, since published looks only at the state.
    if (project.archived) return;
    project.state = 'accepted';
    announce(
      world,
      world.member(project.owner),
      '项目审核',
      `“${project.title}”已经通过审核，现在大家都能看到了。`,
      { check_idea: true, idea_id: project.id },
    );
  });
}

/**
 * The project joins world.projects only after takeProject has accepted the form, so a refused form
 * lists nothing. The includes test keeps a project that once returns again from being listed
 * twice.
 */
export function createProject({ world, member, body, once }: Call<IdeaBody>) {
  const owner = member();
  const project = once(() => newProject(world, owner));
  takeProject(project, body);
  if (!world.projects.includes(project)) world.projects.unshift(project);
  reviewProject(world, project);
  return { after_click: { action: 'idea_create_page' }, message: '项目已提交，审核通过后大家就能看到' };
}

/**
 * Industry and sub-industry come from the owner because takeProject doesn't set them. The stage
 * isn't set there either, so the page of a new project shows the training camp block.
 */
function newProject(world: World, owner: Member): Project {
  const reason = whyNoProject(world, owner);
  if (reason) throw new Refusal(422, { info: reason });
  const id = world.newId();
  return {
    id,
    slug: `project-${id}`,
    owner: owner.slug,
    title: '',
    pitch: '',
    text: '',
    industry: owner.industry,
    sub_industry: owner.sub_industry,
    city: owner.city,
    stage: '想法',
    invested: '',
    team: '',
    partners: 0,
    cover: '',
    photos: [],
    state: 'pending',
    channel: 'partner',
    publishedAt: world.now(),
    views: 0,
    followers: 0,
    need: null,
    comments: [],
  };
}
