/*
 * Turns circles, invitations and matches into the plain rows that the app receives. The circle row
 * is the core: an invitation row embeds it whole. Membership, the right to send and the unread
 * count are worked out for the calling member, so one circle gives different rows to different
 * people.
 */
import type {
  AssistantCircleRow,
  AssistantInvitationRow,
  AssistantMatch,
} from '../../src/store/records/assistant';
import type { Call } from '../route';
import { face } from '../show';
import type { Member } from '../world';
import { type Circle, circles, type Invitation, type Match } from './circles';
import { texts } from './texts';

const personRecord = (call: Call, person: Member) => ({
  user_id: person.id,
  name: person.name,
  avatar_url: face(call, person),
});

export function circleRecord(call: Call, circle: Circle): AssistantCircleRow {
  const { world } = call;
  const me = call.member();
  const { id, version, kind, status, title, description, conditions, owner, introduction } = circle;
  // Pending invitees can request the circle too. For them this is false, so `can_send` is false
  // and `unread` is 0.
  const isMember = circle.members.includes(me);
  return {
    id,
    version,
    kind,
    status,
    title,
    description,
    conditions,
    owner_id: owner.id,
    owner_introduction: introduction,
    owner_introduction_default: [owner.name, owner.role_text || owner.bio].filter(Boolean).join('，'),
    members: circle.members.map((person) => personRecord(call, person)),
    members_count: circle.members.length,
    pending_invitees: circle.invitations
      .filter(({ state }) => state === 'pending')
      .map(({ to, until }) => ({
        ...personRecord(call, to),
        invitation_status: 'pending',
        expires_at: until.toISOString(),
      })),
    is_member: isMember,
    can_send: isMember && status === 'active',
    unread: circles(world).unread(circle, me),
  };
}

export const invitationRecord = (
  call: Call,
  { circle, invitation }: { circle: Circle; invitation: Invitation },
): AssistantInvitationRow => ({
  id: invitation.id,
  status: invitation.state,
  expires_at: invitation.until.toISOString(),
  circle: circleRecord(call, circle),
});

export function matchRecord(call: Call, circle: Circle, { id, person, reason }: Match): AssistantMatch {
  // Falls back to the last entry when no role equals `circle.about`, so the list must not be
  // empty.
  const outlook = texts.outlook.find(({ role }) => role === circle.about) ?? texts.outlook.at(-1)!;
  // New invitations are appended, so the last one is the newest. Somebody who declined and was
  // asked again shows as pending.
  const invitation = circle.invitations.findLast(({ to }) => to === person);
  return {
    id,
    user: personRecord(call, person),
    reason,
    outlook: { steps: outlook.steps },
    invitation_status: circle.members.includes(person) ? 'accepted' : (invitation?.state ?? null),
  };
}
