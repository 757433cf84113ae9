/*
 * Provides the top rows of the assistant's two kinds of conversation. The main one takes its
 * quota, invitations and font size from the shared assistant context and reports taps through
 * callbacks. The one for a circle gets the circle as a prop and goes back by calling the runtime
 * directly.
 */
import { StyleSheet, Text, View } from 'react-native';
import { AssistantButton } from './AssistantButton';
import { useAssistant } from './AssistantContext';
import { assistantStyles, colors } from './assistantStyles';
import { Badge } from './Badge';
import { type AssistantCircle, assistantRuntime } from './core';
import { QuotaInline } from './Quota';

interface MainHeaderProps {
  onSidebar: () => void;
  onFontSize: () => void;
  onClose: () => void;
}

/**
 * The badge counts the open invitations in the sidebar data. Until that data is there, its count
 * is undefined, not 0.
 */
export function MainHeader({ onSidebar, onFontSize, onClose }: MainHeaderProps) {
  const { state, t, bodyStyle } = useAssistant();
  // The label knows just two sizes: 15 still counts as normal, 16 is already the larger one. The
  // word goes into the button's `label`, while the visible title stays the same.
  const size = bodyStyle.fontSize > 15 ? '较大' : '正常';
  return (
    <View style={[assistantStyles.row, styles.header]}>
      <View>
        <AssistantButton
          title={t('drawer_icon')}
          label={t('drawer_title')}
          style={styles.menu}
          titleStyle={styles.menuIcon}
          onPress={onSidebar}
        />
        <Badge
          corner
          testID="pending-invitations-badge"
          name="pending_invitations_count"
          count={state.sidebar?.invitations.length}
        />
      </View>
      <View style={assistantStyles.fill}>
        <View style={assistantStyles.row}>
          <Text role="heading" style={assistantStyles.title}>
            {t('title')}
          </Text>
          <QuotaInline quota={state.quota} />
        </View>
        <Text numberOfLines={1} style={assistantStyles.small}>
          {t('subtitle')}
        </Text>
      </View>
      <AssistantButton
        title="字号"
        label={`字号：对话字体大小，当前${size}`}
        style={styles.word}
        onPress={onFontSize}
      />
      <AssistantButton title={t('collapse')} style={styles.word} onPress={onClose} />
    </View>
  );
}

/**
 * `clearCircle` is handed over without its object, so it must keep working when it isn't called as
 * a method of `assistantRuntime`. `circle.kind` serves as a translation key, so a new kind needs a
 * text of its own.
 */
export function CircleHeader({ circle }: { circle: AssistantCircle }) {
  const { t } = useAssistant();
  return (
    <View style={[assistantStyles.row, styles.header]}>
      <AssistantButton title={t('back_chat')} onPress={assistantRuntime.clearCircle} />
      <View style={assistantStyles.fill}>
        <Text role="heading" numberOfLines={1} style={assistantStyles.title}>
          {circle.title}
        </Text>
        <Text style={assistantStyles.small}>{t('circle_subtitle', { type: t(circle.kind) })}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  header: { gap: 12, paddingHorizontal: 15, paddingTop: 12, paddingBottom: 10 },
  menu: { width: 44, borderRadius: 10, backgroundColor: colors.own },
  menuIcon: { fontSize: 20, lineHeight: 26, color: colors.mainText },
  word: { minWidth: 44 },
});
