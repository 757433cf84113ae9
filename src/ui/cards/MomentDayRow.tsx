/*
 * Lays out one moment as a fixed date column beside a flexible column with text, pictures, an
 * optional link and an optional delete button. It keeps no state: presses are reported through the
 * callbacks in the props, and the caller changes the data.
 */
import { StyleSheet, Text, View } from 'react-native';
import { phrase } from '../../shell/commonUtils/texts';
import { themeConstants } from '../../theme';
import { memoRow } from '../memoRow';
import { PictureGrid } from '../pictures/PictureGrid';
import { Touch } from '../Touch';

interface MomentDayRowProps {
  month: number | string;
  day: number | string;
  /**
   * Not displayed. It is handed back to onDelete, so that one callback can serve many rows.
   */
  itemId: number;
  text: string;
  images?: readonly string[];
  /**
   * The link is drawn only if this is non-empty. The ' >>' after it is added here.
   */
  attached_link_text?: string;
  /** Called when a picture is tapped. */
  onPress?: (index: number, text?: string) => void;
  onAttachedLink?: () => void;
  /** Without it the moment can't be deleted. */
  onDelete?: (itemId: number) => void;
}

/** A row in the list of a member's or project's moments. */
export const MomentDayRow = memoRow(function MomentDayRow(props: MomentDayRowProps) {
  // As a local constant, onDelete stays narrowed to a function inside the press handler below,
  // which a check on props.onDelete wouldn't achieve.
  const { text, onDelete } = props;
  // The text may hold a backslash followed by an n as two plain characters, and replaceAll turns
  // each such pair into a real line break. PictureGrid gets the text without this replacement. The
  // last View is drawn even without a delete button, so its bottom padding of 10 still separates
  // the rows.
  return (
    <View style={styles.row}>
      <Text style={styles.date}>{phrase`${props.month}月${props.day}日`}</Text>
      <View style={styles.column}>
        <Text style={styles.text}>{text.replaceAll('\\n', '\n')}</Text>
        <PictureGrid images={props.images} text={text} scalesOne onPress={props.onPress} />
        {props.attached_link_text ? (
          <Touch role="link" hitSlop={9} style={styles.link} onPress={props.onAttachedLink}>
            <Text style={styles.linkText}>{phrase`${props.attached_link_text} >>`}</Text>
          </Touch>
        ) : null}
        <View style={styles.end}>
          {onDelete ? (
            <Touch dim={0.9} hitSlop={14} style={styles.delete} onPress={() => onDelete(props.itemId)}>
              <Text style={styles.deleteText}>删除</Text>
            </Touch>
          ) : null}
        </View>
      </View>
    </View>
  );
});

const { TEXT_COLOR, ASSIST_COLOR, MAIN_COLOR, SUNTEXT_FONT } = themeConstants;
const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  date: { width: 70, fontSize: SUNTEXT_FONT, lineHeight: 20, color: ASSIST_COLOR },
  column: { flex: 1, alignItems: 'flex-start' },
  text: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: TEXT_COLOR },
  link: {
    marginTop: 8,
    paddingHorizontal: 8,
    paddingVertical: 5,
    borderRadius: 2,
    backgroundColor: themeConstants.BLUE_BACK_COLOR,
  },
  linkText: { fontSize: 12, lineHeight: 16, color: MAIN_COLOR },
  end: { width: 100, paddingBottom: 10, alignItems: 'flex-start' },
  delete: { marginTop: 7 },
  deleteText: { fontSize: 12, lineHeight: 16, color: ASSIST_COLOR },
});
