/*
 * Collects a text, days and an optional video for one application and shows the text on a live
 * preview card. The store supplies the booking data and the projects, while the member's input
 * lives in local state, partly prefilled from the route. Other screens hand their results back
 * through callbacks: the list of needs replaces the text, and the calendar replaces the days. On
 * submit, the current values go as one draft to `apply`, which checks them, asks for confirmation,
 * uploads a new video, and then either sends the application or opens the ticket checkout.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, Text, View } from 'react-native';
import videoTile from '../../image/train_video.png';
import stored from '../../image/upload_video_done.png';
import play from '../../image/zuzuduvazu_play_acc.png';
import { ImagePickerManager } from '../../platform/ImagePickerManager';
import { KMNativeBridge } from '../../platform/KMNativeBridge';
import type { PickedVideo } from '../../platform/types';
import type { ScreenProps } from '../../shell/navigation';
import type { Id } from '../../shell/routeParams';
import { useAppSelector } from '../../shell/store';
import { fetchZTCData } from '../../store/actions/profileActions';
import { palette, themeConstants } from '../../theme';
import { TagsView } from '../../ui/cards/TagsView';
import { FormPage } from '../../ui/forms/FormPage';
import { SubmitButton } from '../../ui/forms/SubmitButton';
import { UploadThumbnail } from '../../ui/forms/UploadThumbnail';
import { useUnsaved } from '../../ui/forms/useUnsaved';
import { LoadingErrorView } from '../../ui/LoadingErrorView';
import { Picture } from '../../ui/Picture';
import { Separator } from '../../ui/Separator';
import { StaticCell } from '../../ui/StaticCell';
import { TextButton } from '../../ui/TextButton';
import { useAnswer } from '../../ui/useAnswer';
import { canKeep } from '../Calendar/days';
import { type BusCard, BusCardPreview } from './BusCardPreview';
import { useApply } from './useApply';

/** The application for days on the through-train, which promotes the member or one of their projects. */
export default function BusCheckIn({ navigation, route }: ScreenProps<'BusCheckIn'>) {
  // A refused application is reopened with its description and video. Both only seed the state
  // below, so later edits don't touch the params.
  const { ideaId, description = '', video } = route.params;
  const { view } = useAnswer(fetchZTCData);
  const booking = useAppSelector(({ Profile }) => Profile.ZTCCardDateTicket);
  const [text, setText] = useState(description);
  const [chosen, setChosen] = useState<readonly string[]>([]);
  // Kept as state and not read from the params, so that the member can remove the video of the
  // earlier application.
  const [earlier, setEarlier] = useState(video);
  const [picked, setPicked] = useState<PickedVideo>();
  const { busy, apply } = useApply(navigation);
  // Another member may have booked a day since.
  const days = chosen.filter((day) => !booking || canKeep(day, booking));
  // A prefilled text doesn't count as a change until it differs from the one the page was opened
  // with.
  useUnsaved(text !== description || days.length > 0 || !!picked, navigation);
  // Called without an id too, because hooks must run in the same order on each render. It then
  // finds no project.
  const project = useProjectCard(ideaId);
  // With an id, a project that isn't found leaves `card` undefined, and the form stays hidden. It
  // doesn't fall back to the member's card, which would promote the wrong thing.
  const card = ideaId === undefined ? booking?.user : project;

  const chooseNeed = () => {
    Keyboard.dismiss();
    navigation.navigate('NeedList', {
      noBottom: true,
      isEditMode: false,
      chooseMode: true,
      // Replaces all that was typed. The text must stay a string, because `problemOf` and
      // `requestBody` call `trim` on it.
      callBack: (need) => setText(need.description ?? ''),
    });
  };
  const chooseVideo = () =>
    ImagePickerManager.launchImageLibrary({ mediaType: 'video', durationLimit: 20 }, (answer) => {
      // An answer without an address leaves the former choice as it was. The limit given to the
      // picker isn't the last word: `problemOf` checks duration and size again before anything is
      // uploaded.
      if (answer.url) setPicked(answer as PickedVideo);
    });

  // A new video goes before the earlier one, as in `useApply`, so the member plays the one that
  // will be sent.
  const film = picked?.url ?? earlier?.url;
  // A new video without an image must not borrow the earlier cover. `cover` is then undefined
  // although `film` is set, and the thumbnail shows the `stored` picture instead.
  const cover = picked ? picked.image : earlier?.cover;
  // `booking` and `card` are tested again inside, because the children are built before
  // `LoadingErrorView` can decide whether to show them. The calendar and `apply` get the filtered
  // `days`, not `chosen`, so a day that was lost is neither preselected nor sent. The link for
  // importing a need depends on `has_jd`, which a project's card doesn't have.
  return (
    <LoadingErrorView {...view} loaded={!!(booking && card)}>
      {booking && card ? (
        <FormPage contentStyle={styles.page}>
          <View style={styles.heading}>
            <Text role="heading" aria-level={2} style={styles.title}>
              展示效果预览
            </Text>
            {card.has_jd ? (
              <TextButton title="导入合伙需求" titleStyle={styles.link} hitSlop={11} onPress={chooseNeed} />
            ) : null}
          </View>
          <BusCardPreview
            data={card}
            description={text}
            isIdeaBus={ideaId !== undefined}
            onChange={setText}
          />
          <StaticCell
            title="展示时间"
            tail={days.length ? `已选择${days.length}天` : '请选择'}
            tailStyle={days.length > 0 && styles.picked}
            hasAccessory
            staticCellStyle={styles.days}
            onPress={() => navigation.navigate('Calendar', { selectedDates: days, callBack: setChosen })}
          />
          <TagsView tags={days} tagStyle={styles.day} tagsStyle={styles.chosen} />
          <View style={styles.gap}>
            <Separator />
          </View>
          <Text style={styles.subtitle}>产品或创始人介绍视频(可选)</Text>
          <Text style={styles.hint}>20秒以内大小不超过5M，审核通过后可在首页直通车一同展示</Text>
          <View>
            <UploadThumbnail
              label="介绍视频"
              image={film && !cover ? stored : undefined}
              imageURI={cover}
              uploader={videoTile}
              imageStyle={styles.tile}
              onPress={() => (film ? KMNativeBridge.pushToVideoPlayerController(film) : chooseVideo())}
              onClose={() => {
                // Both are cleared together. If `earlier` stayed, the old video would reappear in
                // the thumbnail and be sent. With neither left, the next press opens the picker
                // instead of the player.
                setPicked(undefined);
                setEarlier(undefined);
              }}
            />
            {cover ? <Picture source={play} style={styles.play} /> : null}
          </View>
          {booking.tickets > 0 ? (
            <Text style={styles.tickets}>
              您当前有{booking.tickets}张可用车票，可抵扣{booking.tickets}天直通车
            </Text>
          ) : null}
          <SubmitButton
            title="确认提交"
            busy={busy}
            style={styles.submit}
            onPress={() => apply({ text, days, ideaId, picked, earlier })}
          />
        </FormPage>
      ) : null}
    </LoadingErrorView>
  );
}

/**
 * Returns one of the member's own projects in the shape of a member's card. Their list has been loaded before.
 */
function useProjectCard(ideaId?: Id): BusCard | undefined {
  const projects = useAppSelector(({ Profile }) => Profile.ideaList);
  // Compared as strings, so that the id 20001 matches whether it is a number or a text.
  const project = projects.find((one) => String(one.id) === String(ideaId));
  // The list also contains listings.
  if (!project || project.project) return undefined;
  const { cover, title, city, investment, team_members, skills = [] } = project;
  // The project's facts take the place of the member's role: '上海', '50万' and 3 become '上海 | 50万 |
  // 3'.
  return { avatar: cover, name: title, status_role: [city, investment, team_members].join(' | '), skills };
}

const { BLUE_BACK_COLOR, MAIN_COLOR, TEXT_COLOR } = themeConstants;
/**
 * `gap` has a margin of -15 to cancel the page's padding, so that the separator reaches both
 * edges. `play` ignores touches, so that a press on it reaches the thumbnail below.
 */
const styles = StyleSheet.create({
  page: { paddingHorizontal: 15 },
  heading: {
    minHeight: 44,
    marginTop: 4,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  title: { fontSize: 16, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  link: { fontSize: 14, lineHeight: 20, color: MAIN_COLOR },
  days: { height: 56, marginTop: 10 },
  picked: { color: TEXT_COLOR },
  chosen: { marginBottom: 15 },
  day: { color: MAIN_COLOR, backgroundColor: BLUE_BACK_COLOR },
  gap: { marginHorizontal: -15, marginBottom: 18 },
  subtitle: { fontSize: 15, lineHeight: 22, color: TEXT_COLOR },
  hint: { marginTop: 2, fontSize: 12, lineHeight: 16, color: palette.caption },
  tile: { borderRadius: 5 },
  play: { position: 'absolute', alignSelf: 'center', bottom: 58, pointerEvents: 'none' },
  tickets: { marginTop: 25, fontSize: 13, lineHeight: 18, color: palette.inkSoft, textAlign: 'center' },
  submit: { marginTop: 20 },
});
