/*
 * Leads the member through two questions, event then venue, each needing a verdict and at least
 * one tag. Both verdicts stay in local state while a strip of two tag panels slides from the first
 * to the second, and nothing is sent until the second is confirmed. The single request carries
 * both. Its answer supplies the review id, which switches the sheet from the questions to a
 * thank-you with a button for adding photos.
 */
import { useState } from 'react';
import { Animated, Easing, StyleSheet, Text, View } from 'react-native';
import thanks from '../../image/review_thanks.png';
import bad from '../../image/verdict_bad.png';
import badSelected from '../../image/verdict_bad_selected.png';
import good from '../../image/verdict_good.png';
import goodSelected from '../../image/verdict_good_selected.png';
import { motionReduced, nativeDriver } from '../../platform/motion';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { Id } from '../../shell/routeParams';
import { useSend } from '../../shell/store';
import { eventVenueReview } from '../../store/actions/eventActions';
import type { ReviewTagSets } from '../../store/records/event';
import { bodyOf } from '../../store/request';
import { themeConstants } from '../../theme';
import { CloseButton } from '../../ui/CloseButton';
import { SubmitButton } from '../../ui/forms/SubmitButton';
import { useBusy } from '../../ui/forms/useBusy';
import { Layer } from '../../ui/layers/Layer';
import { Picture } from '../../ui/Picture';
import { Touch } from '../../ui/Touch';
import { EventTagList, toggled } from '../EventTagList';
import { judged, type Verdict } from './verdict';

/**
 * The parent decides when the sheet disappears: onFinish leaves it open so that the thank-you can
 * follow.
 */
interface EventReviewModalProps {
  eventId: Id;
  /**
   * Looked up by subject name, then by 'positive' or 'negative'. A missing set leaves that subject
   * without tags, and the button stays disabled as long as none is chosen.
   */
  tags: ReviewTagSets;
  onClose: () => void;
  /** Called when the ratings are stored. */
  onFinish: (reviewId: number) => void;
  /** Called when the member wants to add pictures and text. */
  onShare: (reviewId: number) => void;
}

/**
 * The position here is the step number, and it also sets the order of the panels in the strip.
 * Each name is a key into both verdicts and tags, so the three must agree.
 */
const SUBJECTS = [
  { name: 'event', title: '您对本次活动是否满意' },
  { name: 'venue', title: '您对本次场地是否满意' },
] as const;

/**
 * Starting point of both subjects: no tags, and good undefined, meaning not judged yet. Undefined
 * differs from false, so neither face is highlighted at first. As both share this one object,
 * changes must create new ones, as judge does.
 */
const open: Verdict = { tags: [] };

/** Asks a participant to rate the event, then the place. */
export function EventReviewModal({ eventId, tags, onClose, onFinish, onShare }: EventReviewModalProps) {
  const send = useSend();
  const [step, setStep] = useState(0);
  const [verdicts, setVerdicts] = useState<Record<'event' | 'venue', Verdict>>({ event: open, venue: open });
  // Undefined while the questions are shown. The test is against undefined and not for truthiness,
  // so an id of 0 would also lead to the thank-you.
  const [reviewId, setReviewId] = useState<number>();
  // The initialiser function creates the value once; a new one on each render would lose the
  // slide's position.
  const [slide] = useState(() => new Animated.Value(0));
  const [busy, run] = useBusy();

  // Steps are only ever 0 and 1; the fallback keeps the type free of undefined.
  const { name, title } = SUBJECTS[step] ?? SUBJECTS[1];
  const verdict = verdicts[name];
  // Replaces the verdict of the subject now asked about and keeps the other, so going on to the
  // venue doesn't lose the answers about the event.
  const judge = (next: Verdict) => setVerdicts((now) => ({ ...now, [name]: next }));

  // Returns a promise that settles when the slide has ended, so useBusy covers the animation as
  // well as the request.
  const turn = () =>
    new Promise<void>((resolve) => {
      // The step changes only on arrival: title and faces keep showing the event during the slide,
      // and the venue's panel stays inert until then.
      const arrive = () => {
        setStep(1);
        resolve();
      };
      // With reduced motion the strip still has to jump to its end position. Changing the step
      // alone would leave the event's tags in view under the venue's question.
      if (motionReduced()) slide.setValue(1);
      if (motionReduced()) return arrive();
      Animated.timing(slide, {
        toValue: 1,
        duration: 300,
        easing: Easing.linear,
        useNativeDriver: nativeDriver,
      }).start(arrive);
    });

  async function submit() {
    const { event, venue } = verdicts;
    // Tags of both subjects go out as one list, the event's first. A verdict counts as good only
    // if it is exactly true.
    const answer = bodyOf(
      await send(
        eventVenueReview(eventId, {
          event_good: event.good === true,
          venue_good: venue.good === true,
          tags: [...event.tags, ...venue.tags],
        }),
      ),
    );
    // Without data the second question stays open with its choices, so the member can submit
    // again.
    if (!answer?.data) return;
    // The parent hears of the stored review before the thank-you appears, and so even if the
    // member then closes the sheet without adding photos.
    onFinish(answer.data.review_id);
    DropDownHolder.showSuccess('', '评论成功');
    setReviewId(answer.data.review_id);
  }

  const close = () => {
    // Ignores closing during the slide or the request. Both the close button and the sheet's own
    // close request come through here.
    if (!busy) onClose();
  };

  return (
    <Layer visible kind="sheet" label="评价活动" onRequestClose={close}>
      <View style={styles.panel}>
        <CloseButton onPress={close} />
        {reviewId === undefined ? (
          <>
            <Text role="heading" aria-level={2} style={styles.title}>
              {title}
            </Text>
            <View style={styles.verdicts}>
              <Face
                title="满意"
                icon={verdict.good === true ? goodSelected : good}
                chosen={verdict.good === true}
                onPress={() => judge(judged(verdict, true, tags[name]))}
              />
              <Face
                title="不满意"
                icon={verdict.good === false ? badSelected : bad}
                chosen={verdict.good === false}
                onPress={() => judge(judged(verdict, false, tags[name]))}
              />
            </View>
            <View style={styles.window}>
              <Animated.View
                style={[
                  styles.strip,
                  {
                    transform: [
                      { translateX: slide.interpolate({ inputRange: [0, 1], outputRange: [0, -WIDTH] }) },
                    ],
                  },
                ]}
              >
                {SUBJECTS.map((subject) => (
                  <View key={subject.name} inert={subject.name !== name} style={styles.tags}>
                    <EventTagList
                      isCenter
                      tags={
                        tags[subject.name]?.[verdicts[subject.name].good === false ? 'negative' : 'positive']
                      }
                      selectedTags={verdicts[subject.name].tags}
                      onPress={(tag) => judge({ ...verdict, tags: toggled(verdict.tags, tag) })}
                    />
                  </View>
                ))}
              </Animated.View>
            </View>
            <SubmitButton
              title={`下一步(${step + 1}/2)`}
              busy={busy}
              disabled={!verdict.tags.length || verdict.good === undefined}
              onPress={() => run(step === 0 ? turn : submit)}
            />
          </>
        ) : (
          <View style={styles.thanks}>
            <Picture source={thanks} style={styles.picture} />
            <Text style={styles.text}>
              感谢您对本次活动的支持！您的反馈我们已收到，是否可以分享一些活动照片或心得分享给其他合伙人呢？
            </Text>
            <SubmitButton title="上传活动照片" onPress={() => onShare(reviewId)} />
          </View>
        )}
      </View>
    </Layer>
  );
}

/**
 * The caller picks the icon to match chosen, so the two must be passed in step.
 */
interface FaceProps {
  title: string;
  icon: number;
  chosen: boolean;
  onPress: () => void;
}

/**
 * One of two radio choices. It keeps no state: the chosen flag colours the word and is exposed
 * through the radio role.
 */
const Face = ({ title, icon, chosen, onPress }: FaceProps) => (
  <Touch role="radio" checked={chosen} label={title} style={styles.face} onPress={onPress}>
    <Picture source={icon} style={styles.icon} />
    <Text style={[styles.word, chosen && styles.chosen]}>{title}</Text>
  </Touch>
);

/**
 * Width of one tag panel. On a screen of 390 it is 330: the strip is 660 wide and slides from 0 to
 * -330, which brings the second panel into the window. The component above can use it because its
 * body runs only after the module has loaded.
 */
const WIDTH = screenWidth - 60;
const { MAIN_COLOR, SMALLTITLE_FONT, TEXT_COLOR, TEXT_FONT, TITLE_FONT, WHITE_COLOR } = themeConstants;
const styles = StyleSheet.create({
  panel: {
    height: 352,
    paddingTop: 30,
    borderTopLeftRadius: 10,
    borderTopRightRadius: 10,
    backgroundColor: WHITE_COLOR,
  },
  title: { fontSize: TITLE_FONT, lineHeight: 26, fontWeight: 'bold', textAlign: 'center', color: TEXT_COLOR },
  verdicts: { marginTop: 18, flexDirection: 'row', justifyContent: 'center', gap: 56 },
  face: { alignItems: 'center', gap: 4 },
  icon: { width: 56, height: 56 },
  word: { fontSize: SMALLTITLE_FONT, lineHeight: 18, color: '#5c6173' },
  chosen: { color: MAIN_COLOR },
  // Shows two rows of tags. More of them scroll.
  window: { width: WIDTH, height: 86, marginVertical: 14, alignSelf: 'center', overflow: 'scroll' },
  strip: { flexDirection: 'row', width: 2 * WIDTH },
  tags: { width: WIDTH, alignItems: 'center' },
  thanks: { flex: 1, alignItems: 'center' },
  picture: { width: 180, height: 120 },
  text: {
    marginTop: 12,
    marginBottom: 20,
    paddingHorizontal: 50,
    fontSize: TEXT_FONT,
    lineHeight: 24,
    textAlign: 'center',
    color: TEXT_COLOR,
  },
});
