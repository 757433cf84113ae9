import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import { themeConstants } from '../../theme';
import { commonStyles } from '../commonStyles';
import { EditLink } from '../EditLink';
import { Touch } from '../Touch';

interface SectionCardProps {
  title?: string;
  children?: ReactNode;
  /** The style of the whole card. */
  tailStyle?: StyleProp<ViewStyle>;
  /** Shows an edit link. `onPress` then belongs to the link instead of the title. */
  isEditMode?: boolean;
  /** The reviewers' remarks. If set, the edit link has a warning mark. */
  warningText?: unknown;
  onPress?: () => void;
  titleStyle?: StyleProp<TextStyle>;
  rightTopElement?: ReactNode;
  rightCornerElement?: ReactNode;
}

/** A section of a page with a title. */
export function SectionCard(props: SectionCardProps) {
  const { onPress, titleStyle } = props;
  const title = (
    <Text role="heading" aria-level={2} style={[styles.title, titleStyle]}>
      {props.title}
    </Text>
  );
  const line = [commonStyles.row_sb_ctr, styles.line];
  return (
    <View style={[styles.card, props.tailStyle]}>
      {props.rightCornerElement}
      {props.isEditMode ? (
        <View style={line}>
          {title}
          <EditLink hasWarning={props.warningText} onPress={onPress} />
        </View>
      ) : onPress ? (
        <Touch style={line} onPress={onPress}>
          {title}
          {props.rightTopElement}
        </Touch>
      ) : (
        <View style={line}>
          {title}
          {props.rightTopElement}
        </View>
      )}
      {props.children}
    </View>
  );
}

const { TITLE_FONT, TEXT_COLOR, WHITE_COLOR } = themeConstants;
const styles = StyleSheet.create({
  card: { width: '100%', backgroundColor: WHITE_COLOR },
  line: { marginBottom: 10 },
  title: { flexShrink: 1, fontSize: TITLE_FONT, lineHeight: 24, fontWeight: 'bold', color: TEXT_COLOR },
});
