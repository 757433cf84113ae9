/*
 * Lists the projects of the collection given in the route, ten to a page. The header shows the
 * title that came with the navigation, so it doesn't wait for the list, and `update` is handed to
 * `useIdeaChanges` so that changes to a project can reach the rows held here.
 */
import { type ScreenProps, useHeader } from '../shell/navigation';
import { fetchCollectionList } from '../store/actions/ideaActions';
import { IdeaListItem } from '../ui/cards/IdeaListItem';
import { RefreshList } from '../ui/lists/RefreshList';
import { useIdeaChanges } from '../ui/lists/useIdeaChanges';
import { usePagedList } from '../ui/lists/usePagedList';
import { Separator } from '../ui/Separator';

/** The projects of one themed collection. */
export default function IdeaCollection({ navigation, route }: ScreenProps<'IdeaCollection'>) {
  const { collectionId, title } = route.params;
  useHeader({ title });
  const { listProps, update } = usePagedList((page) =>
    fetchCollectionList({ collection_id: collectionId, paginate: { page, per: 10 } }),
  );
  useIdeaChanges(update);
  return (
    <RefreshList
      {...listProps}
      refreshControl={undefined}
      ItemSeparatorComponent={Gap}
      noMoreTitle="- 已显示全部想项目 -"
      renderItem={({ item }) => (
        <IdeaListItem
          itemData={item}
          onPress={() => navigation.navigate('IdeaDetail', { ideaId: item.id })}
        />
      )}
    />
  );
}

/**
 * Defined once for the module, so that separators keep their identity between renders.
 */
const Gap = () => <Separator />;
