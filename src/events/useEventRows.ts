import { DropDownHolder } from '../shell/DropDownHolder';
import type { Navigation } from '../shell/navigation';
import type { EventListRecord } from '../store/records/event';

type Rows = EventListRecord[];

/** Where the rows of a list of events lead. What is done there shows in the rows. */
export function useEventRows(navigation: Navigation, update: (change: (rows: Rows) => Rows) => void) {
  const patch = (id: number, changes: object) =>
    update((rows) => rows.map((row) => (row.id === id ? { ...row, ...changes } : row)));
  const drop = (id: number) => update((rows) => rows.filter((row) => row.id !== id));

  return ({ id, one_pager: pictures }: EventListRecord) => ({
    onPress() {
      if (pictures?.length) return navigation.navigate('ImageEvent', { eventId: id });
      navigation.navigate('EventDetail', {
        eventId: id,
        onUpdate: (event) => patch(id, event),
        callBack() {
          DropDownHolder.showSuccess('', '活动已经成功删除');
          drop(id);
        },
        onRegister: () => patch(id, { reviewable: true, checkinable: false }),
      });
    },
    onEdit: () =>
      navigation.navigate('AddEditEvent', {
        event_id: id,
        callBack: (saved) => (saved ? patch(id, saved) : drop(id)),
      }),
    onScanner: () =>
      navigation.navigate('Scanner', {
        eventId: id,
        callBack: () => patch(id, { reviewable: true, checkinable: false }),
      }),
  });
}
