import type { ScreenProps } from '../shell/navigation';
import type { IntroductionRecord } from '../store/records/connection';
import { RefreshList } from '../ui/RefreshList';
import { IntroductionSentItem } from './ContactHistory/IntroductionSentItem';

/** The speed contacts that the member has sent to one receiver, handed over by the page before. */
export default function HomeContactHistory({ route }: ScreenProps<{ list?: IntroductionRecord[] }>) {
  return (
    <RefreshList
      loaded
      noMore
      data={route.params.list ?? []}
      noMoreTitle="- 已显示全部极速联系 -"
      renderItem={({ item }) => <IntroductionSentItem introduction={item} />}
    />
  );
}
