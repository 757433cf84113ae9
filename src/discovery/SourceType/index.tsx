/*
 * Lists the user groups and guards two actions, opening a group and founding one. Both first
 * require a signed-in member, then ask ownStanding for the member's current standing. What is
 * missing goes into one state, lacking, which decides which of the two modals is visible.
 * Confirming a modal leads to the page where the member can get what is missing; the action itself
 * is not resumed and has to be tapped again.
 */
import { useRef, useState } from 'react';
import { Animated, type FlatList, StyleSheet, View } from 'react-native';
import { passes } from '../../shell/gate';
import { member } from '../../shell/member';
import type { ScreenProps } from '../../shell/navigation';
import { ownStanding } from '../../shell/ownStanding';
import { useOnce } from '../../shell/useOnce';
import { fetchSourcesList } from '../../store/actions/homeActions';
import type { GroupRecord } from '../../store/records/home';
import { FloatingTextButton } from '../../ui/bars/FloatingTextButton';
import { TopButton } from '../../ui/bars/TopButton';
import { VerificationRequiredModal } from '../../ui/layers/VerificationRequiredModal';
import { VipRequiredModal } from '../../ui/layers/VipRequiredModal';
import { RefreshList } from '../../ui/lists/RefreshList';
import { usePagedList } from '../../ui/lists/usePagedList';
import { RowGap } from '../../ui/Separator';
import { CollectionHeader } from '../CollectionHeader';
import { GroupItem } from './GroupItem';

/** The list of user groups. The route's parameters are sent to the service as they are. */
export default function SourceType({ navigation, route }: ScreenProps<'SourceType'>) {
  // listProps also brings a refresh control; the list below sets it to undefined, which works only
  // because that prop follows the spread.
  const { first, listProps } = usePagedList((page) =>
    fetchSourcesList({ ...route.params, paginate: { page, per: 10 } }),
  );
  const list = useRef<FlatList<GroupRecord>>(null);
  // The state holds one Animated.Value for the life of the screen, and its initialiser runs only
  // on mount. Scrolling writes into this value, so the page does not render again for each scroll
  // event.
  const [offset] = useState(() => new Animated.Value(0));
  /** What the member needs for the action just tried. */
  const [lacking, setLacking] = useState<'realName' | 'vip'>();

  useOnce(() => {
    // A guest has no token, so no call is made for one. The result is not used here.
    if (member.token) ownStanding();
  });
  const isMember = () => passes({ login: !!member.token }, navigation);

  async function openGroup({ id, title }: GroupRecord) {
    if (!isMember()) return;
    const me = await ownStanding('zhima_verified');
    // Without an answer the tap ends quietly, since nothing is known about the member yet.
    if (!me) return;
    if (me.zhima_verified) navigation.navigate('SourceList', { sourceId: id, title });
    else setLacking('realName');
  }

  async function foundGroup() {
    if (!isMember()) return;
    const me = await ownStanding('zhima_verified', 'is_vip');
    if (!me || !first) return;
    // The order matters to a member who lacks both: the real name is asked for first, and VIP only
    // on a later try.
    if (!me.zhima_verified) return setLacking('realName');
    if (!me.is_vip) return setLacking('vip');
    // The form comes with the list's first body, and event_id takes the place of the source, where
    // openGroup uses the id of the tapped group.
    const { form, form_data, rsvp_url, event_id: sourceId } = first;
    navigation.navigate('EventRegister', { form, form_data, rsvp_url, sourceId });
  }

  const closeGate = () => setLacking(undefined);
  return (
    <View style={styles.page}>
      <CollectionHeader texts={first?.descriptions} onBack={() => navigation.goBack()} />
      <TopButton offset={offset} far={500} onPress={() => list.current?.scrollToOffset({ offset: 0 })}>
        {first ? <FloatingTextButton title="+开群" onPress={foundGroup} /> : null}
      </TopButton>
      <RefreshList
        {...listProps}
        refreshControl={undefined}
        flatRef={list}
        onScroll={({ nativeEvent }) => offset.setValue(nativeEvent.contentOffset.y)}
        noMoreTitle=" "
        ItemSeparatorComponent={RowGap}
        renderItem={({ item }) => <GroupItem group={item} onPress={() => openGroup(item)} />}
      />
      <VerificationRequiredModal
        visible={lacking === 'realName'}
        title="您还没有实名认证哦"
        description="认证会员才可以加入用户群，请先完成必要的实名认证吧！"
        onClose={closeGate}
        onConfirm={() => {
          // Clears the state before leaving; otherwise the modal would still be visible on return.
          closeGate();
          navigation.navigate('VerificationList');
        }}
      />
      <VipRequiredModal
        visible={lacking === 'vip'}
        onClose={closeGate}
        onConfirm={() => {
          closeGate();
          navigation.navigate('Elite');
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
