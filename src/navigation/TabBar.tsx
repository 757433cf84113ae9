import { type ComponentType, memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { member } from '../shell/member';
import type { Navigation } from '../shell/navigation';
import type { StackName } from '../shell/navigator';
import { Picture } from '../ui/Picture';
import { Touch } from '../ui/Touch';

export interface Tab {
  name: Extract<StackName, 'Home' | 'Idea' | 'VIPRoom' | 'Connection' | 'Profile'>;
  label: string;
  icon: ComponentType<{ active: boolean }>;
  /** Guests are asked to sign in instead. */
  membersOnly?: boolean;
}

interface TabBarProps {
  tabs: readonly Tab[];
  active: StackName;
  navigation: Pick<Navigation, 'navigate'>;
}

/** The floating bar on the first page of each tab. */
export const TabBar = memo(function TabBar({ tabs, active, navigation }: TabBarProps) {
  return (
    <View style={styles.bar} role="navigation">
      <View style={styles.tabs} role="tablist">
        {tabs.map(({ name, label, icon: Icon, membersOnly }) => (
          <Touch
            key={name}
            role="tab"
            selected={name === active}
            style={styles.tab}
            onPress={() => navigation.navigate(membersOnly && !member.token ? 'Signup' : name)}
          >
            <Icon active={name === active} />
            <Text style={styles.label}>{label}</Text>
          </Touch>
        ))}
      </View>
    </View>
  );
});

/** Returns the icon of a tab that has two fixed pictures, one for the current tab. */
export function tabIcon(active: number, resting: number) {
  return (props: { active: boolean }) => (
    <Picture source={props.active ? active : resting} style={styles.icon} />
  );
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 20,
    right: 20,
    bottom: 20,
    // Drawn above the pages, but rendered before them so that the Tab key reaches it first.
    zIndex: 1,
    minHeight: 58,
    paddingHorizontal: 10,
    borderRadius: 10,
    backgroundColor: 'rgba(17, 17, 17, 0.85)',
  },
  tabs: { flex: 1, flexDirection: 'row' },
  tab: { flex: 1, alignItems: 'center', paddingTop: 8, paddingBottom: 3 },
  icon: { width: 25, height: 25 },
  label: { marginTop: 4, color: '#fff', fontSize: 10, lineHeight: 14 },
});
