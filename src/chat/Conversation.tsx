import type { ScreenProps } from '../shell/navigation';
import { ConversationList } from './ConversationList';

/** The conversations alone, for links that lead to them. */
export default function Conversation({ navigation }: ScreenProps<'Conversation'>) {
  return <ConversationList navigation={navigation} />;
}
