import { useState } from 'react';
import { StyleSheet } from 'react-native';
import nothing from '../image/own_listing_empty_holder.png';
import { type ScreenProps, useHeader } from '../shell/navigation';
import { useAppSelector, useSend } from '../shell/store';
import { useOnce } from '../shell/useOnce';
import { fetchMyRecruitList } from '../store/actions/recruitActions';
import { RecruitListItem } from '../ui/cards/RecruitListItem';
import { useOwnListing } from '../ui/cards/useOwnListing';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { RefreshList } from '../ui/lists/RefreshList';
import { Separator } from '../ui/Separator';

/** The member's own quick-recruit listings. */
export default function MyRecruit({ navigation, route }: ScreenProps<'MyRecruit'>) {
  const send = useSend();
  const data = useAppSelector(({ Recruit }) => Recruit.myList);
  const loading = useAppSelector(({ Recruit }) => Recruit.myLoading);
  const noMore = useAppSelector(({ Recruit }) => Recruit.myNoMore);
  const error = useAppSelector(({ Recruit }) => Recruit.myError);
  const page = useAppSelector(({ Recruit }) => Recruit.myMeta.current_page) ?? 0;
  const [loaded, setLoaded] = useState(data.length > 0);

  const load = (next: number) => send(fetchMyRecruitList({ paginate: { page: next, per: 10 } }));
  const reload = () => load(1).then(() => setLoaded(true));
  useOnce(() => void reload());

  const controls = useOwnListing(navigation, reload);
  const add = () => navigation.navigate('ComposeRecruit', { isFromList: true });
  useHeader({ button: { title: '+新增入驻', onPress: add } });

  return (
    <RefreshList
      data={data}
      loaded={loaded}
      loading={loading}
      noMore={noMore}
      error={error}
      onRetry={reload}
      onLoadMore={() => load(page + 1)}
      renderItem={({ item }) => (
        <RecruitListItem
          isMine
          itemData={item}
          {...controls(item)}
          onPress={() =>
            navigation.navigate('RecruitDetail', { recruitId: item.id, callBack: route.params.callBack })
          }
        />
      )}
      ItemSeparatorComponent={Separator}
      noMoreTitle="- 已显示全部 -"
      emptyImage={nothing}
      emptyButton={<SubmitButton title="申请入驻" style={styles.add} onPress={add} />}
    />
  );
}

const styles = StyleSheet.create({ add: { marginTop: 20 } });
