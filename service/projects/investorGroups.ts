/*
 * Runs the investor groups of projects, from opening a group to joining it and reading its
 * applicants. A group whose action is "create" is opened by the project's owner, after which
 * others can apply. Both steps go through `submit`, which puts a waiting button on the group and
 * hands the form in with a callback that makes the change. The action in `sample` decides whether
 * a group takes applicants, and `buttons` decides how far a member has got.
 */
import type { FundersGroupButton, FundersGroupRecord } from '../../src/store/records/idea';
import { content, type ProjectContent } from '../content';
import { announce, notify } from '../notices';
import { type Applicant, applicant, applicantList, texts } from '../recruit/applicants';
import { handIn } from '../reviews';
import { type Call, orNotFound, Refusal, type Routes, withBody } from '../route';
import { answersForm } from '../shapes';
import { face } from '../show';
import type { Member, Project, World } from '../world';
import { type GroupForm, groupForm } from './forms';
import { postPreview, postsAbout } from './posts';

/** A group of investors who examine a project together. */
interface Group {
  id: number;
  project: Project;
  /**
   * Opening a group replaces this object with a changed copy, so the project's own content keeps
   * its values.
   */
  sample: NonNullable<ProjectContent['investor_group']>;
  /**
   * The newest applicant comes first.
   */
  applicants: Applicant[];
  /** The group's button for each member who has applied. */
  buttons: Map<Member, FundersGroupButton>;
  /** Whether the owner has looked at all applicants. */
  seen: boolean;
}

const groups = (world: World): Group[] => world.table(sampleGroups);

function sampleGroups(world: World): Group[] {
  // The id follows from the project's place among all projects, so projects without a group leave
  // gaps: the third project's group is 61003 even if the first two have none.
  return world.projects.flatMap((project, index) => {
    const sample = project.investor_group;
    if (!sample) return [];
    const applicants = sample.members.map((slug, place) => {
      const member = world.member(slug);
      const answers = [member.investor?.note ?? '想先去现场看看', '50万-100万'];
      // The first applicant applied 40 hours ago, the second 95 and the third 150, which keeps the
      // newest first.
      return { member, answers, at: world.hoursAgo(40 + place * 55) };
    });
    const buttons = new Map<Member, FundersGroupButton>(
      applicants.map(({ member }) => [member, { action: 'pending', text: '你已加入' }]),
    );
    return { id: 61001 + index, project, sample, applicants, buttons, seen: !applicants.length };
  });
}

/** Whether a member belongs to a project's investor group and may write notes there. */
export const looksAt = (world: World, member: Member | undefined, project: number) =>
  groups(world).some(
    ({ project: { id }, applicants, buttons }) =>
      id === project &&
      applicants.some((one) => one.member === member) &&
      buttons.get(member as Member)?.text !== WAITING,
  );

/**
 * This text is also a state: `looksAt` takes an applicant with a different button text as
 * admitted. Set and compare it through this constant.
 */
const WAITING = '已提交，等待审核';

const recruits = ({ sample }: Group) => sample.action === 'join' || sample.action === 'pay';

export function groupRecord(call: Call, project: Group['project']): FundersGroupRecord | undefined {
  const { world, me } = call;
  const group = groups(world).find((one) => one.project === project);
  const isOwner = me?.slug === project.owner;
  // Until the group accepts applicants, only the project's owner sees it.
  if (!group || !(isOwner || recruits(group))) return undefined;
  const { sample, applicants } = group;
  // Posts about the project by members who haven't applied are left out, both here and in the
  // total.
  const notes = postsAbout(world, 'Idea', project.id).filter((post) =>
    applicants.some(({ member }) => member === post.by),
  );
  // This button is for those who have none of their own in the group.
  const offered = { action: sample.action as FundersGroupButton['action'], text: sample.button };
  const opens = sample.action === 'create';
  // Three applicants for eight places give a progress of 0.375. It stops at 1 if there are more
  // applicants than places.
  return {
    id: group.id,
    title: sample.title,
    approved: recruits(group),
    capacity: sample.capacity,
    progress: Math.min(1, applicants.length / sample.capacity),
    avatars: applicants.map(({ member }) => face(call, member)),
    button:
      isOwner && recruits(group)
        ? { action: 'list', text: '查看报名' }
        : ((me && group.buttons.get(me)) ?? offered),
    form: content.service.forms[opens ? 'investor_group_open' : 'investor_group_join'],
    instruction: opens ? '写清楚为什么想请投资人来考察，审核通过后开始报名。' : '项目主会看到你的回答。',
    moments_title: '投资人考察',
    moments: notes.slice(0, 1).map((post) => postPreview(call, post)),
    total_moments: notes.length,
    new_moments: false,
    create_moment: recruits(group) && !notes.length && (isOwner || looksAt(world, me, project.id)),
    new_funder: isOwner && !group.seen,
  };
}

export function groupById(world: World, id: unknown) {
  // An id that isn't a number becomes NaN, which equals no group's id, so it ends as not found,
  // like the group of an archived project.
  return orNotFound(
    groups(world).find((group) => group.id === Number(id) && !group.project.archived),
    '小组',
  );
}

const APPLIED = '你已经提交过了，请等待通知';

/** Returns why a member can't join a group now, or nothing if they can. */
export function closedGroup(group: Group, member: Member): string | undefined {
  // The order decides which reason is given. A member who took the last place hears that they have
  // applied, not that the group is full.
  if (group.project.owner === member.slug) return '这是你自己的项目';
  if (group.buttons.has(member)) return APPLIED;
  if (!recruits(group) || group.project.state !== 'accepted') return '这个小组现在不接受报名';
  return group.applicants.length < group.sample.capacity ? undefined : '名额已经满了';
}

/** Shows on the group's button that the member's form is being reviewed. A notice follows with the result. */
function submit({ world, member }: Call, group: Group, form: object, passed: () => string) {
  const me = member();
  const button: FundersGroupButton = { action: 'pending', text: WAITING };
  // The button is set before the form is handed in, so that it can't overwrite what `passed` puts
  // there.
  group.buttons.set(me, button);
  // `passed` is called inside the callback, so its changes to the group wait until then. It
  // returns the text of the notice.
  handIn(world, form, () =>
    announce(world, me, group.sample.title, passed(), { check_idea: true, idea_id: group.project.id }),
  );
  return { data: { button } };
}

/** Adds a member whose payment has arrived. */
export function takePaidPlace(world: World, group: Group, member: Member) {
  group.applicants.unshift({ member, answers: [], at: world.now() });
  // This text isn't `WAITING`, so the member may write notes at once, without a review.
  group.buttons.set(member, { action: 'pending', text: '已付定金' });
  group.seen = false;
}

/** Lets others join once the review has passed: as many as the owner asked for in the form, such as "8人". */
function openGroup(call: Call<GroupForm>, group: Group) {
  if (group.project.owner !== call.member().slug) throw new Refusal(403, { error: '只有项目主可以发起考察' });
  // These checks are inside `once` because `submit` gives the owner a button. Outside, they would
  // refuse a repeated request because of its own first run.
  call.once(() => {
    if (recruits(group)) throw new Refusal(422, { info: '已经开始报名了' });
    if (group.buttons.has(call.member())) throw new Refusal(422, { info: APPLIED });
  });
  const wanted = call.body.form_data.find(({ title }) => title === '希望几位参加');
  // "8人" gives 8. A missing answer, or one that doesn't start with a number, gives NaN and leaves
  // the sample's capacity, and so does 0.
  const capacity = Number.parseInt(String(wanted?.answer), 10) || group.sample.capacity;
  return submit(call, group, group, () => {
    group.buttons.clear();
    // With the action "join", `recruits` becomes true, and the group can be seen by others than
    // the owner.
    group.sample = { ...group.sample, capacity, action: 'join', button: '报名加入' };
    return `“${group.project.title}”的${group.sample.title}开始报名了。`;
  });
}

export const investorGroupRoutes: Routes = {
  'POST /funders_groups/': withBody(groupForm, (call) => {
    const project = Number(call.body.idea_id);
    // The form carries the project's id, not the group's, and it may come as a string.
    const group = groups(call.world).find((one) => one.project.id === project);
    return openGroup(call, orNotFound(group, '小组'));
  }),
  'PUT /funders_groups/:id/join': withBody(answersForm, (call) => {
    const group = groupById(call.world, call.params.id);
    const me = call.member();
    const { title, owner } = group.project;
    const application = call.once(() => {
      const closed = closedGroup(group, me);
      if (closed) throw new Refusal(422, { info: closed });
      // `closedGroup` lets groups with a deposit through, because they do recruit, so this route
      // has to turn them down itself.
      if (group.sample.action === 'pay') throw new Refusal(422, { info: '这个小组要先付定金' });
      const added = applicant(call);
      // The place is taken from here on, before the review. With seven applicants for eight
      // places, this one fills the group.
      group.applicants.unshift(added);
      group.seen = false;
      notify(call.world, me, call.world.member(owner), `报名了“${title}”的${group.sample.title}`, {
        check_idea: true,
        idea_id: group.project.id,
      });
      return added;
    });
    // This is outside `once`, so the answers are those of the latest request even if the applicant
    // was added before.
    application.answers = texts(call.body.form_data);
    return submit(call, group, application, () => {
      // Replacing the waiting text is what admits the member to writing notes.
      group.buttons.set(me, { action: 'pending', text: '你已加入' });
      return `你已加入“${title}”的${group.sample.title}，可以写下你的考察。`;
    });
  }),
  'GET /funders_groups/:id/funders': (call) => {
    const group = groupById(call.world, call.params.id);
    if (call.member().slug !== group.project.owner) {
      throw new Refusal(403, { error: '只有项目主可以查看报名' });
    }
    group.seen = true;
    return applicantList(call, {
      title: group.project.title,
      form: content.service.forms.investor_group_join,
      applicants: group.applicants,
    });
  },
};
