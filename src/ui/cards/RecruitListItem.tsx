/*
 * Draws one listing as a card, in a variant for the member's own listings and one for everybody
 * else's. A pressable layer is drawn first and covers the card, and the content lies on top of it.
 * Texts and pictures let presses fall through to that layer by means of `pointerEvents`, while the
 * video cover, the action button and the bars take their own. The card holds no state: the record
 * decides what is shown, and presses go to the parent through the callbacks in the props.
 */
import { StyleSheet, Text, View } from 'react-native';
import noCover from '../../image/image.png';
import remove from '../../image/small_delete.png';
import people from '../../image/small_people_white.png';
import plus from '../../image/small_plus.png';
import play from '../../image/zuzuduvazu_play_acc.png';
import { screenWidth } from '../../shell/commonUtils/metrics';
import type { MyRecruitRecord, RecruitListRecord } from '../../store/records/recruit';
import { palette, themeConstants } from '../../theme';
import { FallbackImage } from '../FallbackImage';
import { memoRow } from '../memoRow';
import { Picture } from '../Picture';
import { RoundButton } from '../RoundButton';
import { Touch } from '../Touch';
import { TagsView } from './TagsView';

interface RecruitListItemProps {
  /**
   * Has to be a `MyRecruitRecord` if `isMine` is set, because the component casts it without a
   * check.
   */
  itemData: RecruitListRecord | MyRecruitRecord;
  /** Adds the review status, a button and the tools for the video, for the member's own listings. */
  isMine?: boolean;
  /**
   * Runs for a press on the ground layer, and also for the action button if the action is 'fq'.
   */
  onPress?: () => void;
  /** Called by the button of the member's own listing. */
  onButton?: () => void;
  /**
   * Needs a listing with a video. Without one the cover lets presses through, so that they open
   * the card instead.
   */
  onVideo?: () => void;
  /**
   * The bar for this is there on an own listing whether or not it already has a video.
   */
  onVideoUpload?: () => void;
  /**
   * The bar for this appears only if the own listing has a video.
   */
  onVideoDelete?: () => void;
}

/** A quick-recruit listing in a list. */
export const RecruitListItem = memoRow(function RecruitListItem(props: RecruitListItemProps) {
  const { itemData: listing, isMine } = props;
  // Serves both as the record in its narrower type and as the switch between the variants. If it
  // is undefined, the status, button and bars are left out, and the tags, the time and the
  // applicants' message can appear.
  const own = isMine ? (listing as MyRecruitRecord) : undefined;
  // Created before the branches because it goes either into the pressable video area or into a
  // plain view. Inside the component this name hides the module's `cover`, which holds the size
  // and is reached through `styles.cover`.
  const cover = <FallbackImage source={{ uri: listing.banner }} alt={noCover} style={styles.cover} />;
  return (
    <View style={styles.card}>
      {/* Makes the whole card pressable. The card's buttons are above it. */}
      <Touch label={`${listing.title} ${listing.slogan}`} style={styles.ground} onPress={props.onPress} />
      {own ? (
        <View style={styles.through}>
          <Text style={[styles.status, { color: STATUS_COLORS[own.status] }]}>{own.status_formatted}</Text>
        </View>
      ) : null}
      {listing.video ? (
        <Touch label="播放视频" dim={0.9} onPress={props.onVideo}>
          {cover}
          <View style={styles.shade}>
            <Picture source={play} />
          </View>
        </Touch>
      ) : (
        <View style={styles.through}>{cover}</View>
      )}
      <View style={[styles.line, styles.buttonsOnly]}>
        <View style={[styles.texts, styles.through]}>
          <Text numberOfLines={1} style={styles.title}>
            {listing.title}
          </Text>
          <Text numberOfLines={1} style={styles.slogan}>
            {listing.slogan}
          </Text>
        </View>
        {own?.action_formatted ? <ActionButton {...props} listing={own} /> : null}
      </View>
      {own ? (
        <View style={[styles.bars, styles.buttonsOnly]}>
          <Bar title="上传项目视频" icon={plus} onPress={props.onVideoUpload} />
          {own.video ? <Bar title="删除项目视频" icon={remove} onPress={props.onVideoDelete} /> : null}
        </View>
      ) : (
        <View style={[styles.line, styles.facts, styles.through]}>
          <TagsView tags={[listing.vertical, listing.partner_model, listing.partner_geo]} />
          <Text style={styles.time}>{listing.lifted_at}</Text>
        </View>
      )}
      {!own && listing.total_applys_message ? (
        <View style={[styles.applicants, styles.through]}>
          <Picture source={people} />
          <Text style={styles.applicantsText}>{listing.total_applys_message}</Text>
        </View>
      ) : null}
    </View>
  );
});

/**
 * Gets all props of the card, so that it can choose between the callbacks. The card renders it
 * only if `action_formatted` isn't empty, so the default title merely satisfies the type.
 */
function ActionButton(props: RecruitListItemProps & { listing: MyRecruitRecord }) {
  const { action, action_formatted: title = '', retoping } = props.listing;
  // The button keeps its title in this state, but is passed on as disabled.
  const done = action === 'today_lifted';
  // The button measures 75 by 30 whatever its title, so the title has to adapt: four characters
  // get size 14, five get 12.
  return (
    <RoundButton
      title={title}
      largestScale={1.2}
      loading={retoping}
      disable={done}
      buttonStyle={styles.button}
      // Five characters only fit in the smaller size.
      titleStyle={{ fontSize: title.length > 4 ? 12 : 14 }}
      // Actions that cost money start on the listing's own page.
      onPress={action === 'fq' ? props.onPress : props.onButton}
    />
  );
}

/**
 * The bar is 30 high, and the hit slop adds 7 above and below, which gives 44 for the finger. The
 * text may grow by a factor of 1.2 at most, since the icon and the title share a fixed box of 110
 * by 30.
 */
const Bar = ({ title, icon, onPress }: { title: string; icon: number; onPress?: () => void }) => (
  <Touch hitSlop={{ top: 7, bottom: 7 }} style={styles.bar} onPress={onPress}>
    <Picture source={icon} />
    <Text maxFontSizeMultiplier={1.2} style={styles.barText}>
      {title}
    </Text>
  </Touch>
);

/**
 * These constants and the styles stand below the components that use them. That works because they
 * are read during rendering, when the module has already run to its end.
 */
const { BLUE_BACK_COLOR, MAIN_COLOR, MINITEXT_FONT, RED_COLOR, SMALLTITLE_FONT, SUBTITLE_FONT } =
  themeConstants;
/**
 * Looked up with `own.status`, so a new status in the record needs an entry here. The colour comes
 * after `styles.status` in the style array and therefore replaces the one given there.
 */
const STATUS_COLORS = {
  pending_approve: '#b35900',
  pending_edit: RED_COLOR,
  pending_fq: RED_COLOR,
  active: MAIN_COLOR,
  inactive: RED_COLOR,
};

/**
 * Leaves out the card's padding of 15 on both sides. A screen 375 wide gives 345, and a cover
 * height of 345 * 10 / 23 = 150. The size is worked out once, when the module loads.
 */
const width = screenWidth - 30;
/**
 * Shared by the picture and the shade over it, so that both have the same size and round corners.
 * Change it here and not in one of the two styles.
 */
const cover = { width, height: (width * 10) / 23, borderRadius: 5 };
/**
 * `through` switches off presses for a view and its children, whereas `buttonsOnly` does so for
 * the view alone and leaves its children pressable. New content above the ground layer needs one
 * of them, or it blocks the press on the card.
 */
const styles = StyleSheet.create({
  card: { padding: 15, backgroundColor: themeConstants.WHITE_COLOR },
  ground: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  through: { pointerEvents: 'none' },
  buttonsOnly: { pointerEvents: 'box-none' },
  status: { marginBottom: 10, fontSize: SMALLTITLE_FONT, lineHeight: 18, color: themeConstants.TEXT_COLOR },
  cover,
  shade: {
    ...cover,
    position: 'absolute',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
  line: {
    marginTop: 10,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 10,
  },
  /** With enlarged texts, the time has its own line. */
  facts: { flexWrap: 'wrap' },
  texts: { flex: 1 },
  title: {
    fontSize: SUBTITLE_FONT,
    lineHeight: 22,
    fontWeight: 'bold',
    color: themeConstants.TEXT_COLOR,
  },
  slogan: { fontSize: SMALLTITLE_FONT, lineHeight: 18, color: palette.inkSoft },
  time: {
    flexShrink: 0,
    marginLeft: 'auto',
    fontSize: MINITEXT_FONT,
    lineHeight: 16,
    color: palette.caption,
  },
  applicants: {
    position: 'absolute',
    top: 25,
    right: 25,
    minHeight: 20,
    paddingHorizontal: 7,
    borderRadius: 10,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    backgroundColor: 'rgba(0, 0, 0, 0.35)',
  },
  applicantsText: { fontSize: MINITEXT_FONT, lineHeight: 16, color: themeConstants.WHITE_COLOR },
  button: { width: 75, height: 30, borderRadius: 2, backgroundColor: MAIN_COLOR },
  bars: { marginTop: 10, flexDirection: 'row', gap: 10 },
  bar: {
    width: 110,
    height: 30,
    borderRadius: 2,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 3,
    backgroundColor: BLUE_BACK_COLOR,
  },
  barText: { fontSize: MINITEXT_FONT, lineHeight: 16, color: MAIN_COLOR },
});
