import type { ScreenProps } from '../shell/navigation';
import { RefreshList } from '../ui/lists/RefreshList';
import { IntroductionSentItem } from './ContactHistory/IntroductionSentItem';

/** The speed contacts sent to one receiver. The page before passes them as a parameter. */
export default function HomeContactHistory({ route }: ScreenProps<'HomeContactHistory'>) {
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
