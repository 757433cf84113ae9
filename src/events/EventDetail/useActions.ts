/*
 * Turns an action entry of an event into a request, a dialog or another screen. `run` looks up the
 * handler by the entry's type. The screens opened here report back through `callBack` functions,
 * which adjust the shown event with `change` and, where needed, inform the functions in the
 * route's parameters.
 */
import { useState } from 'react';
import { confirm } from '../../platform/dialogs';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { Navigation, ParamsOf } from '../../shell/navigation';
import { useSend } from '../../shell/store';
import { removeEvent } from '../../store/actions/eventActions';
import type {
  EventActionEntry,
  EventRecord,
  EventReviewRecord,
  ReviewTagSets,
} from '../../store/records/event';
import type { ChangeEvent } from './useRegistration';

interface ActionsOptions {
  event?: EventRecord;
  given: ParamsOf<'EventDetail'>;
  change: ChangeEvent;
  quit: () => void;
  addReview: (review: EventReviewRecord) => void;
  navigation: Navigation;
}

/** Returns the handlers for the actions that the server offers on an event's page. */
export function useActions({ event, given, change, quit, addReview, navigation }: ActionsOptions) {
  // Optional functions from the route: `onUpdate` gets the record saved by an edit, `callBack`
  // runs when the event is gone, and `onRegister` runs after a check-in.
  const { eventId, onUpdate, callBack, onRegister } = given;
  const send = useSend();
  /** The tags to choose from in the open review. Undefined while none is open. */
  const [reviewing, setReviewing] = useState<ReviewTagSets>();

  const openReviewPage = (reviewId: number) =>
    navigation.navigate('ReviewEvent', {
      eventId,
      reviewId,
      callBack(review) {
        addReview(review);
        change(() => ({ button: undefined }));
      },
    });

  function leaveDeleted() {
    callBack?.();
    navigation.goBack();
  }
  // Leaves the page only if the request reports no error; otherwise the event stays open.
  async function remove() {
    if (!(await send(removeEvent(eventId))).error) leaveDeleted();
  }

  const actions: Record<EventActionEntry['type'], (entry: EventActionEntry) => void> = {
    quit,
    edit: () =>
      navigation.navigate('AddEditEvent', {
        event_id: eventId,
        callBack(saved) {
          // A call without a record means that the event no longer exists, so the page closes as
          // after a deletion.
          if (!saved) return leaveDeleted();
          change(() => saved);
          onUpdate?.(saved);
        },
      }),
    // With an id the review exists already and its page opens. Otherwise the tags come from the
    // entry, then from the event's button, then from the empty sets: undefined would keep the
    // modal closed.
    review({ review_id, tags }) {
      if (review_id) openReviewPage(review_id);
      else setReviewing(tags ?? event?.button?.tags ?? NO_TAGS);
    },
    delete: () => confirm('确定要删除此活动', '确定', () => void remove(), { destructive: true }),
    cancel: () =>
      navigation.navigate('CancelEvent', {
        eventId,
        reasons: event?.actions?.find(({ type }) => type === 'cancel')?.reasons,
        callBack() {
          DropDownHolder.showSuccess('', '取消申请已提交，请耐心等待');
          change(() => ({ actions: [] }));
        },
      }),
    checkin: ({ hint }) =>
      navigation.navigate('Scanner', {
        eventId,
        bottomTitle: hint,
        callBack() {
          DropDownHolder.showSuccess('', '已经成功签到此活动');
          onRegister?.();
          // Replaces the whole button and carries over only its tags, so the member can review at
          // once without a new fetch.
          change(({ button }) => ({
            button: { title: '评价反馈有礼', type: 'review', tags: button?.tags },
            reviewable: true,
          }));
        },
      }),
  };

  return {
    // An entry whose type has no handler is ignored.
    run: (entry: EventActionEntry) => actions[entry.type]?.(entry),
    reviewing,
    closeReview: () => setReviewing(undefined),
    openReviewPage,
  };
}

const none = { positive: [], negative: [] };
const NO_TAGS: ReviewTagSets = { event: none, venue: none };
