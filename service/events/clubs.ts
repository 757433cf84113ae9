/*
 * Serves the clubs: their list, the page of each, its events, members and projects, and the
 * actions to join, leave, post a notice or apply as host. A club stores hosts and members as two
 * lists of slugs, and belonging to either counts as membership. The page builds on the counts of
 * the list row and adds what depends on the viewer. Actions change the club itself, so the next
 * record shows the result, while applications to host sit in a table of their own.
 */
import type { ClubListBody, ClubListRecord, ClubRecord } from '../../src/store/records/event';
import type { MemberRecord } from '../../src/store/records/member';
import { content } from '../content';
import { projectRow } from '../projects/projects';
import { type Call, orNotFound, paged, Refusal, type Routes, withBody } from '../route';
import { ago, face, picture, userRow } from '../show';
import { type Club, getOrMake, type Member, type World } from '../world';
import { eventList } from './events';
import { noticeForm } from './forms';
import { meetupRow } from './meetupRecords';
import { meetups } from './meetups';

/** Members who have applied to host events of a club. */
const applications = (_world: World) => new Map<Club, Set<Member>>();

/** Everybody in a club, the hosts first. */
const slugsOf = (club: Club) => [...club.hosts, ...club.members];

/**
 * Hosts count as members too. A guest, passed as undefined, belongs to no club.
 */
const isMember = (club: Club, member?: Member) => member !== undefined && slugsOf(club).includes(member.slug);

const isHost = (club: Club, member?: Member) => member !== undefined && club.hosts.includes(member.slug);

const membersOf = (world: World, club: Club) => slugsOf(club).map((slug) => world.member(slug));

/**
 * A project belongs to a club through its owner, so it comes and goes with that member. Those not
 * in the state 'accepted' are left out of the lists and counts.
 */
const projectsOf = (world: World, club: Club) =>
  world.projects.filter(({ owner, state }) => state === 'accepted' && slugsOf(club).includes(owner));

/**
 * Hidden meetups drop out here, and with them out of the counts, the pictures and the coming
 * events.
 */
const eventsOf = (world: World, club: Club) =>
  meetups(world).filter((meetup) => meetup.club_id === club.id && !meetup.hidden);

function row(call: Call, club: Club): ClubListRecord {
  const { world, me } = call;
  const events = eventsOf(world, club);
  return {
    id: club.id,
    cover: picture(call, 'events', club.cover),
    name: club.name,
    member: isMember(club, me),
    host: isHost(club, me),
    active: events.some(({ status }) => status === 'recruiting' || status === 'happening'),
    total_members: membersOf(world, club).length,
    total_ideas: projectsOf(world, club).length,
    total_events: events.length,
    rsvping: events.some(({ open }) => open),
  };
}

function record(call: Call, club: Club): ClubRecord {
  const { world, me } = call;
  // Takes the counts from the list row so that both views agree, and drops three fields that the
  // page does not carry.
  const { cover: _cover, active: _active, rsvping: _rsvping, ...counts } = row(call, club);
  const events = eventsOf(world, club);
  const { alert } = club;
  // The alert is for guests as well, since a missing me has no approved name. In coming_events the
  // filter makes a new array, so sorting by start does not disturb events, which the other fields
  // also read.
  return {
    ...counts,
    banners: club.banners.map((name) => picture(call, 'clubs', name)),
    avatars: {
      members: membersOf(world, club)
        .slice(0, 4)
        .map((member) => face(call, member)),
      projects: projectsOf(world, club)
        .slice(0, 4)
        .map((project) => picture(call, 'covers', project.cover)),
      events: events.slice(0, 4).map((event) => picture(call, 'events', event.cover)),
    },
    last_broadcasted_message: club.notice,
    last_broadcasted_at: club.notice && ago(world, club.noticeAt),
    last_broadcasted_by_user: club.notice_by && world.member(club.notice_by).name,
    can_apply: isMember(club, me) && !isHost(club, me),
    host_application_pending: Boolean(me && world.table(applications).get(club)?.has(me)),
    form: content.service.forms.club_host,
    hosts: club.hosts.map((slug) => {
      const host = world.member(slug);
      return {
        id: host.id,
        avatar: face(call, host),
        name: host.name,
        status_role: host.role_text,
        did_event: events.filter((event) => event.host === host && event.status !== 'pending').length,
      };
    }),
    event_reviews: club.impressions.map(({ by, text, event }) => ({
      comment: text,
      avatar: face(call, world.member(by)),
      name: world.member(by).name,
      event_id: world.event(event).id,
    })),
    coming_events: events
      .filter(({ status }) => ['recruiting', 'happening', 'pending'].includes(status))
      .sort((a, b) => a.start.getTime() - b.start.getTime())
      .map((event) => meetupRow(call, event)),
    // Some clubs only accept members with a verified name.
    alert:
      alert && me?.verified.realname !== 'approved'
        ? {
            title: alert.title,
            description: alert.text,
            buttons: [{ title: alert.button, redirect: { check_verification: true } }],
          }
        : undefined,
  };
}

/**
 * An id that is not a number becomes NaN, which equals no club's id, and so ends as not found.
 */
const clubById = ({ world, params }: Call) =>
  orNotFound(
    world.clubs.find((club) => club.id === Number(params.id)),
    '速配会',
  );

/** The clubs on a member's page. */
export const clubsOf = (world: World, member: Member): MemberRecord['clubs'] =>
  world.clubs
    .filter((club) => isMember(club, member))
    .map((club) => ({
      id: club.id,
      name: club.name,
      host: isHost(club, member),
      total_members: slugsOf(club).length,
    }));

export const clubRoutes: Routes = {
  'GET /clubs': (call): ClubListBody => ({
    ...paged(
      call.world.clubs.map((club) => row(call, club)),
      call.query,
    ),
    login: Boolean(call.me),
  }),
  'GET /clubs/:id': (call) => record(call, clubById(call)),
  'PUT /clubs/:id/join': (call) => {
    const club = clubById(call);
    const member = call.member();
    // Reads the alert from the record, so the rule that shows the warning on the page is the same
    // one that refuses to let a member join.
    if (record(call, club).alert) throw new Refusal(422, { info: '请先完成实名认证' });
    // Joining again, or joining as a host, changes nothing. This keeps a slug from being listed
    // twice, which would inflate total_members.
    if (!isMember(club, member)) club.members.push(member.slug);
  },
  'PUT /clubs/:id/leave': (call) => {
    const club = clubById(call);
    const { slug } = call.member();
    // Both lists are filtered, because a host left in hosts would still count as a member. For
    // somebody who is in neither, nothing changes.
    club.members = club.members.filter((one) => one !== slug);
    club.hosts = club.hosts.filter((one) => one !== slug);
  },
  'POST /clubs/:id/broadcast': withBody(noticeForm, (call) => {
    const club = clubById(call);
    const member = call.member();
    if (!isHost(club, member)) throw new Refusal(403, { error: '只有召集人可以发布公告' });
    // The text, author and time are set together because the record shows them as one notice, and
    // it reads the time as soon as there is a text.
    Object.assign(club, { notice: call.body.message, notice_by: member.slug, noticeAt: call.world.now() });
    return record(call, club);
  }),
  'POST /clubs/:id/apply_host': (call) => {
    const club = clubById(call);
    // The Set is made with a club's first application, and applying again adds nothing. The record
    // reads it for host_application_pending.
    getOrMake(call.world.table(applications), club, () => new Set()).add(call.member());
  },
  'GET /clubs/:id/events': (call) => eventList(call, clubById(call).id),
  'GET /clubs/:id/users': (call) =>
    paged(
      membersOf(call.world, clubById(call)).map((member) => userRow(call, member)),
      call.query,
    ),
  'GET /clubs/:id/ideas': (call) =>
    paged(
      projectsOf(call.world, clubById(call)).map((project) => projectRow(call, project)),
      call.query,
    ),
};
