/*
 * Draws up to three cards for an investor group: its state with an action, its newest note, and an
 * invitation to write the first one. The first card is always there, while the other two depend on
 * a first entry in `moments` and on `create_moment`. What a press does is left to the parent; the
 * note card and the invitation share `onFundingMoments`.
 */
import { StyleSheet, Text, View } from 'react-native';
import noAvatar from '../../image/no_avatar.png';
import { between } from '../../shell/commonUtils/between';
import { phrase } from '../../shell/commonUtils/texts';
import type { FundersGroupRecord } from '../../store/records/idea';
import { palette, themeConstants } from '../../theme';
import { LatestMomentCard } from '../../ui/cards/LatestMomentCard';
import { SectionCard } from '../../ui/cards/SectionCard';
import { sectionStyles } from '../../ui/cards/sectionStyles';
import { FallbackImage } from '../../ui/FallbackImage';
import { Separator } from '../../ui/Separator';
import { TextButton } from '../../ui/TextButton';
import { Touch } from '../../ui/Touch';

interface FundersGroupSectionProps {
  data: FundersGroupRecord;
  /** Opens the list of applicants. Only set for the project's owner. */
  onApplicants?: () => void;
  /**
   * Called by the card's button unless its action is `pending`, which is drawn as plain text and
   * can't be pressed.
   */
  onFundersGroup: () => void;
  /** Opens a picture of the newest note. */
  onImageGridPress: (index: number) => void;
  onFundingMoments: () => void;
}

/** The group of investors who examine the project together, and their notes. */
export function FundersGroupSection({ data, ...does }: FundersGroupSectionProps) {
  // `moments` may be missing or empty, and only its first entry is drawn. `button` may be missing
  // too, and then the card ends without an action.
  const { title, button, moments } = data;
  return (
    <>
      <SectionCard title={title} tailStyle={sectionStyles.space}>
        {data.approved ? <Recruiting data={data} onApplicants={does.onApplicants} /> : null}
        {button?.action === 'pending' ? (
          <Text style={[styles.action, styles.pending]}>{` ${button.text} `}</Text>
        ) : button ? (
          <TextButton
            title={phrase`${button.text} >`}
            titleStyle={[styles.action, button.action === 'revise' && styles.revise]}
            onPress={does.onFundersGroup}
          />
        ) : null}
      </SectionCard>
      {moments?.[0] ? (
        <>
          <Separator height={1} />
          <LatestMomentCard
            title={data.moments_title}
            moment={moments[0]}
            totalMoments={data.total_moments}
            newMoments={data.new_moments}
            onImageGridPress={does.onImageGridPress}
            onRedirect={does.onFundingMoments}
          />
        </>
      ) : null}
      {data.create_moment ? (
        <SectionCard title="投资人考察" tailStyle={sectionStyles.space}>
          <TextButton title="创建第一条动态 >" titleStyle={styles.first} onPress={does.onFundingMoments} />
        </SectionCard>
      ) : null}
    </>
  );
}

/**
 * Draws the share of places filled and a row of avatars. Without `onApplicants` the avatars stay
 * visible but the press is disabled.
 */
function Recruiting({ data, onApplicants }: Pick<FundersGroupSectionProps, 'data' | 'onApplicants'>) {
  // Empty avatars are dropped before the index is counted, so the first visible face is never
  // shifted by the overlap.
  const { capacity, title, progress, avatars = [] } = data;
  // A progress that isn't a number becomes 0, and the limits keep the bar between empty and full.
  // 0.125 gives a width of 12.5% and, rounded, 13 for screen readers; 1.4 gives 100%.
  const filled = between(Number(progress) || 0, 0, 1);
  return (
    <>
      <Text style={styles.places}>{phrase`${capacity}人${title}招募中`}</Text>
      <View
        role="progressbar"
        aria-label="已加入的比例"
        aria-valuenow={Math.round(filled * 100)}
        style={styles.bar}
      >
        <View style={[styles.filled, { width: `${filled * 100}%` }]} />
      </View>
      <Touch label="报名列表" disabled={!onApplicants} style={styles.faces} onPress={onApplicants}>
        {avatars.filter(Boolean).map((avatar, index) => (
          <FallbackImage
            // biome-ignore lint/suspicious/noArrayIndexKey: faces have no identity and may repeat
            key={index}
            source={{ uri: avatar }}
            alt={noAvatar}
            style={[styles.face, index > 0 && styles.overlapping]}
          />
        ))}
      </Touch>
    </>
  );
}

const { DISABLE_COLOR, LINE_BORDER_COLOR, MAIN_COLOR, RED_COLOR, SMALLTITLE_FONT, TEXT_FONT } =
  themeConstants;
/**
 * Three faces of 28 that overlap by 8 take 28 + 20 + 20 = 68, and `minHeight` keeps the row's
 * height when there are none. `pending` and `revise` hold only a colour and must follow `action`
 * in the style arrays, where the later colour wins.
 */
const styles = StyleSheet.create({
  places: { fontSize: SMALLTITLE_FONT, lineHeight: 18, color: palette.inkSoft, textAlign: 'center' },
  bar: { height: 4, marginTop: 10, borderRadius: 4, overflow: 'hidden', backgroundColor: LINE_BORDER_COLOR },
  filled: { height: 4, borderRadius: 4, backgroundColor: MAIN_COLOR },
  faces: { minHeight: 28, marginVertical: 10, flexDirection: 'row', justifyContent: 'center' },
  face: { width: 28, height: 28, borderRadius: 14 },
  overlapping: { marginLeft: -8 },
  action: { fontSize: TEXT_FONT, lineHeight: 30, color: '#2d9bf0', textAlign: 'center' },
  pending: { color: DISABLE_COLOR },
  revise: { color: RED_COLOR },
  first: { fontSize: SMALLTITLE_FONT, lineHeight: 24, color: MAIN_COLOR },
});
