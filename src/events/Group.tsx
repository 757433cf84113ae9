/*
 * Shows the clubs as a paged list and opens a club's page on a tap. The rows come from the store:
 * `useStoredList` ties the `clubList` part of the event state to the function that fetches a page.
 * Each row draws its badges and its line about events from its own record and keeps no state; the
 * tap is handled by the screen, which knows the login and the navigation.
 */
import { StyleSheet, Text, View } from 'react-native';
import fire from '../image/group_place_fire.png';
import host from '../image/group_place_zhao.png';
import noCover from '../image/no_cover.png';
import { phrase } from '../shell/commonUtils/texts';
import { passes } from '../shell/gate';
import type { ScreenProps } from '../shell/navigation';
import { useAppSelector } from '../shell/store';
import { fetchGroupList } from '../store/actions/eventActions';
import type { ClubListRecord } from '../store/records/event';
import { clubList } from '../store/reducers/eventReducer';
import { palette, themeConstants } from '../theme';
import { FallbackImage } from '../ui/FallbackImage';
import { RefreshList } from '../ui/lists/RefreshList';
import { useStoredList } from '../ui/lists/useStoredList';
import { memoRow } from '../ui/memoRow';
import { Picture } from '../ui/Picture';
import { RowLine } from '../ui/Separator';
import { Touch } from '../ui/Touch';

/** The list of clubs. Each has a host who brings members and projects together. */
export default function Group({ navigation }: ScreenProps<'Group'>) {
  // Selected from the store, so that a change of the login renders the list again and the taps
  // below check the new value.
  const login = useAppSelector(({ Event }) => Event.login);
  // The list supplies the page number; each request asks for ten clubs.
  const { listProps } = useStoredList('Event', clubList, (page) =>
    fetchGroupList({ paginate: { page, per: 10 } }),
  );
  return (
    <RefreshList
      {...listProps}
      ItemSeparatorComponent={RowLine}
      renderItem={({ item }) => (
        <GroupListItem
          data={item}
          onPress={() => {
            // `passes` decides from the login whether the club may be opened. Unless it agrees,
            // this handler doesn't navigate.
            if (passes({ login }, navigation)) navigation.navigate('GroupDetail', { groupId: item.id });
          }}
        />
      )}
    />
  );
}

const GroupListItem = memoRow(function GroupListItem(props: { data: ClubListRecord; onPress: () => void }) {
  const { data } = props;
  // Two choices below depend on their order. The host's badge wins over the one for an active
  // club, so a club with both flags shows only the first. At the bottom an open registration wins
  // over the number of events, and a club with neither shows nothing there.
  return (
    <Touch dim={0.9} style={styles.row} onPress={props.onPress}>
      <View>
        <FallbackImage source={{ uri: data.cover }} alt={noCover} style={styles.cover} />
        {data.member ? <Text style={styles.joined}>已加入</Text> : null}
      </View>
      <View style={styles.texts}>
        <View style={styles.head}>
          <Text numberOfLines={1} style={styles.name}>
            {data.name}
          </Text>
          {data.host ? (
            <Picture source={host} label="召集人" />
          ) : data.active ? (
            <Picture source={fire} label="活跃" />
          ) : null}
        </View>
        <Text style={styles.text}>{phrase`${data.total_members}位创业者已加入`}</Text>
        <Text style={styles.text}>{phrase`聚集${data.total_ideas}个项目`}</Text>
        {data.rsvping ? (
          <Text style={[styles.state, styles.open]}>{'活动正在报名>'}</Text>
        ) : data.total_events > 0 ? (
          <Text style={styles.state}>{`${data.total_events}场活动`}</Text>
        ) : null}
      </View>
    </Touch>
  );
});

const { SMALLTITLE_FONT, SUBTITLE_FONT, TEXT_COLOR, WHITE_COLOR } = themeConstants;
/**
 * The texts are at least as tall as the cover, 90, so the automatic margin moves the state line to
 * the cover's lower edge. The strip for joined clubs repeats the cover's width of 80 and its
 * corner radius of 5; they have to change together.
 */
const styles = StyleSheet.create({
  row: { minHeight: 110, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 15 },
  cover: { width: 80, height: 90, borderRadius: 5 },
  joined: {
    position: 'absolute',
    bottom: 0,
    width: 80,
    borderBottomLeftRadius: 5,
    borderBottomRightRadius: 5,
    overflow: 'hidden',
    fontSize: 11,
    lineHeight: 18,
    textAlign: 'center',
    color: WHITE_COLOR,
    backgroundColor: 'rgba(31, 33, 38, 0.55)',
  },
  texts: { flex: 1, minHeight: 90, gap: 4 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  name: { flexShrink: 1, fontSize: SUBTITLE_FONT, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  text: { fontSize: SMALLTITLE_FONT, lineHeight: 18, color: palette.caption },
  state: { alignSelf: 'flex-end', marginTop: 'auto', fontSize: 12, lineHeight: 16, color: palette.caption },
  open: { color: '#e0312f' },
});
