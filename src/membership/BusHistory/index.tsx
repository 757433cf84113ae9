/*
 * Puts two independently paged lists under two tabs, with the current tab as the page's only own
 * state. Each list loads ten records at a time through `usePagedList`. Pressing an application
 * leads either back to the form or on to its visitors, depending on its state.
 */
import { useState } from 'react';
import noApplications from '../../image/launch_empty_holder.png';
import noPurchases from '../../image/payment_empty_holder.png';
import { KMNativeBridge } from '../../platform/KMNativeBridge';
import type { Navigation, ScreenProps } from '../../shell/navigation';
import { fetchZTCPayList, fetchZTCUsedList } from '../../store/actions/profileActions';
import type { ThroughTrainRecord } from '../../store/records/payment';
import { TabPages } from '../../ui/bars/TabPages';
import { UnderlineTabBar } from '../../ui/bars/UnderlineTabBar';
import { RefreshList } from '../../ui/lists/RefreshList';
import { usePagedList } from '../../ui/lists/usePagedList';
import { PurchaseRecordRow } from '../PurchaseRecordRow';
import { BusRecordCard } from './BusRecordCard';

/** The member's applications for the through-train, and the tickets bought for it. */
export default function BusHistory({ navigation, route }: ScreenProps<'BusHistory'>) {
  const [tab, setTab] = useState(0);
  return (
    <TabPages
      tabs={['开通记录', '购买记录']}
      page={tab}
      onChange={setTab}
      renderTabBar={(params) => <UnderlineTabBar tabbarParams={params} currentTab={tab} />}
    >
      <Applications pid={route.params.pid} navigation={navigation} />
      <Purchases />
    </TabPages>
  );
}

function Applications({ pid, navigation }: { pid?: string; navigation: Navigation }) {
  // `pid` goes along with the first page only: page 1 sends it, page 2 and later send undefined.
  const { listProps } = usePagedList((page) =>
    fetchZTCUsedList({ paginate: { page, per: 10 }, pid: page === 1 ? pid : undefined }),
  );
  /** A refused application can be sent again. The others show their visitors. */
  function open({ id, status, description, video, access_number }: ThroughTrainRecord) {
    // The refusal is tested first, so a refused record leads to the form even if it had visitors.
    // The days aren't handed over, so the member has to choose them again. A record that is
    // neither refused nor visited does nothing, and its card has no button either.
    if (status === 'rejected') navigation.push('BusCheckIn', { description, video });
    else if (access_number > 0) navigation.navigate('BusUserList', { busId: id });
  }
  return (
    <RefreshList
      {...listProps}
      emptyImage={noApplications}
      noMoreTitle={END}
      renderItem={({ item }) => (
        <BusRecordCard
          itemData={item}
          onPress={() => open(item)}
          onVideo={() => item.video && KMNativeBridge.pushToVideoPlayerController(item.video.url)}
        />
      )}
    />
  );
}

function Purchases() {
  const { listProps } = usePagedList((page) => fetchZTCPayList({ paginate: { page, per: 10 } }));
  return (
    <RefreshList
      {...listProps}
      emptyImage={noPurchases}
      noMoreTitle={END}
      renderItem={({ item }) => <PurchaseRecordRow itemData={item} />}
    />
  );
}

/**
 * Declared below the components that use it. This works because they read it when they render,
 * after the whole module has run.
 */
const END = '- 这是我的底线 -';
