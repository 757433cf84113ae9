/*
 * Sets the header title and leaves the list to ParticipantList, which gets the whole route params
 * to tell it whose projects to show. This screen adds the request, the closing line and a row that
 * opens the project's detail page.
 */
import { type ScreenProps, useHeader } from '../shell/navigation';
import { fetchAllIdeasList } from '../store/actions/eventActions';
import { IdeaListItem } from '../ui/cards/IdeaListItem';
import { ParticipantList } from './ParticipantList';

/** The projects registered for an event, or those of a club. */
export default function EventAllIdeas({ navigation, route }: ScreenProps<'EventAllIdeas'>) {
  const { title = '全部项目' } = route.params;
  useHeader({ title });
  return (
    <ParticipantList
      of={route.params}
      request={fetchAllIdeasList}
      noMoreTitle="- 已显示全部报名项目 -"
      renderItem={({ item }) => (
        <IdeaListItem
          itemData={item}
          onPress={() => navigation.navigate('IdeaDetail', { ideaId: item.id })}
        />
      )}
    />
  );
}
