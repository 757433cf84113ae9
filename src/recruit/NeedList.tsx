/*
 * Loads the member's profile first and then pages through the needs, because the list is enabled
 * only once there is a user. The route's parameters decide how a row behaves: in chooseMode a tap
 * returns the need through callBack, otherwise the rows lead to editing, to the interested people
 * or to the project. Changes made elsewhere are merged into the rows through useChangedNeeds.
 */
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import nothing from '../image/own_need_empty_holder.png';
import type { ScreenProps } from '../shell/navigation';
import { fetchNeedList } from '../store/actions/profileActions';
import type { JobDescriptionRecord } from '../store/records/need';
import { patchById } from '../store/slice';
import { editNeed } from '../ui/cards/editNeed';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { RefreshList } from '../ui/lists/RefreshList';
import { usePagedList } from '../ui/lists/usePagedList';
import { Separator } from '../ui/Separator';
import { useChangedNeeds } from './changedNeeds';
import { NeedListItem } from './NeedListItem';
import { useOwnProfile } from './useOwnProfile';

/** The member's own partnership needs: to manage them, or to choose one. */
export default function NeedList({ navigation, route }: ScreenProps<'NeedList'>) {
  const { pid, isEditMode, noBottom, noButton, chooseMode, callBack } = route.params;
  const { user, error, load } = useOwnProfile();
  /** `pid` tells the service where the member came from. Only the first request sends it. */
  const origin = useRef(pid);
  const needs = usePagedList(
    (page) => {
      const from = origin.current;
      origin.current = undefined;
      return fetchNeedList({ paginate: { page, per: 10 }, pid: from });
    },
    { enabled: !!user },
  );
  // The test accepts a changed need only if its user_id equals the id of the loaded profile.
  useChangedNeeds(needs.update, (need) => need.user_id === user?.id);

  function edit(need: JobDescriptionRecord) {
    const { type } = need;
    // Needs that sell, buy or offer a service have another form.
    if (type !== 'hiring' && type !== 'seeking') return editNeed(navigation, need);
    navigation.navigate('AddEntNeed', {
      mode: type,
      need,
      hideDelete: true,
      jdOptions: needs.first?.jd_options,
    });
  }
  function openInterested({ id, type, idea }: JobDescriptionRecord) {
    // Clears the alert in the rows on screen before leaving, without a request of its own.
    needs.update((rows) => patchById(rows, id, { alert: false }));
    if (type === 'seeking') navigation.navigate('HomeRegisterList', { jdId: id, isMain: true });
    else navigation.navigate('IdeaRegisterList', { jdId: id, ideaId: idea?.id, isMain: true });
  }
  function choose(need: JobDescriptionRecord) {
    // The caller gets the need before this page closes.
    callBack?.(need);
    navigation.goBack();
  }
  const add = (
    <SubmitButton
      title="添加需求"
      style={styles.add}
      onPress={() => navigation.navigate('CurrentProfile', { userId: user?.id, isVip: user?.is_vip })}
    />
  );

  // Without a profile the list never starts, so a profile error also counts as loaded; otherwise
  // the page would keep waiting. Retry then reloads the profile, and the list itself once there is
  // a user. The project link is hidden in chooseMode and also when neither noBottom nor isEditMode
  // is set: with noBottom alone, !(true || undefined) is false and the link shows.
  return (
    <RefreshList
      {...needs.listProps}
      loaded={needs.loaded || !!error}
      error={needs.error ?? error}
      onRetry={user ? needs.retry : load}
      refreshControl={undefined}
      renderItem={({ item }) => (
        <NeedListItem
          showAlert
          itemData={item}
          isEditMode={isEditMode}
          noBottom={noBottom}
          noButton={noButton}
          hideGotoIdea={chooseMode || !(noBottom || isEditMode)}
          onEdit={() => edit(item)}
          onList={() => openInterested(item)}
          onIdea={(ideaId) => chooseMode || navigation.navigate('IdeaDetail', { ideaId })}
          onPress={chooseMode && callBack ? () => choose(item) : undefined}
        />
      )}
      ItemSeparatorComponent={Separator}
      noMoreTitle="- 已显示全部需求 -"
      ListFooterComponent={
        chooseMode || !needs.data.length ? undefined : <View style={styles.foot}>{add}</View>
      }
      emptyImage={nothing}
      emptyButton={add}
    />
  );
}

const styles = StyleSheet.create({
  add: { marginTop: 20 },
  foot: { paddingTop: 10, paddingBottom: 40 },
});
