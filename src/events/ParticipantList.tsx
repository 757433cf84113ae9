/*
 * Shows the rows that belong to an event or a club. The caller supplies the request and the look
 * of a row, while usePagedList asks for the pages, 15 rows at a time.
 */
import type { ReactElement } from 'react';
import nobody from '../image/visitor_empty_holder.png';
import type { ParamsOf } from '../shell/navigation';
import type { Id } from '../shell/routeParams';
import type { ListBody, PageQuery, RequestAction } from '../store/request';
import { RefreshList } from '../ui/lists/RefreshList';
import { usePagedList } from '../ui/lists/usePagedList';
import { RowLine } from '../ui/Separator';

interface ParticipantListProps<Row> {
  of: ParamsOf<'EventAllUsers'>;
  /**
   * For a club, isEvent is undefined and id is the club's, so a request can tell the two cases
   * apart.
   */
  request: (isEvent: unknown, id: Id, params: PageQuery) => RequestAction<ListBody<Row>>;
  noMoreTitle: string;
  renderItem: (row: { item: Row }) => ReactElement;
}

/** A list of members or projects that belong to an event or a club. */
export function ParticipantList<Row>({ of, request, noMoreTitle, renderItem }: ParticipantListProps<Row>) {
  const { eventId, groupId, paginate } = of;
  const { listProps } = usePagedList<ListBody<Row>>((page) =>
    request(eventId, eventId ?? groupId ?? '', { paginate: { page, per: 15 } }),
  );
  // The props after the spread replace those of usePagedList. Without paginate the list ends after
  // its first page, unless that page failed.
  return (
    <RefreshList
      {...listProps}
      noMore={listProps.noMore || (!paginate && !listProps.error)}
      refreshControl={undefined}
      emptyImage={nobody}
      noMoreTitle={noMoreTitle}
      ItemSeparatorComponent={RowLine}
      renderItem={renderItem}
    />
  );
}
