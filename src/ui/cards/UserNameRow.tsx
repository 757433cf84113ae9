/*
 * Puts a name, its badges and at most one mark on a single line. The badges depend on flags in the
 * member's data, and `fewBadges` drops the investor's badge. An advertisement mark comes before
 * the last visit, which also needs `showAccAt` and a value.
 */
import { type StyleProp, StyleSheet, Text, type TextStyle, View } from 'react-native';
import check from '../../image/check.png';
import investor from '../../image/home_verification_investor.png';
import vip from '../../image/vip-card.png';
import { screenWidth } from '../../shell/commonUtils/metrics';
import type { MemberSummary } from '../../store/records/common';
import { themeConstants } from '../../theme';
import { renderIcon } from '../renderIcon';

interface UserNameRowProps {
  /**
   * Each field is optional, so callers can pass a partial record.
   */
  data: Partial<
    Pick<MemberSummary, 'name' | 'is_vip' | 'zhima_verified' | 'verified_investor' | 'last_accessed_at'>
  > & {
    /** The text of the advertisement mark, which replaces the last visit. */
    is_ad?: string;
  };
  /** Shows the last visit. */
  showAccAt?: boolean;
  /** Shows only the badges for the membership and the verified name. */
  fewBadges?: boolean;
  /**
   * Applied after the row's own name style, so it can replace the size, the colour or even the
   * maximum width.
   */
  nameTextStyle?: StyleProp<TextStyle>;
}

/** A member's name with badges. If there isn't enough room, only the name shrinks. */
export function UserNameRow({ data, showAccAt, fewBadges, nameTextStyle }: UserNameRowProps) {
  // With an empty `is_ad` the last visit can still appear, because the check is for a text and not
  // for the field.
  return (
    <View style={styles.row}>
      <Text numberOfLines={1} style={[styles.name, nameTextStyle]}>
        {data.name}
      </Text>
      {renderIcon(data.is_vip, vip, styles.vip)}
      {renderIcon(data.zhima_verified, check, styles.check)}
      {fewBadges ? null : renderIcon(data.verified_investor, investor, styles.investor)}
      {data.is_ad ? (
        <Text style={[styles.mark, styles.ad]}>{data.is_ad}</Text>
      ) : showAccAt && data.last_accessed_at ? (
        <Text style={[styles.mark, styles.visit]}>{data.last_accessed_at}</Text>
      ) : null}
    </View>
  );
}

const { MAIN_COLOR, WHITE_COLOR, BLUE_BACK_COLOR, ORANGE_COLOR } = themeConstants;
/**
 * On a screen 375 wide the name gets at most 375 - 220 = 155, which keeps room for the badges, the
 * mark and whatever stands beside the row. The width is worked out once, when the module loads.
 * The mark's radius of 9 is half its line height, which gives it round ends.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  name: {
    flexShrink: 1,
    maxWidth: screenWidth - 220,
    fontSize: themeConstants.SUBTITLE_FONT,
    lineHeight: 22,
    fontWeight: 'bold',
    color: themeConstants.TEXT_COLOR,
  },
  vip: { width: 18, height: 15 },
  check: { width: 15, height: 15 },
  investor: { width: 30, height: 13 },
  mark: {
    flexShrink: 0,
    marginLeft: 3,
    paddingHorizontal: 7,
    borderRadius: 9,
    fontSize: 11,
    lineHeight: 18,
    overflow: 'hidden',
  },
  ad: { color: WHITE_COLOR, backgroundColor: ORANGE_COLOR },
  visit: { color: MAIN_COLOR, backgroundColor: BLUE_BACK_COLOR },
});
