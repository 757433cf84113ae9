/*
 * Shows announcements page by page, follows one when it is pressed, and lets the member delete
 * several at once. Deletion has two stages: while `selecting` is on, confirmed ids gather in
 * `removed` and only hide their rows; `finish` then drops these rows from the loaded pages and
 * sends the ids in one request. Rows and paging belong to usePagedList, and `removed` is a filter
 * laid over them.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import redDot from '../image/need_red.png';
import closeIcon from '../image/system_close_icon.png';
import { alert } from '../platform/dialogs';
import { NotificationHandler } from '../shell/NotificationHandler';
import { type ScreenProps, useHeader } from '../shell/navigation';
import { useSend } from '../shell/store';
import { fetchSystemMessageList, removeSysMessage } from '../store/actions/connectionActions';
import type { SystemNotificationRecord } from '../store/records/connection';
import { palette, themeConstants } from '../theme';
import { ImageButton } from '../ui/ImageButton';
import { RefreshList } from '../ui/lists/RefreshList';
import { usePagedList } from '../ui/lists/usePagedList';
import { memoRow } from '../ui/memoRow';
import { Picture } from '../ui/Picture';
import { Touch } from '../ui/Touch';
import { useCountersAfter } from '../ui/useCountersAfter';

/** The announcements of the service. */
export default function SystemMessage({ navigation, route }: ScreenProps<'SystemMessage'>) {
  const send = useSend();
  // Sends the same `pid` with every page and asks for 10 announcements each time.
  const { first, noMore, update, refresh, listProps } = usePagedList((page) =>
    fetchSystemMessageList({ paginate: { page, per: 10 }, pid: route.params.pid }),
  );
  useCountersAfter(first);

  const [selecting, setSelecting] = useState(false);
  /** Announcements removed from the list, which "完成" deletes on the service. */
  const [removed, setRemoved] = useState<number[]>([]);
  const isLeft = ({ id }: SystemNotificationRecord) => !removed.includes(id);

  // The rows have to leave the loaded pages when `removed` is emptied, or they would show up
  // again, as the filter no longer hides them. After setRemoved, `removed` is still the array of
  // this render, so the request gets all the chosen ids.
  async function finish() {
    setSelecting(false);
    if (removed.length === 0) return;
    update((rows) => rows.filter(isLeft));
    setRemoved([]);
    // With 10 to a page, deleting 2 of the first 10 moves the former 11 and 12 onto page 1, so
    // asking for page 2 next would skip them. Without further pages nothing can be skipped, and no
    // reload is needed.
    const { error } = await send(removeSysMessage(removed));
    // Loads the list again, because the following announcements have moved up.
    if (!error && !noMore) refresh();
  }
  const done = { title: '完成', filled: true, onPress: finish };
  const select = { title: '批量删除', onPress: () => setSelecting(true) };
  // While selecting, the button stays even when the last row is hidden, because `finish` must
  // still be reachable. Otherwise it appears only if there are rows to select.
  useHeader({ button: selecting ? done : listProps.data.length ? select : undefined });

  // Changes neither the service nor the loaded pages; it only adds the id to the latest `removed`.
  // Leaving the page before "完成" therefore deletes nothing.
  const remove = ({ id }: SystemNotificationRecord) =>
    alert('', '确定要删除此系统消息？', [
      { text: '取消', style: 'cancel' },
      { text: '删除', style: 'destructive', onPress: () => setRemoved((ids) => [...ids, id]) },
    ]);
  const follow = ({ redirect }: SystemNotificationRecord) =>
    NotificationHandler.handleNotification({ redirect, navigator: navigation, currentRoute: 'Connection' });

  return (
    <RefreshList
      {...listProps}
      data={listProps.data.filter(isLeft)}
      noMoreTitle="- 已显示全部通知 -"
      style={styles.list}
      renderItem={({ item }) => (
        <SystemMessageItem
          notice={item}
          selecting={selecting}
          onPress={() => follow(item)}
          onClose={() => remove(item)}
        />
      )}
    />
  );
}

/** Splits a text at the parts between underscores. Every second part is bold. */
export const boldRuns = (text: string) => text.split(/_(\S+)_/);

interface SystemMessageItemProps {
  notice: SystemNotificationRecord;
  selecting: boolean;
  onPress: () => void;
  onClose: () => void;
}

/**
 * While selecting, the card is disabled, so a press doesn't follow the announcement. The delete
 * button lies outside the card and isn't affected.
 */
const SystemMessageItem = memoRow(function SystemMessageItem(props: SystemMessageItemProps) {
  const { title, description, viewed, created_at: time } = props.notice;
  return (
    <View style={styles.item}>
      <Text style={styles.time}>{time}</Text>
      <Touch disabled={props.selecting} style={styles.card} onPress={props.onPress}>
        <View style={styles.heading}>
          <Text style={[styles.title, viewed && styles.viewed]}>{title}</Text>
          {viewed ? null : <Picture source={redDot} label="未读" />}
        </View>
        {description ? (
          <Text allowFontScaling={false} style={styles.description}>
            {boldRuns(description).map((run, index) =>
              index % 2 ? (
                // biome-ignore lint/suspicious/noArrayIndexKey: the pieces never change places
                <Text key={index} style={styles.bold}>
                  {run}
                </Text>
              ) : (
                run
              ),
            )}
          </Text>
        ) : null}
      </Touch>
      {props.selecting ? (
        <ImageButton
          image={closeIcon}
          label={`删除：${title}`}
          buttonStyle={styles.close}
          imageStyle={styles.closeIcon}
          onPress={props.onClose}
        />
      ) : null}
    </View>
  );
});

const { DIVISION_BACK_COLOR, MINITEXT_FONT, SUBTITLE_FONT, SUNTEXT_FONT, TEXT_COLOR, WHITE_COLOR } =
  themeConstants;
/**
 * `close` is placed from the edge of `item`. The card begins 15 inside that edge, so `right: 25`
 * leaves 10, and the icon, 25 wide, reaches 35 into the card. The heading's content ends 15 + 25 =
 * 40 from the card's edge, so a long title stays clear of the icon.
 */
const styles = StyleSheet.create({
  list: { backgroundColor: DIVISION_BACK_COLOR },
  item: { paddingTop: 20, paddingHorizontal: 15, gap: 10 },
  time: {
    alignSelf: 'center',
    paddingHorizontal: 10,
    borderRadius: 10,
    overflow: 'hidden',
    fontSize: MINITEXT_FONT,
    lineHeight: 20,
    color: palette.inkSoft,
    backgroundColor: palette.unchosen,
  },
  card: { padding: 15, gap: 8, borderRadius: 10, backgroundColor: WHITE_COLOR },
  heading: { paddingRight: 25, flexDirection: 'row', alignItems: 'center', gap: 6 },
  title: { flexShrink: 1, fontSize: SUBTITLE_FONT, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  viewed: { color: palette.inkSoft },
  description: { fontSize: SUNTEXT_FONT, lineHeight: 22, color: palette.inkSoft },
  bold: { fontWeight: 'bold' },
  close: { position: 'absolute', top: 60, right: 25 },
  closeIcon: { width: 25, height: 25 },
});
