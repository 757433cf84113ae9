/*
 * Lists the members registered for one group or event, ten to a page, with the total count above
 * and a button to register below. The first page's body serves twice: its alert can block opening
 * members, and useRegistration takes the viewer's own registration from it. The same hook gets
 * refresh, to reload a list that lacks the viewer's new entry.
 */
import { StyleSheet, View } from 'react-native';
import nobody from '../../image/visitor_empty_holder.png';
import { alert } from '../../platform/dialogs';
import { type ScreenProps, useHeader } from '../../shell/navigation';
import { fetchSourceUserList } from '../../store/actions/homeActions';
import type { RegistrantRecord } from '../../store/records/home';
import { themeConstants } from '../../theme';
import { BottomButton } from '../../ui/bars/BottomButton';
import { RefreshList } from '../../ui/lists/RefreshList';
import { usePagedList } from '../../ui/lists/usePagedList';
import { FoundCount } from '../../ui/search/FoundCount';
import { SourceUserCard } from './SourceUserCard';
import { useRegistration } from './useRegistration';

/** The members who have joined a user group or registered for an event. */
export default function SourceList({ navigation, route }: ScreenProps<'SourceList'>) {
  const { sourceId, title = '活动报名列表', hiddenBottomButton } = route.params;
  useHeader({ title });
  const { first, meta, refresh, listProps } = usePagedList((page) =>
    fetchSourceUserList(sourceId, { paginate: { page, per: 10 } }),
  );
  // The registration is undefined until the store's copy for this source arrives, so the button
  // can appear later than the page. Its text comes from status_formatted. Only the status 'open'
  // enables it; with 'rsvped' it still shows its text but cannot be pressed.
  const { registration, register } = useRegistration(sourceId, first, refresh, navigation);

  function openMember({ user_id: userId }: RegistrantRecord) {
    // The alert belongs to the list, not to a single row: while it is there, a tap on any member
    // shows its text instead of the profile.
    if (!first?.alert) return navigation.navigate('HomeDetail', { userId });
    alert(first.alert.title, first.alert.description, [{ text: '知道了' }], { cancelable: false });
  }

  return (
    <View style={styles.page}>
      <RefreshList
        {...listProps}
        emptyImage={nobody}
        noMoreTitle="- 已显示全部需求 -"
        ListHeaderComponent={
          <View style={styles.count}>
            <FoundCount count={meta?.total_count} unit="条资源待对接" />
          </View>
        }
        ItemSeparatorComponent={CardGap}
        renderItem={({ item }) => <SourceUserCard registrant={item} onPress={() => openMember(item)} />}
        style={listProps.data.length > 0 && styles.ground}
      />
      {registration?.status_formatted && !hiddenBottomButton ? (
        <BottomButton
          title={registration.status_formatted}
          disabled={registration.status !== 'open'}
          onPress={register}
        />
      ) : null}
    </View>
  );
}

/**
 * Defined outside the screen so that it stays the same component on each render. One created
 * inside would be a new type every time, and React would remount all gaps.
 */
const CardGap = () => <View style={styles.gap} />;

const styles = StyleSheet.create({
  page: { flex: 1 },
  ground: { backgroundColor: themeConstants.SELECTABLE_BACK_COLOR },
  count: { paddingBottom: 12 },
  gap: { height: 12 },
});
