/*
 * Shows the pictures of an event below each other at the full screen width, followed by a link to
 * the list of registrants if the event has a text for it. The event comes from the store, and
 * useOwnRecord requests it when the page first gets the focus, or later if the store no longer
 * holds it. The button below the pictures carries the event's status as its title and leads to
 * registration.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { screenWidth } from '../shell/commonUtils/metrics';
import type { ScreenProps } from '../shell/navigation';
import { useAppSelector, useSend } from '../shell/store';
import { fetchImageEventDetail } from '../store/actions/eventActions';
import { heldEvent } from '../store/reducers/eventReducer';
import { themeConstants } from '../theme';
import { BottomButton } from '../ui/bars/BottomButton';
import { LoadingErrorView } from '../ui/LoadingErrorView';
import { TextButton } from '../ui/TextButton';
import { useOwnRecord } from '../ui/useOwnRecord';
import { WidePicture } from '../ui/WidePicture';

/** An event that consists of pictures, with a button to register. */
export default function ImageEvent({ navigation, route }: ScreenProps<'ImageEvent'>) {
  const { eventId, pid } = route.params;
  const send = useSend();
  // Registration form and checkout use the event in the store, so this page must show the same one.
  const event = useAppSelector(heldEvent(eventId));
  // The store has one loading flag and one error for event details, along with the id they belong
  // to. Both ids are compared as text, so the number 12 and a '12' from a link count as the same
  // event.
  const asked = useAppSelector(({ Event }) => String(Event.detailId) === String(eventId));
  const loading = useAppSelector(({ Event }) => asked && Event.detailLoading);
  // An error that belongs to another event is ignored. Otherwise it would remove the button here,
  // although this event is complete.
  const error = useAppSelector(({ Event }) => (asked ? Event.detailError : undefined));
  const load = () => void send(fetchImageEventDetail(eventId, pid));
  useOwnRecord(event, load, navigation);
  // Loading is only reported while there is no event, so a reload doesn't replace pictures that
  // are already visible. The button needs an event without an error, and it is disabled once the
  // status is 'rsvped'.
  return (
    <View style={styles.page}>
      <LoadingErrorView loading={loading && !event} loaded={!!event} error={error} onRetry={load}>
        <ScrollView style={styles.page}>
          {event?.one_pager?.map((uri) => (
            <WidePicture key={uri} uri={uri} width={screenWidth} />
          ))}
          {event?.registered_total_message ? (
            <TextButton
              title={event.registered_total_message}
              titleStyle={styles.link}
              buttonStyle={styles.registrants}
              hitSlop={11}
              onPress={() =>
                navigation.navigate('SourceList', { sourceId: event.id, hiddenBottomButton: true })
              }
            />
          ) : null}
        </ScrollView>
      </LoadingErrorView>
      {event && !error ? (
        <BottomButton
          title={event.status_formatted}
          disabled={event.status === 'rsvped'}
          onPress={() => navigation.navigate('EventRegister')}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.WHITE_COLOR },
  registrants: { alignSelf: 'center', marginVertical: 20 },
  link: { fontSize: themeConstants.SUNTEXT_FONT, lineHeight: 22, color: themeConstants.MAIN_COLOR },
});
