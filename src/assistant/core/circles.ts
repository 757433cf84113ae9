/*
 * Opens, reloads and changes the partner circle held in the core's state, and sends messages,
 * drafts and invitations for it. Opening or closing a circle begins a new turn of the 'circle'
 * fence. Other operations take a check for the current turn before their request and test it
 * before they write an answer that belongs to that circle. A reload runs in order: the circle,
 * then its messages, then the matches. Changes go through `post` or `call` and are usually
 * followed by a reload of the circle, the sidebar or the counters.
 */
import type {
  AssistantMatches,
  AssistantTaskKind,
  AssistantTaskRow,
  CircleChanges,
} from '../../store/records/assistant';
import type { Conversation } from './conversation';
import { PAGE } from './conversation';
import { type AssistantResult, type Core, noCircle, refusal } from './core';
import { mergeMessages, messagePage } from './messages';
import { circlesOf, circleView, matchesView } from './views';

/** The operations on partner circles. One circle is open at a time. Late answers for another one are dropped. */
export function circles(core: Core, { refresh, refreshNotifications }: Conversation) {
  const { patch, fence, call, post, isOpen } = core;

  /** The circles that the member has left or declined. The service refuses to load them, which is no error. */
  const givenUp = new Set<number>();

  /** Opens a circle. The sidebar's data are shown until the circle has loaded. */
  async function selectCircle(circleId: number): Promise<void> {
    const isCurrent = fence('circle', true);
    const known = circlesOf(core.state.sidebar).find(({ id }) => id === circleId);
    patch({ ...noCircle, circle: known ?? null, groupLoading: true, error: null });
    // A circle that isn't in the sidebar has to be fetched first, because `refreshCircle` does
    // nothing while no circle is open. The default error applies when the request works but its
    // data aren't a valid circle.
    if (!known) {
      const { ok, stale, data, error = 'invalid_circle' } = await call('GET', `/circles/${circleId}`);
      if (!isCurrent() || stale) return;
      const circle = ok ? circleView(data) : null;
      if (!circle) return patch({ error });
      patch({ circle });
    }
    await refreshCircle();
  }

  // The new turn makes answers still under way for the old circle fail their check. `noteLoad`
  // without an error then forgets the circle's failed load, so its message doesn't outlive the
  // circle.
  function clearCircle() {
    fence('circle', true);
    patch(noCircle);
    core.noteLoad('circle');
  }

  /** Loads the open circle, its messages and, for its owner, the matches. */
  async function refreshCircle(isCurrent = fence('circle')): Promise<void> {
    const before = core.state.circle;
    if (!before || !isCurrent()) return;
    const { id } = before;
    const answer = await call('GET', `/circles/${id}`);
    if (!isCurrent() || answer.stale) return;
    // No answer: the circle may still exist, so it stays open.
    if (answer.status === 0 || answer.status >= 500) return core.noteLoad('circle', answer.error);
    // A refusal closes the circle. The error is shown unless the member gave the circle up, when
    // the refusal is expected.
    if (!answer.ok) return patch({ ...noCircle, error: givenUp.has(id) ? null : answer.error });
    const circle = circleView(answer.data);
    if (!circle) return;
    const { userId } = core.state;
    // Suggested replies fit one version of the circle. If it goes from 3 to 4, they are dropped.
    const suggestions = circle.version === before.version ? core.state.suggestions : {};
    patch({ circle, suggestions });
    if (circle.is_member || circle.members.some((one) => one.user_id === userId)) {
      await refreshMessages(id, isCurrent);
    } else {
      // Someone who isn't a member gets no messages, so the loading flag and any earlier load
      // error are cleared here instead of in `refreshMessages`.
      patch({ groupMessages: [], groupLoading: false, suggestions: {} });
      core.noteLoad('circle');
    }
    // Checked again, since another circle may have been opened while the messages were loading.
    if (isCurrent() && circle.owner_id === userId) await refreshMatches(id, isCurrent);
  }

  async function refreshMessages(id: number, isCurrent: () => boolean) {
    // Has to come before the request: a post whose answer is lost during the load may be missing
    // from this page, so it mustn't count as seen. The closing colon in the prefix keeps circle 1
    // from matching the drafts of circle 12.
    const noteSeen = core.lostPosts((key) => key === `group:${id}` || key.startsWith(`draft:${id}:`));
    const answer = await call('GET', `/circles/${id}/messages`);
    if (!isCurrent() || answer.stale) return;
    core.noteLoad('circle', answer.error);
    const page = answer.ok ? messagePage(answer.data) : null;
    if (!page) return;
    noteSeen();
    const { groupMessages, groupNext } = core.state;
    // With 45 messages held, older pages have been loaded, so the cursor stays where it is. With
    // 30 or fewer, the new page's cursor is taken.
    patch({
      groupMessages: mergeMessages(groupMessages, page.messages),
      groupLoading: false,
      groupNext: groupMessages.length > PAGE ? groupNext : page.next,
    });
  }

  // A failure is passed over silently and leaves the previous matches in place.
  async function refreshMatches(id: number, isCurrent: () => boolean) {
    const { ok, data } = await call<AssistantMatches>('GET', `/circles/${id}/matches`);
    if (!isCurrent() || !ok) return;
    patch({
      matches: matchesView(data?.matches),
      matchingStatus: data?.matching_status ?? null,
    });
  }

  async function olderInCircle(): Promise<void> {
    const { circle, groupNext } = core.state;
    if (!circle || groupNext === null) return;
    const isCurrent = fence('circle');
    const { ok, data } = await call('GET', `/circles/${circle.id}/messages?before=${groupNext}`);
    const page = isCurrent() && ok ? messagePage(data) : null;
    if (page) {
      // Reads the messages from the state again, because a reload may have added some during the
      // request.
      patch({ groupMessages: mergeMessages(core.state.groupMessages, page.messages), groupNext: page.next });
    }
  }

  async function sendGroup(text: string, attachmentIds: number[] = []): Promise<AssistantResult> {
    const { circle } = core.state;
    if (!circle?.can_send) return refusal('circle_forbidden');
    const isCurrent = fence('circle');
    const body = { text, attachment_ids: attachmentIds };
    // After a lost answer, the same text and attachments are sent again under the same id.
    // Different content is refused until the circle's messages have been reloaded.
    const answer = await post(`group:${circle.id}`, `/circles/${circle.id}/messages`, body, { once: true });
    if (answer.ok) await refreshCircle(isCurrent);
    return answer;
  }

  /** Asks the AI to write a message or a reply to one. Returns the task's id. */
  async function draft(
    kind: Exclude<AssistantTaskKind, 'conversation'>,
    messageId: number | null = null,
    instruction = '',
  ): Promise<number | null> {
    const { circle } = core.state;
    if (!circle?.can_send) return null;
    const isCurrent = fence('circle');
    const isReply = kind === 'suggestion';
    // The key holds the kind and the message, so a lost request for message 5 doesn't block one
    // for message 6. A suggested reply is quiet and leaves `busy` alone.
    const answer = await post<AssistantTaskRow>(
      `draft:${circle.id}:${kind}:${messageId ?? ''}`,
      `/circles/${circle.id}/drafts`,
      { kind, instruction, ...(isReply && { message_id: messageId }) },
      { once: true, quiet: isReply },
    );
    // If another circle has been opened meanwhile, the task isn't recorded and the caller gets
    // null, even though the service accepted it.
    if (!answer.ok || !isCurrent()) return null;
    core.recordTask(answer.data, { circleId: circle.id, version: circle.version, targetId: messageId });
    return answer.data?.id ?? null;
  }

  /** `version` is the version of the circle that the member has edited. */
  async function updateCircle(
    changes: CircleChanges,
    version?: number,
  ): Promise<AssistantResult | undefined> {
    // `call` doesn't check this itself, unlike `post`. It doesn't store errors either, hence the
    // patch below.
    if (!isOpen()) return refusal('ai_assistant_unavailable');
    const { circle } = core.state;
    if (!circle) return undefined;
    const isCurrent = fence('circle');
    const body = { ...changes, version: version ?? circle.version };
    const answer = await call('PATCH', `/circles/${circle.id}`, body);
    if (answer.stale || !isCurrent()) return answer;
    patch({ error: answer.error ?? null });
    if (answer.ok && changes.conditions) core.dropProposals(circle.id);
    await refreshCircle(isCurrent);
    await refresh();
    return answer;
  }

  async function leaveCircle(): Promise<AssistantResult | undefined> {
    const { circle } = core.state;
    if (!circle) return undefined;
    const isCurrent = fence('circle');
    // Noted before the request, because a reload that runs meanwhile may already be refused.
    givenUp.add(circle.id);
    const answer = await post(`leave:${circle.id}`, `/circles/${circle.id}/leave`, {});
    if (!answer.ok) return answer;
    // Another circle that was opened in the meantime stays open.
    if (isCurrent()) clearCircle();
    await refresh();
    return answer;
  }

  async function invite(userId: number): Promise<AssistantResult | undefined> {
    const { circle } = core.state;
    if (!circle) return undefined;
    return post(`invite-user:${userId}`, `/circles/${circle.id}/invitations`, { invitee_id: userId });
  }

  async function respondInvitation(
    invitationId: number,
    decision: 'accept' | 'decline',
  ): Promise<AssistantResult> {
    const path = `/invitations/${invitationId}/respond`;
    // Looked up before the request, as a sidebar loaded later may no longer list the invitation.
    const circleId = core.state.sidebar?.invitations.find(({ id }) => id === invitationId)?.circle.id;
    if (decision === 'decline' && circleId) givenUp.add(circleId);
    const answer = await post(`invite:${invitationId}`, path, { decision });
    if (!answer.ok) return answer;
    if (decision === 'decline' && core.state.circle?.id === circleId) clearCircle();
    await refresh();
    // Shows a new membership if the open circle is the one just accepted. Does nothing if none is
    // open.
    await refreshCircle();
    return answer;
  }

  /** Marks the circle as read up to this message. */
  async function readGroup(messageId: number | null, circleId?: number): Promise<AssistantResult> {
    const { circle } = core.state;
    // Without `circleId` the open circle is meant. An id of another circle is refused, so that its
    // message isn't reported for this one.
    const isMeant = circle && (circleId ?? circle.id) === circle.id;
    if (!isOpen() || !isMeant || !Number.isSafeInteger(messageId)) return refusal();
    const answer = await call('POST', `/circles/${circle.id}/read`, { message_id: messageId });
    if (answer.ok) await refreshNotifications();
    return answer;
  }

  return {
    selectCircle,
    clearCircle,
    // Wrapped so that an argument from a caller can't take the place of the fence check.
    refreshCircle: () => refreshCircle(),
    olderInCircle,
    sendGroup,
    draft,
    updateCircle,
    leaveCircle,
    invite,
    respondInvitation,
    readGroup,
  };
}
