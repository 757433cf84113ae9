/*
 * Draws a moment as a card: author, text, pictures, an attached link, the subject it is about, and
 * the time. In the feed the text is cut earlier, and the folding vote buttons and the comment
 * previews are added. The card keeps no state of its own; taps go out through the handlers in its
 * props, and missing data turns into empty text, zeros or a part that isn't drawn.
 */
import { StyleSheet, Text, View } from 'react-native';
import closeIcon from '../../image/ignore_close.png';
import noAvatar from '../../image/no_avatar.png';
import downIcon from '../../image/vote_down.png';
import upIcon from '../../image/vote_up.png';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { phrase } from '../../shell/commonUtils/texts';
import type { Steps } from '../../shell/navigation';
import type { MomentRecord } from '../../store/records/moment';
import { palette, themeConstants } from '../../theme';
import { UserNameRow } from '../../ui/cards/UserNameRow';
import { UserRoleRow } from '../../ui/cards/UserRoleRow';
import { UserSummaryRow } from '../../ui/cards/UserSummaryRow';
import { FallbackImage } from '../../ui/FallbackImage';
import { memoRow } from '../../ui/memoRow';
import { Picture } from '../../ui/Picture';
import { PictureGrid } from '../../ui/pictures/PictureGrid';
import { Touch } from '../../ui/Touch';
import { CollapsibleText } from './CollapsibleText';
import { FoldingButtonBar } from './FoldingButtonBar';

/** Partial, because a notification may contain only the text of its moment. */
type Moment = Partial<MomentRecord>;

interface MomentCardProps {
  /**
   * Any field can be missing, so the card needs a fallback wherever it reads one.
   */
  data: Moment;
  /**
   * In the feed the text is cut, and votes and comments are part of the card. The moment's own page shows them
   * below it.
   */
  inFeed?: boolean;
  navigation: Steps;
  /**
   * Used for a tap on the text, the comment button and the previews, and for the pictures if
   * `onImagePress` is missing.
   */
  onPress?: () => void;
  onAvatar: () => void;
  onAttachedLink: () => void;
  /**
   * Takes precedence over `onPress` for taps on pictures.
   */
  onImagePress?: (index: number) => void;
  /**
   * Reachable only if the moment has `can_delete`.
   */
  onDelete: () => void;
  /**
   * Used by the folding bar, so it has no effect outside the feed or without `show_button`.
   */
  onUpVote?: () => void;
  onDownVote?: () => void;
}

/**
 * A type that isn't listed, or a missing one, gives undefined and leaves the corner empty.
 */
const LABELS: Partial<Record<string, string>> = {
  user_recommendation: '互荐',
  fund_raising: '项目',
  article: '文章',
  advertisement: '推广',
};

/**
 * Stands in for missing handlers, because a FoldingButton must have an `onPress`.
 */
const nothing = () => {};

/** One moment with its author and the member, project or listing that it is about. */
export const MomentCard = memoRow(function MomentCard({ data, inFeed, ...does }: MomentCardProps) {
  const { author_info: author, momentable_info: subject, images, type, attached_link: link } = data;
  // Turns a written backslash followed by n into a real line break, so the two-character sequence
  // in "a\nb" puts b on its own line. A missing text becomes empty.
  const text = (data.text ?? '').replaceAll('\\n', '\n');
  // These defaults are meant for the buttons. The text and pictures below take `does.onPress`
  // instead, which can stay undefined: CollapsibleText then draws a plain view, whereas an empty
  // function would make it a touchable that does nothing.
  const { onPress = nothing, onUpVote = nothing, onDownVote = nothing } = does;
  // A `vote_status` of 1 highlights the first button and -1 the second; other values highlight
  // neither. Missing counts show as 0, as in "顶-0".
  const buttons = [
    { title: '顶', number: data.upvoters ?? 0, highlight: data.vote_status === 1, onPress: onUpVote },
    { title: '踩', number: data.downvoters ?? 0, highlight: data.vote_status === -1, onPress: onDownVote },
    { title: '评论', number: data.commenters ?? 0, onPress },
  ];
  // The text starts with 3 lines in the feed and 15 elsewhere. The corner at the top right holds
  // either the delete button or the label of the moment's kind, never both, because the two styles
  // place them in the same spot.
  return (
    <View style={styles.card}>
      <Touch label={`${author?.name ?? ''}的主页`} hitSlop={4} onPress={does.onAvatar}>
        <FallbackImage source={{ uri: author?.avatar }} alt={noAvatar} style={styles.avatar} />
      </Touch>
      <View style={styles.column}>
        <View style={styles.author}>
          <UserNameRow data={author ?? {}} fewBadges />
          <UserRoleRow data={author ?? {}} />
        </View>
        <CollapsibleText text={text} lines={inFeed ? 3 : 15} onPress={does.onPress} />
        <PictureGrid images={images} onPress={does.onImagePress ?? does.onPress} />
        {link?.text ? (
          <Touch role="link" hitSlop={9} style={styles.link} onPress={does.onAttachedLink}>
            <Text numberOfLines={1} style={styles.linkText}>{phrase`${link.text} >>`}</Text>
          </Touch>
        ) : null}
        {subject ? (
          <UserSummaryRow
            data={subject}
            showAccAt={false}
            navigation={does.navigation}
            containerStyle={styles.subject}
            avatarStyle={styles.subjectAvatar}
            nameTextStyle={styles.subjectName}
          />
        ) : null}
        <View style={styles.end}>
          <Text style={styles.time}>{data.created_at_friendly}</Text>
          {inFeed && data.show_button ? <FoldingButtonBar buttons={buttons} /> : null}
        </View>
        {inFeed && data.comment_info?.length ? (
          <Touch style={styles.previews} onPress={does.onPress}>
            {data.comment_info.map((entry) => (
              <Preview key={entry.id ?? entry.name} {...entry} />
            ))}
          </Touch>
        ) : null}
      </View>
      {data.can_delete ? (
        <Touch label="删除动态" style={styles.delete} onPress={does.onDelete}>
          <Picture source={closeIcon} style={styles.cross} />
        </Touch>
      ) : (
        <Text style={styles.label}>{LABELS[type ?? '']}</Text>
      )}
    </View>
  );
});

/** A line below the moment: the members who voted, or one comment. */
function Preview({ name, text }: { name: string; text: string }) {
  // These two names mark a row of voters instead of a comment's author, so they must match the
  // strings of the service exactly. The icon then takes the place of the name and carries it as
  // its label.
  if (name === '顶' || name === '踩') {
    return (
      <View style={styles.votes}>
        <Picture source={name === '顶' ? upIcon : downIcon} label={name} style={styles.vote} />
        <Text numberOfLines={2} style={[styles.preview, styles.voters]}>
          {text}
        </Text>
      </View>
    );
  }
  // The name is nested in the outer text so that both flow as one paragraph and share the limit of
  // two lines.
  return (
    <Text numberOfLines={2} style={styles.preview}>
      <Text style={styles.commenter}>{phrase`${name}：`}</Text>
      {text}
    </Text>
  );
}

const { MAIN_COLOR, BLUE_BACK_COLOR, LINE_BORDER_COLOR, TEXT_COLOR } = themeConstants;
/**
 * Shared by the time and the corner label.
 */
const small = { fontSize: 12, lineHeight: 16, color: palette.caption };
/**
 * The 77 in the subject's width is what the row uses up beside the column: padding of 15 on both
 * sides, the avatar of 35 and the gap of 12. A change to one of these has to be made there too. On
 * a screen 375 wide the subject gets 0.8 × 298, about 238. The delete button measures 40 around a
 * cross of 12, which gives the finger a larger target.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', gap: 12, paddingHorizontal: 15, paddingVertical: 15 },
  avatar: { width: 35, height: 35, borderRadius: 17.5 },
  column: { flex: 1 },
  // Leaves room for the label with the moment's kind.
  author: { marginBottom: 6, paddingRight: 40 },
  link: {
    alignSelf: 'flex-start',
    marginTop: 8,
    paddingHorizontal: 8,
    paddingVertical: 5,
    borderRadius: 2,
    backgroundColor: BLUE_BACK_COLOR,
  },
  linkText: { fontSize: 12, lineHeight: 16, color: MAIN_COLOR },
  subject: {
    width: 0.8 * (screenWidth - 77),
    marginTop: 8,
    paddingHorizontal: 10,
    paddingVertical: 8,
    borderWidth: 1,
    borderColor: LINE_BORDER_COLOR,
    borderBottomColor: LINE_BORDER_COLOR,
    borderRadius: 5,
    alignItems: 'center',
  },
  subjectAvatar: { width: 30, height: 30, borderRadius: 15 },
  // Projects have no badges beside their names, so theirs can take the whole width.
  subjectName: { maxWidth: '100%' },
  end: { minHeight: 28, marginTop: 6, flexDirection: 'row', alignItems: 'center', gap: 10 },
  time: small,
  previews: { marginTop: 6, padding: 8, gap: 4, borderRadius: 3, backgroundColor: '#f8f9fa' },
  votes: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  vote: { width: 14, height: 14 },
  preview: { fontSize: 13, lineHeight: 19, color: TEXT_COLOR },
  voters: { flex: 1, color: palette.caption },
  commenter: { fontWeight: 'bold' },
  label: { ...small, position: 'absolute', top: 18, right: 15 },
  delete: {
    position: 'absolute',
    top: 4,
    right: 3,
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
  },
  cross: { width: 12, height: 12 },
});
