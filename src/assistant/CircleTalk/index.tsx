/*
 * Lays out a circle's conversation: the header on top, the messages below it and one of three
 * footers at the bottom. An invitation leads to the join bar, permission to send leads to the text
 * field, and otherwise a notice says that sending is closed. Messages, matches and loading state
 * come from the assistant context, while the circle itself and the callbacks come from the parent.
 * The folding state is kept here and passed to the header.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useAssistant } from '../AssistantContext';
import { assistantStyles, colors } from '../assistantStyles';
import { Bubble } from '../Bubble';
import { unreadOf } from '../CircleStrip';
import { type AssistantCircle, type AssistantMessage, assistantRuntime } from '../core';
import { Face } from '../Face';
import { TalkList } from '../TalkList';
import { useFolding } from '../useFolding';
import { GroupHeader } from './GroupHeader';
import { GroupInput } from './GroupInput';
import { JoinBar } from './JoinBar';
import { MatchCard } from './MatchCard';
import { ReplySuggestion } from './ReplySuggestion';

interface CircleTalkProps {
  circle: AssistantCircle;
  onSeen: (ids: AssistantMessage['id'][]) => void;
  onEdit: (proposal?: Proposal) => void;
}

/** Changes to a circle's announcement that the assistant proposes. */
export interface Proposal {
  title?: string;
  description?: string;
  conditions?: string[];
}

/** The conversation of a partner circle. */
export function CircleTalk({ circle, onSeen, onEdit }: CircleTalkProps) {
  const { state, t } = useAssistant();
  // groupNext being null means that there is nothing older, and the list then gets no loader. The
  // test is for null alone, so a value of 0 still allows loading.
  const { groupMessages, groupLoading, groupNext, matches, matchingStatus, sidebar, userId } = state;
  const isOwner = circle.owner_id === userId;
  // Looked up by circle id. An invitation decides the footer before can_send is considered.
  const invitation = sidebar?.invitations.find((one) => one.circle.id === circle.id);
  const [expanded, toggle] = useFolding();
  // Unknown or missing statuses fall through to the plain notice. The text is shown only to the
  // owner of an active circle, together with the matches.
  const matching =
    matchingStatus === 'queued' || matchingStatus === 'running'
      ? 'matching_busy'
      : matchingStatus === 'failed'
        ? 'matching_failed'
        : 'matching_notice';
  // The order matters: somebody invited to a circle that is still a draft reads the invitation's
  // notice, not the draft's.
  const empty = invitation
    ? 'invite_preview_notice'
    : circle.status === 'draft'
      ? 'draft_chat_notice'
      : 'group_empty';
  return (
    <>
      <GroupHeader circle={circle} isOwner={isOwner} expanded={expanded} onToggle={toggle} onEdit={onEdit} />
      <View style={styles.talk}>
        {/* Comes before the messages, so that the Tab key reaches it first. The styles place it below them. */}
        <View>
          {invitation ? (
            <JoinBar invitation={invitation} />
          ) : circle.can_send ? (
            <GroupInput circle={circle} />
          ) : (
            <Text style={[assistantStyles.notice, styles.closed]}>{t('cannot_send')}</Text>
          )}
        </View>
        <TalkList
          messages={groupMessages}
          empty={t(empty)}
          loading={groupLoading}
          findings={matches.length}
          latestId="circle-latest-button"
          unread={unreadOf(circle)}
          onOlder={groupNext === null ? undefined : assistantRuntime.olderInCircle}
          onSeen={onSeen}
          header={
            isOwner && circle.status === 'active' ? (
              <View style={styles.matches}>
                <Text style={assistantStyles.notice}>{t(matching)}</Text>
                {matches.map((match) => (
                  <MatchCard key={match.id} match={match} />
                ))}
              </View>
            ) : null
          }
          speakerOf={({ user_id }) =>
            user_id === userId ? undefined : senderOf(circle, user_id)?.name || t('member')
          }
          renderMessage={(message) =>
            message.user_id === userId ? (
              <Bubble own message={message} />
            ) : (
              <OthersMessage circle={circle} message={message} />
            )
          }
        />
      </View>
    </>
  );
}

/**
 * Message ids of users aren't typed as numbers here, so they are converted before the strict
 * comparison: "7" finds member 7. A missing id becomes NaN, which equals nothing, so no sender is
 * found.
 */
const senderOf = ({ members }: AssistantCircle, id: unknown) =>
  members.find(({ user_id }) => user_id === Number(id));

/**
 * A sender who isn't in the member list still gets a face built from the id alone and the general
 * name for a member; without an id the face gets no person. Suggestions need a numeric message id,
 * because they are requested and stored under it, and make sense only where the member may send.
 */
function OthersMessage({ circle, message }: { circle: AssistantCircle; message: AssistantMessage }) {
  const { t } = useAssistant();
  const sender = senderOf(circle, message.user_id);
  return (
    <View style={styles.message}>
      <Face opens person={sender ?? (message.user_id ? { user_id: message.user_id } : undefined)} />
      <View style={styles.column}>
        <Text style={assistantStyles.small}>{sender?.name || t('member')}</Text>
        <Bubble message={message} own={false} />
        {circle.can_send && typeof message.id === 'number' ? (
          <ReplySuggestion circle={circle} messageId={message.id} />
        ) : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  talk: { flex: 1, flexDirection: 'column-reverse' },
  matches: { gap: 12, paddingBottom: 12 },
  message: { flexDirection: 'row', gap: 8 },
  column: { flex: 1, gap: 4 },
  closed: { padding: 18, borderTopWidth: 1, borderTopColor: colors.line },
});
