/*
 * Lists notifications about votes and comments and lets the member clear them in bulk. Removal has
 * two stages: in selection mode each confirmed deletion only adds an id to ids, which hides the
 * row at once, and leaving the mode sends all collected ids in one request. The visible rows are
 * thus the loaded ones minus ids, and the header button is derived from the same filter. After a
 * successful request the rows also leave the paged list itself.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import closeIcon from '../../image/ignore_close.png';
import noAvatar from '../../image/no_avatar.png';
import downIcon from '../../image/vote_down.png';
import upIcon from '../../image/vote_up.png';
import { confirm } from '../../platform/dialogs';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { phrase } from '../../shell/commonUtils/texts';
import { type ScreenProps, useHeader } from '../../shell/navigation';
import { useSend } from '../../shell/store';
import { archiveMomentNotifications, fetchMomentNotifications } from '../../store/actions/momentActions';
import type { MomentNotificationRecord } from '../../store/records/moment';
import { palette, themeConstants } from '../../theme';
import { FallbackImage } from '../../ui/FallbackImage';
import { RefreshList } from '../../ui/lists/RefreshList';
import { usePagedList } from '../../ui/lists/usePagedList';
import { memoRow } from '../../ui/memoRow';
import { Picture } from '../../ui/Picture';
import { RowLine } from '../../ui/Separator';
import { Touch } from '../../ui/Touch';

/** Votes and comments that others have given to the member's moments. */
export default function MomentNotificationList({ navigation, route }: ScreenProps<'MomentNotificationList'>) {
  const { pid } = route.params;
  const send = useSend();
  const { listProps, update } = usePagedList((page) =>
    fetchMomentNotifications({ paginate: { page, per: 10 }, pid }),
  );
  const [isSelectionMode, setSelectionMode] = useState(false);
  /** Notifications that the member has removed from the list. "完成" sends them to the service. */
  const [ids, setIds] = useState<number[]>([]);
  // Tells whether a row is still visible. The header, the displayed data and the clean-up after
  // archiving share this test, so they agree on what has been removed. With rows 21, 22 and 23
  // loaded and ids holding 22, the list shows 21 and 23.
  const isLeft = ({ id }: MomentNotificationRecord) => !ids.includes(id);

  // Leaves selection mode first, so the crosses vanish without waiting for the answer. With
  // nothing removed no request is made. On an error the loaded rows are not changed, though ids
  // goes on hiding them.
  async function finish() {
    setSelectionMode(false);
    if (!ids.length) return;
    const { error } = await send(archiveMomentNotifications({ ids }));
    // isLeft comes from the render in which the button was pressed, so it filters by exactly the
    // ids that were sent.
    if (!error) update((rows) => rows.filter(isLeft));
  }
  // Selection mode comes first in the choice: the button to finish must remain even when the last
  // visible row has been removed, or the collected ids could not be sent. Outside that mode the
  // button for bulk deletion needs at least one visible row.
  useHeader({
    headerTitle: '动态通知',
    button: isSelectionMode
      ? { title: '完成', filled: true, onPress: finish }
      : listProps.data.some(isLeft)
        ? { title: '批量删除', onPress: () => setSelectionMode(true) }
        : undefined,
  });

  // The dialog answers later, so the id is appended to the ids current at that moment and not to
  // those of the render that opened the dialog.
  const remove = (id: number) =>
    confirm('确定要删除此动态通知？', '删除', () => setIds((removed) => [...removed, id]), {
      destructive: true,
    });

  // The props after the spread override those from usePagedList: data becomes the filtered rows,
  // and refreshControl is switched off.
  return (
    <RefreshList
      {...listProps}
      data={listProps.data.filter(isLeft)}
      refreshControl={undefined}
      ItemSeparatorComponent={RowLine}
      noMoreTitle="- 已显示全部通知 -"
      renderItem={({ item }) => (
        <MomentNotificationItem
          data={item}
          removable={isSelectionMode}
          onAvatar={() => navigation.push('HomeDetail', { userId: item.user_id })}
          onMoment={() => {
            // A notification may come without its moment, and then the tap does nothing. Otherwise
            // the known fields go along as params, with the id repeated as momentId.
            const moment = item.moment_data;
            if (moment) navigation.push('MomentDetail', { ...moment, momentId: moment.id });
          }}
          onDelete={() => remove(item.id)}
        />
      )}
    />
  );
}

interface MomentNotificationItemProps {
  data: MomentNotificationRecord;
  /**
   * Shows the cross at the end of the row; the list sets it for all rows together while in
   * selection mode.
   */
  removable: boolean;
  onAvatar: () => void;
  onMoment: () => void;
  onDelete: () => void;
}

/**
 * Partial makes a lookup possibly undefined, which the row relies on: an action without an entry
 * here is printed as text, while upvote and downvote become a labelled icon.
 */
const VOTES: Partial<Record<string, { icon: number; label: string }>> = {
  upvote: { icon: upIcon, label: '顶了您的动态' },
  downvote: { icon: downIcon, label: '踩了您的动态' },
};

/**
 * Lays out avatar, name with action and time, and an excerpt of the moment. Since moment_data can
 * be missing, the excerpt is read with optional chaining and is then empty, while the rest of the
 * row still appears.
 */
const MomentNotificationItem = memoRow(function MomentNotificationItem(props: MomentNotificationItemProps) {
  const { avatar, name, action, created_at_friendly: time, moment_data: moment } = props.data;
  const vote = VOTES[action];
  return (
    <View style={styles.row}>
      <Touch label={`${name}的主页`} hitSlop={4} onPress={props.onAvatar}>
        <FallbackImage source={{ uri: avatar }} alt={noAvatar} style={styles.avatar} />
      </Touch>
      <View style={styles.column}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        {vote ? (
          <Picture source={vote.icon} label={vote.label} style={styles.vote} />
        ) : (
          <Text numberOfLines={1} style={styles.text}>
            {action}
          </Text>
        )}
        <Text style={styles.time}>{time}</Text>
      </View>
      <Touch label={phrase`动态：${moment?.text}`} style={styles.moment} onPress={props.onMoment}>
        <Text numberOfLines={3} style={styles.excerpt}>
          {moment?.text}
        </Text>
      </Touch>
      {props.removable ? (
        <Touch label="删除通知" hitSlop={12} onPress={props.onDelete}>
          <Picture source={closeIcon} style={styles.cross} />
        </Touch>
      ) : null}
    </View>
  );
});

const { SUBTITLE_FONT, SUNTEXT_FONT, TEXT_COLOR } = themeConstants;
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 15, paddingVertical: 12 },
  avatar: { width: 36, height: 36, borderRadius: 18 },
  column: { flex: 1, gap: 3 },
  name: { fontSize: SUBTITLE_FONT, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  vote: { width: 18, height: 18 },
  text: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: TEXT_COLOR },
  time: { fontSize: 12, lineHeight: 16, color: palette.caption },
  moment: { width: 0.18 * screenWidth },
  excerpt: { fontSize: 12, lineHeight: 17, color: palette.caption },
  cross: { width: 15, height: 15 },
});
