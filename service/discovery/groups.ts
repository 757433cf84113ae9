/*
 * Lists user groups, shows their members and lets a member join one or open a new one. Groups
 * share the id space of the path with events: `groupMembers` and `joinGroup` return undefined when
 * no group has the id, and the caller can then treat it as an event. One reserved id stands for
 * opening a group; the list hands it out as `event_id` together with the form. Groups live in a
 * table of the world, and joining or opening puts the new entry at the front.
 */
import type { FormAnswer } from '../../src/store/records/form';
import type { GroupListBody, GroupRecord, RegistrantListBody } from '../../src/store/records/home';
import { content } from '../content';
import { type Call, paged, Refusal, type Routes } from '../route';
import { face, userRow } from '../show';
import { checkLimit } from '../uses';
import type { Member, World } from '../world';

/** A user group. Its members have introduced themselves in a form. */
interface Group {
  id: number;
  /** Only set for groups from the sample content. */
  slug?: string;
  title: string;
  subtitle: string;
  text: string;
  tag: { title: string; color: string } | null;
  /** The member who has opened the group. */
  owner?: Member;
  /**
   * The newest comes first after the sample members. The first one also supplies the group's
   * thumbnail, so the picture changes when somebody joins.
   */
  members: { member: Member; answers: FormAnswer[] }[];
}

export const groups = (world: World): Group[] => world.table(sampleGroups);

/** Joining this id creates a new group from the form. */
const NEW_GROUP = 63000;

function sampleGroups(world: World): Group[] {
  const samples = content.service.groups as (Omit<Group, 'id' | 'members'> & { members: string[] })[];
  return samples.map((group, index) => ({
    ...group,
    id: NEW_GROUP + 1 + index,
    members: group.members.map((slug) => {
      const member = world.member(slug);
      return {
        member,
        answers: [
          { title: '在做什么', answer: member.bio },
          { title: '能帮什么', answer: member.skills.join('、') },
        ],
      };
    }),
  }));
}

const row = (call: Call, group: Group): GroupRecord => ({
  id: group.id,
  title: group.title,
  subtitle: group.subtitle,
  thumbnail: group.members[0] ? face(call, group.members[0].member) : '',
  description: group.text,
  colored_tag: group.tag ?? undefined,
});

const groupOf = ({ world, params }: Call) => groups(world).find((group) => group.id === Number(params.id));

/** Returns the members of the group in the path, or nothing if the path names an event. */
export function groupMembers(call: Call): RegistrantListBody | undefined {
  const group = groupOf(call);
  if (!group) return undefined;
  // For a visitor without a member, `call.me` matches nobody, so the group shows as open and
  // without answers.
  const mine = group.members.find(({ member }) => member === call.me);
  const rows = group.members.map(({ member, answers }) => ({
    ...userRow(call, member),
    user_id: member.id,
    form_data: answers,
  }));
  return {
    ...paged(rows, call.query),
    status: mine ? 'rsvped' : 'open',
    status_formatted: mine ? '你已经在群里了' : '加入这个群',
    form: content.service.forms.group_join,
    form_data: mine?.answers,
  };
}

/** Joins the group in the path, or creates a new one. Returns nothing if the path names an event. */
export function joinGroup(call: Call<{ form_data?: FormAnswer[] }>): object | undefined {
  const member = call.member();
  const answers = call.body.form_data ?? [];
  // Has to come before the lookup, since no group carries this id and it would be taken for an
  // event.
  if (Number(call.params.id) === NEW_GROUP) {
    // Finds an answer by the title of its question, so these titles must match those in the form.
    // A missing answer becomes ''.
    const answer = (title: string) => String(answers.find((one) => one.title === title)?.answer ?? '');
    const group = call.once(() => {
      const ownGroups = groups(call.world).filter(({ owner }) => owner === member);
      checkLimit(member, 'groups', ownGroups.length);
      const group: Group = {
        id: call.world.newId(),
        title: '',
        subtitle: '',
        text: '',
        tag: { title: '新群', color: '#4d88ff' },
        owner: member,
        members: [{ member, answers: [] }],
      };
      groups(call.world).unshift(group);
      return group;
    });
    // Filled in outside `once`, so a repeated request that gets the same group back updates it
    // instead of adding another. An empty city gives the subtitle 刚刚开群.
    Object.assign(group, {
      title: answer('群名称'),
      subtitle: answer('城市') || '刚刚开群',
      text: answer('为谁开的群'),
    });
    return {};
  }
  const group = groupOf(call);
  if (!group) return undefined;
  const application = call.once(() => {
    // Checked inside `once`, so a repeat that gets its earlier application back is not refused as
    // a duplicate; it just replaces the answers below.
    if (group.members.some((one) => one.member === member)) {
      throw new Refusal(422, { info: '你已经在群里了' });
    }
    const added = { member, answers };
    group.members.unshift(added);
    return added;
  });
  application.answers = answers;
  return {};
}

export const groupRoutes: Routes = {
  'GET /events/groups': (call): GroupListBody => ({
    ...paged(
      groups(call.world)
        .filter(({ title }) => !call.query.local || title.includes('同城'))
        .map((group) => row(call, group)),
      call.query,
    ),
    descriptions: ['和同行坐在一起', '先介绍自己，再看看群里都有谁'],
    form: content.service.forms.group_open,
    event_id: NEW_GROUP,
  }),
};
