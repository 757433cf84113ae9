/*
 * Builds the bar above a circle's conversation. Whether it is folded is decided by the parent,
 * which passes the state and the toggle; folded it shows small faces and a number, unfolded the
 * member strip, the announcement and the owner's buttons. The assistant's proposal isn't stored on
 * the circle but searched for in the context's tasks on each render, and is handed to the parent's
 * edit callback when the owner wants to look at it. Only the announcement keeps state of its own.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { clipped } from '../../platform/clipped';
import { confirm } from '../../platform/dialogs';
import { Touch } from '../../ui/Touch';
import { AssistantButton } from '../AssistantButton';
import { useAssistant } from '../AssistantContext';
import { assistantStyles, colors } from '../assistantStyles';
import { CircleMemberStrip } from '../CircleMemberStrip';
import { type AssistantCircle, type AssistantState, assistantRuntime, newestTasks } from '../core';
import { Face } from '../Face';
import type { Proposal } from '.';

interface GroupHeaderProps {
  circle: AssistantCircle;
  isOwner: boolean;
  expanded: boolean;
  onToggle: () => void;
  /**
   * Called without an argument to edit the circle as it is, and with a proposal to start from the
   * assistant's text.
   */
  onEdit: (proposal?: Proposal) => void;
}

/** Returns the assistant's latest proposal for this circle. */
function proposalFor(circle: AssistantCircle, tasks: AssistantState['tasks']): Proposal | undefined {
  // The order of this list decides which proposal wins, because the search below takes the first
  // match.
  const done = newestTasks(tasks, ({ kind, status }) => kind === 'conversation' && status === 'completed');
  // A task without a result, or whose proposals aren't an array, adds nothing. One task can
  // propose changes for several circles, hence the flattening and the search by circle id.
  const proposals = done.flatMap(({ result }) => (Array.isArray(result?.proposals) ? result.proposals : []));
  const proposal = proposals.find(({ circle_id }) => circle_id === circle.id);
  // Makes two texts comparable as strings. The array fixes the order of the fields, and missing
  // conditions equal an empty list: title A and description B give ["A","B",[]] either way. The
  // order of the conditions counts, so a mere reordering is a difference.
  const textOf = ({ title, description, conditions = [] }: Proposal) =>
    JSON.stringify([title, description, conditions]);
  // Once the circle has the proposed text, the button disappears. Only the first match is
  // compared; an older, different proposal isn't brought back in its place.
  return proposal && textOf(proposal) !== textOf(circle) ? proposal : undefined;
}

/** The members and the announcement of a circle. Folded, it is one row of pictures. */
export function GroupHeader({ circle, isOwner, expanded, onToggle, onEdit }: GroupHeaderProps) {
  const { state, t } = useAssistant();
  const proposal = proposalFor(circle, state.tasks);
  return (
    <View style={styles.header}>
      <View style={assistantStyles.row}>
        {expanded ? null : <Faces circle={circle} />}
        <Touch
          expanded={expanded}
          label={expanded ? undefined : `${t('circle_header_title')} ${t('circle_header_expand')}`}
          style={[assistantStyles.row, styles.toggle]}
          onPress={onToggle}
        >
          {expanded ? <Text style={assistantStyles.small}>{t('circle_header_title')}</Text> : null}
          <Text style={styles.word}>{t(expanded ? 'circle_header_collapse' : 'circle_header_expand')}</Text>
        </Touch>
      </View>
      {expanded ? (
        <ScrollView style={styles.whole} keyboardShouldPersistTaps="handled">
          <CircleMemberStrip opens circle={circle} />
          <Announcement circle={circle} isOwner={isOwner} />
          {isOwner ? (
            <AssistantButton
              title={t(circle.status === 'draft' ? 'review_draft' : 'edit_circle')}
              style={styles.action}
              onPress={() => onEdit()}
            />
          ) : null}
          {isOwner && proposal ? (
            <AssistantButton
              title={t('review_proposal')}
              style={styles.action}
              onPress={() => onEdit(proposal)}
            />
          ) : null}
        </ScrollView>
      ) : null}
    </View>
  );
}

/**
 * The cap covers members and invitees together, after sorting, so the owner is among the faces
 * when more than ten people are listed.
 */
const MOST = 10;

/** The pictures of the members, the owner's first. */
function Faces({ circle }: { circle: AssistantCircle }) {
  const { members, pending_invitees: invited, owner_id: owner, members_count: count } = circle;
  // The spreads build a new array, so the sort doesn't reorder the circle's own list. The
  // comparison is 1 when b is the owner, -1 when a is, and 0 otherwise; as sorting is stable, the
  // others keep their order, members before invitees.
  const people = [
    ...members.map((person) => ({ person, pending: false })),
    ...invited.map((person) => ({ person, pending: true })),
  ].sort((a, b) => Number(b.person.user_id === owner) - Number(a.person.user_id === owner));
  return (
    <>
      <View style={[assistantStyles.row, styles.faces]}>
        {people.slice(0, MOST).map(({ person, pending }) => (
          <Face key={person.user_id} size={24} person={person} pending={pending} opens />
        ))}
      </View>
      <Text style={[assistantStyles.small, styles.count]}>{count || members.length}</Text>
    </>
  );
}

/**
 * The open state lives here, and folding the header unmounts this card, so it starts closed again
 * after unfolding. The button to leave is offered only to a member who isn't the owner, and only
 * while the card is open.
 */
function Announcement({ circle, isOwner }: { circle: AssistantCircle; isOwner: boolean }) {
  const { t } = useAssistant();
  const [open, setOpen] = useState(false);
  // The call to leave is passed to the dialog as its callback, so pressing the button doesn't
  // leave by itself.
  const leave = () =>
    confirm(t('leave_confirm'), t('leave_accept'), () => void assistantRuntime.leaveCircle(), {
      title: t('leave_title'),
      destructive: true,
    });
  return (
    <View style={[assistantStyles.card, styles.announcement]}>
      <Touch expanded={open} onPress={() => setOpen(!open)}>
        <Text style={styles.label}>
          {`${t('announcement_label', { type: circle.type })}　${t(open ? 'collapse_announcement' : 'expand_announcement')}`}
        </Text>
        <Text numberOfLines={open ? undefined : 2} style={assistantStyles.text}>
          {circle.description}
        </Text>
      </Touch>
      {open ? (
        <>
          <Text style={assistantStyles.small}>
            {t('owner_intro', { intro: circle.owner_introduction || t('not_filled') })}
          </Text>
          {circle.conditions.map((condition) => (
            <Text key={condition} style={assistantStyles.small}>{`· ${condition}`}</Text>
          ))}
          {circle.is_member && !isOwner ? (
            <AssistantButton title={t('leave_circle')} style={styles.action} onPress={leave} />
          ) : null}
        </>
      ) : null}
    </View>
  );
}

/**
 * The unfolded part takes the height of its content but may shrink, so that it scrolls inside the
 * header's limit of half the height instead of overflowing it.
 */
const styles = StyleSheet.create({
  header: {
    /** A long announcement must leave room for the conversation and the text field. */
    maxHeight: '50%',
    paddingHorizontal: 15,
    paddingBottom: 8,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: colors.line,
    backgroundColor: '#fff8e8',
  },
  whole: { flexGrow: 0, flexShrink: 1 },
  toggle: { flexGrow: 1, minHeight: 44 },
  word: { marginLeft: 'auto', fontSize: 14, lineHeight: 20, color: colors.small },
  /** Only the pictures of the first line show. The number behind them counts all members. */
  faces: { flexShrink: 1, flexWrap: 'wrap', gap: 4, height: 28, ...clipped },
  count: { marginLeft: 8, marginRight: 12 },
  announcement: { marginTop: 10, padding: 12, gap: 6 },
  label: { marginBottom: 4, fontSize: 13, lineHeight: 18, color: colors.small },
  action: { alignSelf: 'flex-start' },
});
