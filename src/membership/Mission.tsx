/*
 * Lists the tasks and opens the detail page of the one that is pressed. The rows come from the
 * store, while the answer to the request supplies only the loading state, the error and the retry.
 */
import { StyleSheet, Text, View } from 'react-native';
import noCover from '../image/no_cover.png';
import { screenWidth } from '../shell/commonUtils/metrics';
import type { ScreenProps } from '../shell/navigation';
import { useAppSelector } from '../shell/store';
import { fetchList } from '../store/actions/missionActions';
import type { MissionRecord } from '../store/records/mission';
import { palette, themeConstants } from '../theme';
import { Button, ButtonType } from '../ui/Button';
import { FallbackImage } from '../ui/FallbackImage';
import { RefreshList } from '../ui/lists/RefreshList';
import { memoRow } from '../ui/memoRow';
import { Separator } from '../ui/Separator';
import { Touch } from '../ui/Touch';
import { useAnswer } from '../ui/useAnswer';

/** Tasks for members, each with a reward. */
export default function Mission({ navigation, route }: ScreenProps<'Mission'>) {
  const missions = useAppSelector((state) => state.Mission.list);
  // The pid from the route is handed to the request only. The selector above doesn't filter by it,
  // so the page shows whatever list the store holds.
  const { view } = useAnswer(() => fetchList(route.params.pid));
  return (
    <RefreshList
      data={missions}
      loaded={!view.loading}
      error={view.error}
      onRetry={view.onRetry}
      noMore
      ItemSeparatorComponent={() => <Separator />}
      renderItem={({ item }) => (
        <MissionItem
          itemData={item}
          onPress={() => navigation.navigate('MissionDetail', { missionId: item.id })}
        />
      )}
    />
  );
}

/**
 * The card and its button share one handler, so the button doesn't claim the reward itself but
 * opens the same page.
 */
const MissionItem = memoRow(function MissionItem(props: { itemData: MissionRecord; onPress: () => void }) {
  const { cover, title, total_rewarded, status } = props.itemData;
  // Only the status rewarded counts as received. A task that is pending, rejected or approved
  // still reads 待领取 and keeps its button enabled. A finished one disables just the button; the
  // card can still be pressed.
  const done = status === 'rewarded';
  return (
    <View style={styles.card}>
      <Touch label={title} dim={0.9} onPress={props.onPress}>
        <FallbackImage source={{ uri: cover }} alt={noCover} style={styles.cover} />
        <View style={styles.texts}>
          <Text numberOfLines={1} style={styles.title}>
            {title}
          </Text>
          <Text style={styles.count}>{total_rewarded}位合伙人已经领取</Text>
        </View>
      </Touch>
      <Button
        type={ButtonType.primary}
        title={done ? '已领取' : '待领取'}
        disable={done}
        buttonStyle={styles.button}
        onPress={props.onPress}
      />
    </View>
  );
});

/**
 * Subtracts the card's padding of 15 on both sides. A screen 390 wide gives a cover of 360 by 180.
 */
const WIDTH = screenWidth - 30;

/**
 * The button lies over the card, outside the flow, so the texts must leave room for it. It covers
 * the strip from 15 to 85 from the card's right edge, and the texts end at 15 + 90 = 105, which
 * leaves a gap of 20.
 */
const styles = StyleSheet.create({
  card: { padding: 15 },
  cover: { width: WIDTH, height: WIDTH / 2, borderRadius: 10 },
  texts: { marginTop: 12, marginRight: 90 },
  title: { fontSize: 16, lineHeight: 22, fontWeight: 'bold', color: themeConstants.TEXT_COLOR },
  count: { fontSize: 13, lineHeight: 18, color: palette.inkSoft },
  button: { position: 'absolute', right: 15, bottom: 20, width: 70 },
});
