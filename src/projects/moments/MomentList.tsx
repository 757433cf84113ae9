/*
 * Renders a scrolling diary of moments with a fading date header, a way to write a new entry and a
 * picture viewer. Rows come page by page from usePagedList, while the fields that arrive beside
 * them go into about and decide whether the member may write or delete. Writing happens on the
 * EventRegister screen, and the writing flag spans that visit so that the list knows when a new
 * moment is its own. The scroll position reaches the header through one Animated.Value, so
 * scrolling needs no render for each event.
 */
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, Text, View } from 'react-native';
import plusIcon from '../../image/small_plus.png';
import { alert, confirm } from '../../platform/dialogs';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { NotificationHandler } from '../../shell/NotificationHandler';
import type { ScreenProps } from '../../shell/navigation';
import { useSend } from '../../shell/store';
import { deleteMoment, fetchMomentList } from '../../store/actions/momentActions';
import type { MomentListBody, MomentRecord } from '../../store/records/moment';
import { palette, themeConstants } from '../../theme';
import { MomentDayRow } from '../../ui/cards/MomentDayRow';
import { SubmitButton } from '../../ui/forms/SubmitButton';
import { RefreshList } from '../../ui/lists/RefreshList';
import { usePagedList } from '../../ui/lists/usePagedList';
import { Picture } from '../../ui/Picture';
import { PictureViewer, type Viewed } from '../../ui/pictures/PictureViewer';
import { RowLine } from '../../ui/Separator';
import { Touch } from '../../ui/Touch';
import { useMembershipStart } from '../../ui/useMembershipStart';
import { useMomentChanges } from './useMomentChanges';

/** The moments of one member, project or listing, shown as a diary. */
export default function MomentList({ navigation, route }: ScreenProps<'MomentList'>) {
  // State keeps the params of the first render. callBack therefore stays the same function, and
  // the effect that calls it does not run again merely because the route object has changed.
  const [{ user_id, momentable, momentables, callBack }] = useState(route.params);
  const send = useSend();
  /** The latest answer, for its fields beside the moments. */
  const [about, setAbout] = useState<MomentListBody>({});
  // Five moments are asked for per page. The body given to onAnswer replaces about as a whole and
  // is not merged into it.
  const { listProps, refresh, update } = usePagedList(
    (page) => fetchMomentList({ paginate: { page, per: 5 }, momentable, momentables, user_id }),
    { onAnswer: (body: MomentListBody) => setAbout(body) },
  );
  const { loaded } = listProps;
  // callBack is optional and runs after the render in which loaded has become true, not on mount.
  useEffect(() => {
    if (loaded) callBack?.();
  }, [loaded, callBack]);
  useMembershipStart(refresh);
  const [writing, setWriting] = useState(false);
  // The second argument decides whether a new moment enters this list: it does only while writing
  // is true. A moment created elsewhere at another time is not added here.
  useMomentChanges(update, () => writing);
  const [viewed, setViewed] = useState<Viewed>();
  const [offset] = useState(() => new Animated.Value(0));
  // Until an answer brings can_update it is undefined, and ?? turns that into true. An explicit
  // false stays false and takes away the header, the button of the empty list and the delete
  // action of the rows.
  const mayUpdate = about.can_update ?? true;

  // Sets the flag before leaving, because the predicate given to useMomentChanges reads it while
  // the form is open. The callback handed to the form clears it again. The form fields come from
  // the latest answer.
  function write() {
    setWriting(true);
    navigation.navigate('EventRegister', {
      type: 'moment',
      form: about.form,
      form_data: about.form_data,
      instruction: '该动态为您项目的状态更新',
      callBack: () => setWriting(false),
    });
  }
  // A truthy create_moment_alert stops the member here with a message and no navigation. It may be
  // a plain string or an object, in which case its title is shown.
  function writeUnlessHeldBack() {
    const reason = about.create_moment_alert;
    if (reason) alert(null, typeof reason === 'string' ? reason : reason.title, [{ text: '知道了' }]);
    else write();
  }
  // Only sends the deletion after the member has confirmed; it does not touch the rows itself.
  const remove = (id: number) =>
    confirm('确定要删除此动态？', '删除', () => void send(deleteMoment(id)), {
      title: '提示',
      destructive: true,
    });

  // onDelete is passed only if the list may be updated and the moment does not forbid it. A
  // missing can_delete counts as permission: with mayUpdate true, undefined gives a delete action
  // and false gives none.
  const renderItem = ({ item }: { item: MomentRecord }) => (
    <View style={styles.row}>
      <MomentDayRow
        itemId={item.id}
        month={item.month}
        day={item.day}
        text={item.text ?? ''}
        images={item.images}
        attached_link_text={item.attached_link?.text}
        onPress={(index) => setViewed({ images: item.images, index, text: item.text })}
        onAttachedLink={() =>
          NotificationHandler.handleNotification({
            redirect: item.attached_link?.redirect,
            navigator: navigation,
            currentRoute: 'Home',
          })
        }
        onDelete={mayUpdate && item.can_delete !== false ? remove : undefined}
      />
    </View>
  );

  return (
    <View style={styles.page}>
      <RefreshList
        {...listProps}
        renderItem={renderItem}
        ItemSeparatorComponent={RowLine}
        noMoreTitle="- 已显示全部 -"
        onScroll={({ nativeEvent }) => offset.setValue(nativeEvent.contentOffset.y)}
        ListHeaderComponent={mayUpdate ? <Today offset={offset} onWrite={writeUnlessHeldBack} /> : null}
        noDataText="还没有发过动态"
        emptyButton={
          mayUpdate ? (
            <>
              <Text style={styles.call}>{about.call_for_moment}</Text>
              <SubmitButton title="发布动态" onPress={write} />
            </>
          ) : undefined
        }
      />
      <PictureViewer viewed={viewed} onClose={() => setViewed(undefined)} />
    </View>
  );
}

/** The date above the member's own diary. It fades out while the list is scrolled. */
function Today({ offset, onWrite }: { offset: Animated.Value; onWrite: () => void }) {
  // On a screen 400 wide the fade ends at 240, so a scroll of 120 gives an opacity of 0.5.
  // Clamping keeps the value at 1 when the list is pulled below its top and at 0 further down.
  const opacity = offset.interpolate({
    inputRange: [0, 0.6 * screenWidth],
    outputRange: [1, 0],
    extrapolate: 'clamp',
  });
  return (
    <Animated.View style={[styles.today, { opacity }]}>
      <Text role="heading" aria-level={2} style={styles.word}>
        今天
      </Text>
      <Touch style={styles.write} onPress={onWrite}>
        <View style={styles.plus}>
          <Picture source={plusIcon} />
        </View>
        <Text style={styles.writeText}>发布最新动态</Text>
      </Touch>
    </Animated.View>
  );
}

const { BLUE_BACK_COLOR, MAIN_COLOR, SUNTEXT_FONT, TEXT_COLOR, TITLE_FONT, WHITE_COLOR } = themeConstants;
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: WHITE_COLOR },
  row: { paddingHorizontal: 15, paddingTop: 20, paddingBottom: 10 },
  call: {
    marginBottom: 20,
    paddingHorizontal: 40,
    fontSize: SUNTEXT_FONT,
    lineHeight: 22,
    textAlign: 'center',
    color: palette.caption,
  },
  today: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 15, paddingVertical: 12 },
  word: { width: 70, fontSize: TITLE_FONT, lineHeight: 26, fontWeight: 'bold', color: TEXT_COLOR },
  write: { height: 44, flexDirection: 'row', alignItems: 'center', gap: 10 },
  plus: {
    width: 32,
    height: 32,
    borderRadius: 5,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: BLUE_BACK_COLOR,
  },
  writeText: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: MAIN_COLOR },
});
