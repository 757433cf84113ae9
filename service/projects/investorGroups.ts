import type { FundersGroupButton, FundersGroupRecord } from '../../src/store/records/idea';
import { content, type ProjectContent } from '../content';
import { type Applicant, applicant, applicantList } from '../recruit/applicants';
import { type Call, orNotFound, Refusal, type Routes } from '../route';
import { face } from '../show';
import type { Member, Stored, World } from '../world';
import { postPreview, postsAbout } from './posts';

/** The investors who look at a project together. */
interface Group {
  id: number;
  project: Stored<ProjectContent>;
  sample: NonNullable<ProjectContent['investor_group']>;
  applicants: Applicant[];
  /** What the group's button says to those who have applied. */
  buttons: Map<Member, FundersGroupButton>;
  /** The owner has looked at everybody who applied. */
  seen: boolean;
}

const groups = (world: World): Group[] => world.table(sampleGroups);

function sampleGroups(world: World): Group[] {
  return world.projects.flatMap((project, index) => {
    const sample = project.investor_group;
    if (!sample) return [];
    const applicants = sample.members.map((slug, place) => {
      const member = world.member(slug);
      const answers = [member.investor?.note ?? '想先去现场看看', '50万-100万'];
      return { member, answers, at: world.hoursAgo(40 + place * 55) };
    });
    const buttons = new Map<Member, FundersGroupButton>(
      applicants.map(({ member }) => [member, { action: 'pending', text: '你已加入' }]),
    );
    return { id: 61001 + index, project, sample, applicants, buttons, seen: !applicants.length };
  });
}

const recruits = ({ sample }: Group) => sample.action === 'join' || sample.action === 'pay';

export function groupRecord(call: Call, project: Group['project']): FundersGroupRecord | undefined {
  const { world, me } = call;
  const group = groups(world).find((one) => one.project === project);
  if (!group) return undefined;
  const { sample, applicants } = group;
  const own = me?.slug === project.owner;
  const notes = postsAbout(world, 'Idea', project.id).filter((post) =>
    applicants.some(({ member }) => member === post.by),
  );
  const offered = { action: sample.action as FundersGroupButton['action'], text: sample.button };
  const opens = sample.action === 'create';
  return {
    id: group.id,
    title: sample.title,
    approved: recruits(group),
    capacity: sample.capacity,
    progress: Math.min(1, applicants.length / sample.capacity),
    avatars: applicants.map(({ member }) => face(call, member)),
    button:
      own && recruits(group)
        ? { action: 'list', text: '查看报名' }
        : ((me && group.buttons.get(me)) ?? offered),
    form: content.service.forms[opens ? 'investor_group_open' : 'investor_group_join'],
    instruction: opens ? '写清楚为什么想请投资人来考察，审核通过后开始报名。' : '项目主会看到你的回答。',
    moments_title: '投资人考察',
    moments: notes.slice(0, 1).map((post) => postPreview(call, post)),
    total_moments: notes.length,
    new_moments: false,
    create_moment: recruits(group) && !notes.length,
    new_funder: own && !group.seen,
  };
}

export function groupById(world: World, id: unknown) {
  return orNotFound(
    groups(world).find((group) => group.id === Number(id)),
    '小组',
  );
}

/** A member applies once; the button tells how it stands. */
function apply(call: Call, group: Group) {
  const member = call.member();
  if (group.buttons.has(member)) throw new Refusal(422, { info: '你已经提交过了，请等待通知' });
  const button: FundersGroupButton = { action: 'pending', text: '已提交，等待审核' };
  group.buttons.set(member, button);
  return { data: { button } };
}

/** A place that has to be paid for is taken once the payment has arrived. */
export function takePaidPlace(world: World, groupId: unknown, member: Member) {
  const group = groupById(world, groupId);
  group.applicants.unshift({ member, answers: [], at: world.now() });
  group.buttons.set(member, { action: 'pending', text: '已付定金' });
  group.seen = false;
}

export const investorGroupRoutes: Routes = {
  'POST /funders_groups/': (call) => {
    const project = Number(call.body.idea_id);
    const group = groups(call.world).find((one) => one.project.id === project);
    return apply(call, orNotFound(group, '小组'));
  },
  'PUT /funders_groups/:id/join': (call) => {
    const group = groupById(call.world, call.params.id);
    const answer = apply(call, group);
    group.applicants.unshift(applicant(call, call.body.form_data));
    group.seen = false;
    return answer;
  },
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
