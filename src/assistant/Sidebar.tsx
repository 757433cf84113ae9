/*
 * Renders a page that slides no data of its own in: quota, portrait, circles and invitations come
 * from the assistant context, and only the portrait's expanded state is kept here. `portraitOf`
 * turns the profile fields into one text, and `CircleItem` draws a circle both in the two circle
 * groups and within an invitation. Leaving the page goes through `onClose`, which the arrow, the
 * area beside the bar and the button for the main chat call. Opening a circle goes through the
 * context instead.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { statusBarHeight } from '../platform/device';
import { Touch } from '../ui/Touch';
import { AssistantButton } from './AssistantButton';
import { useAssistant } from './AssistantContext';
import { assistantStyles, colors } from './assistantStyles';
import { Badge } from './Badge';
import { CircleMemberStrip } from './CircleMemberStrip';
import { unreadOf } from './CircleStrip';
import { InvitationButtons } from './CircleTalk/JoinBar';
import { type AssistantCircle, type AssistantSidebar, assistantRuntime } from './core';
import { QuotaCard } from './Quota';

interface SidebarProps {
  onClose: () => void;
  onUsage: () => void;
}

/**
 * Pairs of a translation key and a field of `profileBackground`, in the order in which they are
 * shown. `as const` keeps the field names as literal types, so that they can index the profile.
 */
const PORTRAIT = [
  ['profile_doing', 'doing'],
  ['profile_background', 'background'],
  ['profile_offer', 'offer'],
  ['profile_need', 'need'],
  ['profile_brief', 'customer_summary'],
] as const;

/** Returns what the assistant knows about the member, one line for each field. */
function portraitOf(sidebar: AssistantSidebar | null, t: (key: string) => string): string {
  // An empty array adds nothing to the result of `flatMap`, so a field without text leaves no
  // label and no blank line. With only `doing` and `need` filled in, the result is two labelled
  // texts with one blank line between them. Without a sidebar, it is an empty string, which the
  // page replaces with the "not known" text.
  return PORTRAIT.flatMap(([label, field]) => {
    const text = sidebar?.profileBackground[field];
    // The type check comes first because `trim` exists only on strings. Text of nothing but spaces
    // is skipped, but other text is shown with its spaces.
    return typeof text === 'string' && text.trim() ? `${t(label)}：${text}` : [];
  }).join('\n\n');
}

/** The page with the member's quota, portrait, circles and invitations. */
export function Sidebar({ onClose, onUsage }: SidebarProps) {
  const { state, t, upgrade } = useAssistant();
  // `sidebar` can be null. Both circle groups then show their empty placeholder, but the
  // invitations show nothing, because their "empty" notice waits until the list is really there.
  const { sidebar, quota } = state;
  // Limits the portrait to four lines until the member expands it. The button depends on there
  // being a portrait, not on its length.
  const [whole, setWhole] = useState(false);
  const portrait = portraitOf(sidebar, t);
  // The cast is needed to read `source` here. Any other value, or no sidebar at all, selects the
  // general background notice.
  const fromBrief =
    (sidebar?.profileBackground as { source?: string } | undefined)?.source === 'service_brief';
  // The bar takes 82% of the width and the touchable beside it fills the rest, so a tap on the
  // shade closes the page. In the circle groups, `owned` and `joined` are field names of the
  // sidebar as well as parts of translation keys and test ids, so renaming one affects all three.
  return (
    <View style={[assistantStyles.overlay, styles.shade]}>
      <View style={styles.bar}>
        <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
          <Text role="heading" style={[assistantStyles.title, styles.title]}>
            {t('drawer_title')}
          </Text>
          <QuotaCard quota={quota} onPress={onUsage} onUpgrade={() => upgrade('quota')} />
          <AssistantButton
            title={t('main_chat')}
            style={styles.main}
            titleStyle={styles.mainText}
            onPress={() => {
              // Leaves the open circle first. Closing the page alone wouldn't ask for the main
              // conversation.
              assistantRuntime.clearCircle();
              onClose();
            }}
          />

          <Heading text={t('profile_title')} />
          <View style={[assistantStyles.card, styles.portrait]}>
            <Text style={assistantStyles.small}>
              {t(fromBrief ? 'profile_brief_notice' : 'profile_background_notice')}
            </Text>
            <Text
              selectable
              testID="sidebar-portrait"
              numberOfLines={whole ? undefined : 4}
              style={assistantStyles.text}
            >
              {portrait || t('not_known')}
            </Text>
            {portrait ? (
              <AssistantButton
                title={t(whole ? 'profile_collapse' : 'profile_expand')}
                style={styles.start}
                onPress={() => setWhole(!whole)}
              />
            ) : null}
          </View>

          <Heading text={t('joined_heading')} />
          {(['owned', 'joined'] as const).map((kind) => (
            <View key={kind} style={kind === 'joined' && styles.others}>
              <Text style={assistantStyles.small}>
                {t(kind === 'owned' ? 'owned_heading' : 'others_heading')}
              </Text>
              {sidebar?.[kind].length ? (
                sidebar[kind].map((circle) => <CircleItem key={circle.id} circle={circle} />)
              ) : (
                <View testID={`empty-circle-${kind}`} style={[assistantStyles.row, styles.empty]}>
                  <View style={styles.emptyPicture} />
                  <View style={assistantStyles.fill}>
                    <Text style={assistantStyles.heading}>{t('circle')}</Text>
                    <Text style={assistantStyles.small}>{t(`${kind}_empty`)}</Text>
                  </View>
                </View>
              )}
            </View>
          ))}

          <Heading text={t('invitations_heading')} />
          {sidebar?.invitations.map((invitation) => (
            <View key={invitation.id} style={styles.invitation}>
              <CircleItem circle={invitation.circle} style={styles.invited} />
              <InvitationButtons invitation={invitation} />
            </View>
          ))}
          {sidebar && !sidebar.invitations.length ? (
            <Text style={assistantStyles.small}>{t('invitations_empty')}</Text>
          ) : null}
        </ScrollView>
        <AssistantButton
          title="←"
          label={t('drawer_close')}
          testID="drawer-close-arrow"
          style={styles.arrow}
          titleStyle={styles.arrowText}
          onPress={onClose}
        />
      </View>
      <Touch label={t('drawer_close')} style={assistantStyles.fill} onPress={onClose} />
    </View>
  );
}

/**
 * Level 2 places these section headings below the page's title for screen readers.
 */
const Heading = ({ text }: { text: string }) => (
  <Text role="heading" aria-level={2} style={[assistantStyles.heading, styles.heading]}>
    {text}
  </Text>
);

/**
 * `style` comes after the item's own style and so overrides it. The invitations use this to remove
 * the item's bottom line.
 */
function CircleItem({ circle, style }: { circle: AssistantCircle; style?: ViewStyle }) {
  const { t, openCircle } = useAssistant();
  // This one number feeds the badge, the note and the note's colour, so they agree. It comes from
  // the function that `CircleStrip` exports.
  const unread = unreadOf(circle);
  // Unread messages take precedence over the draft state: a draft with 3 unread messages shows the
  // count, and with 0 it shows the draft description. Other circles without unread messages get
  // the general text.
  const note = unread
    ? t('unread_count', { count: unread })
    : t(circle.status === 'draft' ? 'draft_description' : 'circle');
  // Calls only `openCircle`, not the page's `onClose`. An invitation's circle can be opened in
  // this way too, before the invitation is answered.
  return (
    <Touch style={[styles.item, style]} onPress={() => openCircle(circle.id)}>
      <View style={assistantStyles.row}>
        <Text numberOfLines={1} style={[assistantStyles.heading, styles.name]}>
          <Text style={styles.kind}>{t(circle.kind)}</Text>
          {` · ${circle.title}`}
        </Text>
        <Badge testID={`sidebar-circle-unread-${circle.id}`} count={unread} />
      </View>
      <CircleMemberStrip circle={circle} />
      <Text style={[assistantStyles.small, unread > 0 && styles.unread]}>{note}</Text>
    </Touch>
  );
}

/**
 * `shade` has no top padding because `bar` adds the height of the status bar itself, which lets
 * the bar's background reach up to the top edge of the shade.
 */
const styles = StyleSheet.create({
  shade: { flexDirection: 'row', paddingTop: 0, backgroundColor: 'rgba(0, 0, 0, 0.3)' },
  bar: { width: '82%', paddingTop: statusBarHeight, backgroundColor: colors.ground },
  content: { padding: 15, paddingBottom: 30 },
  title: { marginBottom: 14, fontSize: 20 },
  main: { marginTop: 12, borderRadius: 10, backgroundColor: colors.own },
  mainText: { fontWeight: 'bold', color: colors.mainText },
  heading: { marginTop: 24, marginBottom: 8 },
  others: { marginTop: 14 },
  portrait: { gap: 6 },
  start: { alignSelf: 'flex-start', marginBottom: -10 },
  item: { paddingVertical: 12, gap: 6, borderBottomWidth: 1, borderBottomColor: colors.line },
  /** The line is drawn below the buttons, since circle, deadline and buttons belong together. */
  invitation: { paddingBottom: 12, borderBottomWidth: 1, borderBottomColor: colors.line },
  invited: { paddingBottom: 8, borderBottomWidth: 0 },
  name: { flexShrink: 1 },
  kind: { color: colors.small },
  unread: { color: colors.alert },
  empty: {
    marginVertical: 10,
    padding: 12,
    gap: 12,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: '#e5d4ae',
    borderRadius: 10,
  },
  emptyPicture: { width: 44, height: 44, borderRadius: 8, backgroundColor: '#f6ead2' },
  arrow: { minHeight: 48, borderTopWidth: 1, borderTopColor: colors.line },
  arrowText: { fontSize: 22, lineHeight: 28 },
});
