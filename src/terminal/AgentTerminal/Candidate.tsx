/*
 * Draws the card of one recommended person or public profile in the chat. The card's data arrives
 * ready for display, including which buttons exist and whether they can be pressed. Presses go to
 * the functions in `cardActions` along with the terminal, and the card shows their effect only
 * when it gets a new `candidate`. The only state kept here is whether the introduction is
 * expanded.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Touch } from '../../ui/Touch';
import { CandidateAvatar } from './CandidateAvatar';
import { askForReferral, copyInvite, openProfile, openQuickContact } from './cardActions';
import { cardStyles } from './cardStyles';
import { HostRow } from './HostRow';
import { look } from './look';
import type { Terminal } from './terminal';
import type { ActionView, CandidateCard } from './view/cards';

/** Longer introductions get a button that opens the rest. */
const SHORT_INTRO = 60;

/**
 * The introduction starts with at most three lines, and expanding it removes that limit. The
 * button depends on the number of characters, not on the lines drawn: 60 get none, 61 do.
 * Spreading the string counts an emoji such as 😀 as one, where `length` would count two.
 */
export function Candidate({ terminal, candidate }: { terminal: Terminal; candidate: CandidateCard }) {
  const { title, fullIntro, doing, need, copyAction, referral, quickContact } = candidate;
  const [expanded, setExpanded] = useState(false);
  // Shared by the head of the card and the link further down. Without a profile to open, the head
  // stays visible but disabled, while the link isn't drawn at all.
  const profile = {
    label: `查看${title}的个人主页`,
    disabled: !candidate.canOpenProfile,
    onPress: () => void openProfile(terminal, candidate),
  };
  // Optional parts end in `: null` rather than using `&&`, because an empty string would then be
  // left as a bare child of a `View`, which React Native doesn't allow outside a `Text`.
  return (
    <HostRow>
      <View
        role="group"
        aria-label={`${candidate.kind === 'public' ? '公开资料' : '推荐合作伙伴'}：${title}`}
        style={cardStyles.card}
      >
        <Touch {...profile} style={cardStyles.head}>
          <CandidateAvatar uri={candidate.avatar} size={54} />
          <View style={cardStyles.names}>
            <Text numberOfLines={1} style={cardStyles.title}>
              {title}
            </Text>
            <Text numberOfLines={2} style={cardStyles.soft}>
              {candidate.subtitle}
            </Text>
          </View>
        </Touch>
        {fullIntro ? (
          <View>
            <Text selectable numberOfLines={expanded ? undefined : 3} style={cardStyles.text}>
              {fullIntro}
            </Text>
            {[...fullIntro].length > SHORT_INTRO ? (
              <Touch hitSlop={8} style={styles.toggle} onPress={() => setExpanded(!expanded)}>
                <Text style={cardStyles.link}>{expanded ? '收起完整介绍' : '展开完整介绍'}</Text>
              </Touch>
            ) : null}
          </View>
        ) : null}
        {candidate.showDoingFact ? <Fact name="正在做：" text={doing} /> : null}
        {need ? <Fact name="正在找：" text={need} /> : null}
        {candidate.worthMeeting ? (
          <View style={styles.worth}>
            <Text style={styles.worthText}>{candidate.worthMeeting}</Text>
          </View>
        ) : null}
        <View>
          {candidate.canOpenProfile ? (
            <Touch {...profile} role="link" hitSlop={8} style={styles.toggle}>
              <Text style={cardStyles.link}>查看个人主页 ›</Text>
            </Touch>
          ) : null}
          <Text style={styles.relation}>{candidate.relationLabel}</Text>
        </View>
        <View style={styles.actions}>
          <SecondAction action={copyAction} onPress={() => void copyInvite(terminal, candidate)} />
          <SecondAction action={referral} onPress={() => void askForReferral(terminal, candidate)} />
          <Touch
            disabled={!quickContact.canTrigger}
            style={[styles.action, styles.main, !quickContact.canTrigger && styles.off]}
            onPress={() => void openQuickContact(terminal, candidate)}
          >
            <Text style={[styles.actionText, styles.white]}>{quickContact.label}</Text>
          </Touch>
        </View>
      </View>
    </HostRow>
  );
}

/**
 * Draws the copy or referral button. Without an action there is no button, and the remaining ones
 * grow to fill the row. An action that can't be triggered keeps its label, in grey, so the member
 * can still read its state.
 */
function SecondAction({ action, onPress }: { action: ActionView | null; onPress: () => void }) {
  if (!action) return null;
  const { canTrigger, label } = action;
  return (
    <Touch
      disabled={!canTrigger}
      style={[styles.action, styles.ghost, !canTrigger && styles.done]}
      onPress={onPress}
    >
      <Text style={[styles.actionText, cardStyles.link, !canTrigger && styles.resting]}>{label}</Text>
    </Touch>
  );
}

/**
 * The name is nested in the outer `Text`, so that both wrap as one paragraph and can be selected
 * together. If `text` is null, the name stands alone.
 */
const Fact = ({ name, text }: { name: string; text: string | null }) => (
  <Text selectable style={styles.fact}>
    <Text style={cardStyles.soft}>{name}</Text>
    {text}
  </Text>
);

const { ACCENT, INK, SOFT } = look;
/**
 * Later entries of a style array win, so `off`, `done` and `resting` must follow the styles they
 * tone down. The buttons share a row equally, as each starts from a basis of 0 and grows. Three of
 * them need 3 × 110 + 2 × 10 = 350 points, and in a narrower row the last one wraps.
 */
const styles = StyleSheet.create({
  toggle: { alignSelf: 'flex-start', marginTop: 4 },
  fact: { fontSize: 14, lineHeight: 21, color: INK },
  worth: { paddingVertical: 9, paddingHorizontal: 12, borderRadius: 6, backgroundColor: '#F3ECFF' },
  worthText: { fontSize: 14, lineHeight: 21, color: '#43217F' },
  relation: { marginTop: 4, fontSize: 12, lineHeight: 17, color: SOFT },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  action: {
    minHeight: 40,
    minWidth: 110,
    flexGrow: 1,
    flexBasis: 0,
    paddingHorizontal: 8,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 6,
  },
  ghost: { borderWidth: 1, borderColor: ACCENT },
  done: { borderColor: '#D4CAD9' },
  main: { backgroundColor: ACCENT },
  off: { backgroundColor: '#D4CAD9' },
  actionText: { fontWeight: 'bold', textAlign: 'center' },
  white: { fontSize: 14, lineHeight: 20, color: '#ffffff' },
  resting: { color: SOFT },
});
