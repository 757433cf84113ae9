import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import logo from '../image/kinmora_launch_logo.png';
import type { ScreenProps } from '../shell/navigation';
import { Picture } from '../ui/Picture';

/** The first page of every start: the logo, until the tabs open. */
export default function Launch({ navigation }: ScreenProps) {
  useEffect(() => {
    const end = setTimeout(() => navigation.navigate('Tab'), 1000);
    return () => clearTimeout(end);
  }, [navigation]);
  return (
    <View style={styles.page}>
      <Picture source={logo} style={styles.logo} label="Kinmora" />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#f5fcff', alignItems: 'center', justifyContent: 'flex-end' },
  logo: { width: 120, height: 47, marginBottom: 45 },
});
