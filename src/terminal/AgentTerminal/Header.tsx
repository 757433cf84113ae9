/*
 * Draws the bar at the top of the terminal: a back button, the icon, the name with a connection
 * dot, the current host and a badge. The host and the debug switch are read from the screen state,
 * and the connection from the derived view. The bar keeps no state of its own; its buttons go back
 * in the navigation or set the flag that opens the debug panel.
 */
import { StyleSheet, Text, View } from 'react-native';
import icon from '../../image/agent_terminal_icon.png';
import back from '../../image/navigation_back.png';
import tools from '../../image/terminal_tools.png';
import { Picture } from '../../ui/Picture';
import { Touch } from '../../ui/Touch';
import { look } from './look';
import { venueOf } from './screenState';
import { type Terminal, useScreen, useView } from './terminal';

export function Header({ terminal }: { terminal: Terminal }) {
  // The host comes from the venue, the same source that gives other parts of the terminal their
  // day or night look.
  const { host } = useScreen(terminal, venueOf);
  // Without this flag the tools button isn't rendered at all, so the names get its room.
  const hasTools = useScreen(terminal, (state) => state.debugEnabled);
  // Shown by colour alone for the eye, so the dot also carries a spoken label that changes with
  // it.
  const isOnline = useView(terminal, (view) => view.isOnline);
  return (
    <View style={styles.bar}>
      <Touch label="返回" hitSlop={5} style={styles.back} onPress={terminal.navigation.goBack}>
        <Picture source={back} style={styles.sign} />
      </Touch>
      <Picture source={icon} style={styles.icon} />
      <View style={styles.names}>
        <View style={styles.row}>
          <Text role="heading" style={styles.title}>
            日咖夜酒
          </Text>
          <View
            role="img"
            aria-label={isOnline ? '已连接' : '未连接'}
            style={[styles.dot, isOnline && styles.online]}
          />
        </View>
        <Text numberOfLines={1} style={styles.host}>
          {host}
        </Text>
      </View>
      {hasTools ? (
        <Touch
          label="打开调试面板"
          hitSlop={5}
          style={styles.back}
          onPress={() => terminal.set({ debugPanelOpen: true })}
        >
          <Picture source={tools} style={styles.sign} />
        </Touch>
      ) : null}
      <View style={styles.badge}>
        <Text style={styles.badgeText}>营业中</Text>
      </View>
    </View>
  );
}

const WHITE = '#ffffff';
/**
 * The names take the free width, which keeps the tools and the badge at the right end and lets a
 * long host name be cut off. The round buttons are 34 points wide, and their hitSlop of 5 on each
 * side widens the touch area to 44. `online` must follow `dot` in the style array, as it overrides
 * the background.
 */
const styles = StyleSheet.create({
  bar: {
    height: 56,
    paddingHorizontal: 15,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    backgroundColor: look.ACCENT,
  },
  back: {
    width: 34,
    height: 34,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 17,
    backgroundColor: 'rgba(255, 255, 255, 0.16)',
  },
  sign: { width: 20, height: 20 },
  icon: { width: 36, height: 36, borderRadius: 10 },
  names: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 7 },
  title: { fontSize: 17, lineHeight: 22, fontWeight: 'bold', color: WHITE },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: '#C8B9E8' },
  online: { backgroundColor: '#B9F43B' },
  host: { fontSize: 12, lineHeight: 16, color: '#EDE3FF' },
  badge: {
    height: 24,
    paddingHorizontal: 11,
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: 'rgba(255, 255, 255, 0.16)',
  },
  badgeText: { fontSize: 12, lineHeight: 16, color: WHITE },
});
