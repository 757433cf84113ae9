/*
 * Builds the operators' debug sheet from the shared screen state. Each part selects its own slice
 * of the terminal with useScreen and sends changes back through the terminal or through an action
 * that receives it, so the result of a press comes back as new state and not as a return value.
 * The exceptions are the export, whose failure is kept locally, and the start of a new episode,
 * which has a local busy flag. The self-test isn't handled here; its row only calls the function
 * given by the owner.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { bottomSafeHeight } from '../../shell/commonUtils/metrics';
import { useBusy } from '../../ui/forms/useBusy';
import { Layer } from '../../ui/layers/Layer';
import { Touch } from '../../ui/Touch';
import { look } from '../AgentTerminal/look';
import { Toast } from '../AgentTerminal/Notices';
import type { VenueMode } from '../AgentTerminal/presentation';
import { venueOf } from '../AgentTerminal/screenState';
import { TextLink } from '../AgentTerminal/TextLink';
import { saysTheSame, type Terminal, useScreen } from '../AgentTerminal/terminal';
import { exportDebug, openLegacyHistory, startNewEpisode, toggleAdminMode } from './actions';
import { Card, texts } from './parts';
import { SearchHistory } from './SearchHistory';

/**
 * Shared by the panel and its Actions part, which gets both values unchanged.
 */
interface DebugPanelProps {
  terminal: Terminal;
  onPressSelfTest: () => void;
}

/** Shows the operators the app's data about the conversation, and their actions. */
export function DebugPanel({ terminal, onPressSelfTest }: DebugPanelProps) {
  const visible = useScreen(terminal, (state) => state.debugPanelOpen);
  // Both ways out, the layer's own close request and the 完成 link, use this. It clears only the
  // flag that visible is read from.
  const close = () => terminal.set({ debugPanelOpen: false });
  return (
    <Layer visible={visible} kind="sheet" label="调试面板" onRequestClose={close}>
      <View style={styles.sheet}>
        <View style={styles.head}>
          <View style={styles.words}>
            <Text role="heading" style={styles.title}>
              调试面板
            </Text>
            <Text style={texts.small}>仅展示客户端可见的脱敏信息</Text>
          </View>
          <TextLink title="完成" onPress={close} />
        </View>
        <ScrollView contentContainerStyle={styles.content}>
          <Venue terminal={terminal} />
          <Status terminal={terminal} />
          <Actions terminal={terminal} onPressSelfTest={onPressSelfTest} />
          <SearchHistory terminal={terminal} />
        </ScrollView>
        <PanelToast terminal={terminal} />
      </View>
    </Layer>
  );
}

/** While the panel slides away, a new text shows on the page alone. */
function PanelToast({ terminal }: { terminal: Terminal }) {
  // Reads the same flag as the layer's visible, so the toast leaves the panel as soon as closing
  // begins, not when the slide has ended.
  const isOpen = useScreen(terminal, (state) => state.debugPanelOpen);
  return isOpen ? <Toast terminal={terminal} /> : null;
}

/**
 * The order here is the order of the buttons. The first item of each pair is the React key and the
 * value given to setVenueMode, so it must be unique; the second is only shown and used in the
 * label.
 */
const MODES: [VenueMode, string][] = [
  ['auto', '跟随时间'],
  ['day', '☕ 日咖'],
  ['night', '🍸 夜酒'],
];

/**
 * Two values that are easy to mix up: chosen is the setting and may be 'auto', which marks the
 * selected button, while host comes from venueOf and is the name printed after 当前. With 'auto'
 * chosen, the card therefore still names a definite host.
 */
function Venue({ terminal }: { terminal: Terminal }) {
  const chosen = useScreen(terminal, (state) => state.venueMode);
  const { host } = useScreen(terminal, venueOf);
  // A capability without venueEntry counts as unsupported. This reads supported, whereas a visit's
  // greeting depends on enabled, so the card can speak of the service's decision although no
  // greeting is sent. The flag only selects the two explanations; the buttons work the same way in
  // both cases.
  const isByService = useScreen(
    terminal,
    ({ groupAgentState }) => !!groupAgentState.capability.venueEntry?.supported,
  );
  return (
    <Card title="咖酒馆模式 · 风格调试">
      <Text style={texts.small}>
        {isByService ? '正常由服务器按所在地时区判定' : '正常按设备当地时间切换'}
        ：06:00–18:00 日咖，其他时间夜酒。强制模式仅本次页面有效，不清空对话。
      </Text>
      <View style={styles.modes}>
        {MODES.map(([mode, label]) => (
          <Touch
            key={mode}
            label={`咖酒馆模式：${label}`}
            selected={mode === chosen}
            style={[styles.mode, mode === chosen && styles.chosen]}
            onPress={() => terminal.setVenueMode(mode)}
          >
            <Text style={[texts.body, mode === chosen && styles.accent]}>{label}</Text>
          </Touch>
        ))}
      </View>
      <Text style={texts.small}>
        当前：{host}。
        {isByService
          ? '切换用于接下来的发言，不触发新的到店问候；已接受的问候保留原模式。只改变风格，不改变权限或记忆范围。'
          : '当前后端未支持咖酒人格协议，仅切换人物、饮品与场景文案。'}
      </Text>
    </Card>
  );
}

function Status({ terminal }: { terminal: Terminal }) {
  // The selector builds new arrays on every call, so two results are never the same object even
  // when all their texts agree. That is why saysTheSame goes along as the comparison; a row added
  // here needs a value it can compare.
  const rows = useScreen(
    terminal,
    ({ groupAgentState: state, visitCursor }) => [
      ['会话', state.conversationId],
      ['Episode', state.episodeId],
      ['Run', state.activeRun?.runId],
      ['本次到访', visitCursor.visitId],
      ['到店招呼', state.greeting.status],
      ['消息通道', state.connection.chatChannel],
      ['任务通道', state.connection.taskChannel],
    ],
    saysTheSame,
  );
  // The labels serve as React keys and must stay distinct. A missing id and an empty string both
  // show as a dash, so a row never disappears: without an active run, for example, the Run row
  // reads '—'.
  return (
    <Card title="当前状态">
      {rows.map(([label, value]) => (
        <View key={label} style={styles.status}>
          <Text style={[texts.small, styles.label]}>{label}</Text>
          <Text selectable numberOfLines={1} style={[texts.small, styles.value]}>
            {value || '—'}
          </Text>
        </View>
      ))}
    </Card>
  );
}

/**
 * The rows are locked by different conditions. A busy agent locks the administrator mode, the new
 * episode and the start of a self-test; administrator mode also locks the start of a self-test,
 * but not its stop. The export and the old history are never locked here.
 */
function Actions({ terminal, onPressSelfTest }: DebugPanelProps) {
  const isAdmin = useScreen(terminal, ({ groupAgentState }) => groupAgentState.debug.adminMode);
  const isBusy = useScreen(terminal, ({ groupAgentState }) => groupAgentState.executionModeBusy);
  // Decides whether the row for the old history exists at all, not just whether it can be pressed.
  const hasModes = useScreen(terminal, ({ groupAgentState }) => groupAgentState.executionModeLiveReady);
  const isTesting = useScreen(terminal, (state) => state.selfTestActive);
  // This flag covers only the start requested from this panel, while isBusy covers the agent as a
  // whole. Either one locks the row, but only this one changes its value to 开启中…, so a row locked
  // by other work still reads 执行.
  const [isStarting, start] = useBusy();
  const [hasFailed, setFailed] = useState(false);
  return (
    <View style={styles.actions}>
      <DebugActionRow
        icon="📊"
        title="运营管理员模式"
        detail={isAdmin ? '已开启：使用隔离的运营会话，不是小馆接待者' : '独立运营会话，与小馆角色及权限分开'}
        value={isAdmin ? '已开启' : '已关闭'}
        disabled={isBusy}
        active={isAdmin}
        onPress={() => void toggleAdminMode(terminal)}
      />
      <DebugActionRow
        icon="🤖"
        title="测试自测"
        detail="需求自测始终向 Cafe Host 发言；是否免计量只由服务端授权"
        value={isTesting ? '收起' : '开启'}
        // A running test makes the agent busy, and must still be possible to stop.
        disabled={!isTesting && (isBusy || isAdmin)}
        active={isTesting}
        onPress={onPressSelfTest}
      />
      <DebugActionRow
        icon="📋"
        title="导出调试"
        detail="复制当前已加载的完整对话和脱敏状态"
        value="复制"
        onPress={async () => {
          // Cleared before the copying begins, so that an alert from an earlier attempt doesn't
          // stand there while the new one is running.
          setFailed(false);
          // exportDebug resolves to a truthy value on success, hence the negation. Success shows
          // nothing in this component.
          setFailed(!(await exportDebug(terminal)));
        }}
      />
      {hasFailed ? (
        <Text role="alert" style={[texts.error, styles.failure]}>
          复制失败，请重试或检查剪贴板权限
        </Text>
      ) : null}
      <DebugActionRow
        icon="↻"
        title="新开一轮"
        detail="重置 Episode ID，开始一轮新的对话"
        value={isStarting ? '开启中…' : '执行'}
        disabled={isStarting || isBusy}
        onPress={() => start(() => startNewEpisode(terminal))}
      />
      {hasModes ? (
        <DebugActionRow
          icon="◷"
          title="查看旧聊天记录"
          detail="旧混合对话只读，不复制到新模式，不重放推荐行动"
          value="只读"
          onPress={() => void openLegacyHistory(terminal)}
        />
      ) : null}
    </View>
  );
}

/**
 * disabled and active may be left out, as the export row does; it is then pressable and has no
 * highlighted state.
 */
interface DebugActionRowProps {
  icon: string;
  title: string;
  detail: string;
  value: string;
  disabled?: boolean;
  active?: boolean;
  onPress: () => void;
}

/**
 * The highlight and the lock are independent and can meet: with administrator mode on and the
 * agent busy, the row keeps its tinted background and is also drawn at 0.55 opacity. That works
 * because the two styles set different properties. The state is also passed on as selected and
 * disabled, so it isn't told by colour alone.
 */
const DebugActionRow = ({ icon, title, detail, value, disabled, active, onPress }: DebugActionRowProps) => (
  <Touch
    label={title}
    selected={active}
    disabled={disabled}
    style={[styles.action, active && styles.active, disabled && styles.resting]}
    onPress={onPress}
  >
    <View style={styles.icon}>
      <Text style={styles.sign}>{icon}</Text>
    </View>
    <View style={styles.words}>
      <Text style={texts.bold}>{title}</Text>
      <Text numberOfLines={2} style={texts.small}>
        {detail}
      </Text>
    </View>
    <Text style={[texts.small, active && styles.accent]}>{value}</Text>
  </Touch>
);

const { ACCENT, LILAC, LINE } = look;
/**
 * Some sizes depend on each other. The failure text is indented by 60, which is the row's padding
 * of 12, the icon's width of 36 and the gap of 12, so it lines up with the titles; changing one of
 * these means changing the sum. The content adds bottomSafeHeight to its 24 so that the last card
 * can scroll clear of the screen's bottom edge. The actions hide their overflow because the tinted
 * rows would otherwise cover the rounded corners.
 */
const styles = StyleSheet.create({
  sheet: {
    flexShrink: 1,
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    backgroundColor: '#F8F3EE',
  },
  head: { padding: 15, flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1 },
  title: { fontSize: 18, lineHeight: 25, fontWeight: 'bold', color: look.INK },
  content: { paddingHorizontal: 15, paddingBottom: 24 + bottomSafeHeight, gap: 12 },
  modes: { flexDirection: 'row', gap: 8 },
  mode: {
    flex: 1,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: LINE,
    borderRadius: 8,
  },
  chosen: { borderColor: ACCENT, backgroundColor: '#F8F4FF' },
  accent: { fontWeight: 'bold', color: ACCENT },
  status: { flexDirection: 'row', gap: 12, justifyContent: 'space-between' },
  label: { flexShrink: 0 },
  value: { flexShrink: 1, color: look.INK },
  actions: { borderRadius: 10, overflow: 'hidden', backgroundColor: '#ffffff' },
  action: { minHeight: 64, padding: 12, flexDirection: 'row', alignItems: 'center', gap: 12 },
  active: { backgroundColor: '#F8F4FF' },
  resting: { opacity: 0.55 },
  icon: {
    width: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: LILAC,
  },
  sign: { fontSize: 18, lineHeight: 24, color: ACCENT },
  failure: { paddingHorizontal: 60, paddingBottom: 8 },
});
