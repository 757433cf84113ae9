import type { ScreenProps } from '../shell/navigation';
import { ConversationList } from './ConversationList';

/** The list of chats as a page of its own, for links that lead to it. */
export default function Conversation({ navigation }: ScreenProps<'Conversation'>) {
  return <ConversationList navigation={navigation} />;
}
