/*
 * Connects a list of events with the app: it opens the pages that belong to a row, and it passes
 * changes from the store on to the owner of the list, which keeps the rows itself.
 */
import { DropDownHolder } from '../shell/DropDownHolder';
import type { Navigation } from '../shell/navigation';
import { useLastChange } from '../shell/useLastChange';
import type { EventListRecord } from '../store/records/event';
import { withEventChange } from '../store/reducers/eventRows';

type Rows = EventListRecord[];

/**
 * Returns the handlers for the rows of a list of events, and applies changes made on other pages to the list.
 */
export function useEventRows(
  navigation: Navigation,
  update: (change: (rows: Rows) => Rows) => void,
  reload: () => void,
) {
  // A change without an id can't be matched to a row, so the whole list is loaded again.
  useLastChange(
    ({ Event }) => Event.eventChange,
    (change) => (change.id === undefined ? reload() : update((rows) => withEventChange(rows, change))),
  );
  return ({ id, one_pager: pictures }: EventListRecord) => ({
    onPress() {
      // An empty list of pictures counts as none and leads to EventDetail.
      if (pictures?.length) return navigation.navigate('ImageEvent', { eventId: id });
      const callBack = () => DropDownHolder.showSuccess('', '活动已经成功删除');
      navigation.navigate('EventDetail', { eventId: id, callBack });
    },
    onEdit: () => navigation.navigate('AddEditEvent', { event_id: id }),
    onScanner: () => navigation.navigate('Scanner', { eventId: id }),
  });
}
