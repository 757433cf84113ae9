import { Animated, StyleSheet, View } from 'react-native';
import darkShare from '../../image/idea_detail_blackshare.png';
import whiteShare from '../../image/idea_detail_share.png';
import { statusBarHeight } from '../../shell/commonUtils';
import { useHeader } from '../../shell/navigation';
import { themeConstants } from '../../theme';
import { ImageButton } from '../ImageButton';
import { TextButton } from '../TextButton';
import { DetailNavigationBar } from './DetailNavigationBar';
import { FloatingBackButton } from './FloatingBackButton';
import { useProgress } from './useProgress';
import { useScrolledBeyond } from './useScrolledBeyond';

interface TopBarProps {
  /** The page's scroll position. */
  offset: Animated.Value;
  title: string;
  /** The colour at the top of the page. White if missing. */
  ground?: string;
  onBack: () => void;
  onShare?: () => void;
  /** A text link shown at the right instead of the share icon. */
  link?: { title: string; onPress: () => void };
}

/** The buttons to go back and to share. After scrolling they are on a bar with the page's title. */
export function TopBar({ offset, title, ground, onBack, onShare, link }: TopBarProps) {
  const opacity = useProgress(offset, 50, 150);
  const moved = useProgress(offset, 0, 20);
  const faded = useScrolledBeyond(offset, 100);
  useHeader({ statusColor: faded ? undefined : ground });

  const dark = ground !== themeConstants.MAIN_COLOR;
  const right = (icon: number) =>
    link ? (
      <TextButton
        title={link.title}
        titleStyle={styles.linkText}
        buttonStyle={styles.link}
        onPress={link.onPress}
      />
    ) : onShare ? (
      <ImageButton
        image={icon}
        label="分享"
        imageStyle={styles.icon}
        buttonStyle={styles.share}
        onPress={onShare}
      />
    ) : null;
  return (
    <>
      <View inert={faded} aria-hidden={faded} style={styles.over}>
        {ground ? (
          <Animated.View style={[styles.strip, { backgroundColor: ground, opacity: moved }]} />
        ) : null}
        <FloatingBackButton black={dark} onPress={onBack} />
        {right(dark ? darkShare : whiteShare)}
      </View>
      <View inert={!faded} aria-hidden={!faded} style={styles.over}>
        <Animated.View style={[styles.status, { opacity }]} />
        <DetailNavigationBar
          title={title}
          barOpacity={opacity}
          hasLeftIcon
          onBack={onBack}
          rightEelement={right(darkShare)}
        />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  /** As high as the buttons, because phones ignore touches outside a view. */
  over: { position: 'absolute', top: 0, left: 0, right: 0, height: 45, zIndex: 2, pointerEvents: 'box-none' },
  /** Hides the content that scrolls below the buttons. It is as high as the bar that appears later. */
  strip: { position: 'absolute', top: 0, left: 0, right: 0, height: 34, pointerEvents: 'none' },
  /** The background of the status bar, which appears together with the bar. */
  status: {
    position: 'absolute',
    top: -statusBarHeight,
    width: '100%',
    height: statusBarHeight,
    pointerEvents: 'none',
    backgroundColor: themeConstants.WHITE_COLOR,
  },
  share: { position: 'absolute', top: 6, right: 15 },
  icon: { width: 25, height: 25 },
  link: {
    position: 'absolute',
    top: -4,
    right: 0,
    height: 44,
    paddingHorizontal: 15,
    justifyContent: 'center',
  },
  linkText: { fontSize: 14, lineHeight: 20, color: themeConstants.TEXT_COLOR },
});
