/*
 * Shows the member's projects and listings page by page, in one of two modes. With `showEdit` a
 * tap on a project opens its details and a publish button follows the list; without it the tap
 * chooses the project for the page that opened this one. Listings open their own page in both
 * modes and take the callback along. The publish button depends on the profile in the store, which
 * is requested once when the screen opens.
 */
import { StyleSheet, Text, View } from 'react-native';
import noProjects from '../image/ownIdeas_empty_holder.png';
import { alert, confirm } from '../platform/dialogs';
import { DropDownHolder } from '../shell/DropDownHolder';
import { NotificationHandler } from '../shell/NotificationHandler';
import type { Navigation, ScreenProps } from '../shell/navigation';
import { useAppSelector, useSend } from '../shell/store';
import { useLastChange } from '../shell/useLastChange';
import { useOnce } from '../shell/useOnce';
import { fetchProfileData, fetchProfileIdeas, retopIdea } from '../store/actions/profileActions';
import type { MyIdeaRecord } from '../store/records/idea';
import { ownIdeas } from '../store/reducers/profileLists';
import { themeConstants } from '../theme';
import { IdeaListItem } from '../ui/cards/IdeaListItem';
import { RecruitListItem } from '../ui/cards/RecruitListItem';
import { useOwnListing } from '../ui/cards/useOwnListing';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { RefreshList } from '../ui/lists/RefreshList';
import { useStoredList } from '../ui/lists/useStoredList';
import { Separator } from '../ui/Separator';
import { useMembershipStart } from '../ui/useMembershipStart';

/** The member's own projects and listings: to manage them, or to choose one for another page. */
export default function MyIdea({ navigation, route }: ScreenProps<'MyIdea'>) {
  const { showEdit = false, callBack, pid } = route.params;
  const send = useSend();
  // `pid` goes out with the first page only, because spreading false or undefined adds no field.
  // With pid 7, page 1 sends the paging and pid 7, while page 2 sends just the paging.
  const { listProps, refresh } = useStoredList('Profile', ownIdeas, (page) =>
    fetchProfileIdeas({ paginate: { page, per: 10 }, ...(page === 1 && pid && { pid }) }),
  );
  useLastChange(({ Profile }) => Profile.publications, refresh);
  useMembershipStart(refresh);
  const listingActions = useOwnListing(navigation);
  useOnce(() => send(fetchProfileData()));

  async function retop(id: number) {
    // A failed request comes back as a result with `error` set, so the success message has to wait
    // for this check.
    if (!(await send(retopIdea(id))).error) DropDownHolder.showSuccess('', '项目已被刷新至前排');
  }

  // The callback is optional. It runs before the page closes, so the caller has the id and title
  // by the time it shows again.
  function handOver({ id, title }: MyIdeaRecord) {
    callBack?.(id, title);
    navigation.goBack();
  }

  // The order of the tests matters. The status comes first, so a pending project ends in a notice
  // and never reaches the caller. `showAlert` comes before `forZTC`, so with both set a confirmed
  // project is handed over and BusCheckIn doesn't open. `replace` takes this list off the stack,
  // so going back from BusCheckIn skips it.
  function choose(idea: MyIdeaRecord) {
    if (idea.status !== 'accepted') alert('', '当前项目还没有通过审核，请选择其他项目', [{ text: '知道了' }]);
    else if (route.params.showAlert) confirm(`确定要投递${idea.title}项目吗?`, '确定', () => handOver(idea));
    else if (route.params.forZTC) navigation.replace('BusCheckIn', { ideaId: idea.id });
    else handOver(idea);
  }

  // The same element serves the empty list and the footer. While choosing, the member therefore
  // sees it only if there are no projects.
  const publish = <Publish navigation={navigation} />;
  return (
    <RefreshList
      {...listProps}
      emptyImage={noProjects}
      emptyButton={publish}
      noMoreTitle="- 已显示全部项目 -"
      ListFooterComponent={showEdit ? publish : undefined}
      ItemSeparatorComponent={Gap}
      renderItem={({ item }) =>
        item.project ? (
          <RecruitListItem
            itemData={item}
            isMine
            {...listingActions(item)}
            onPress={() => navigation.navigate('RecruitDetail', { recruitId: item.id, callBack })}
          />
        ) : (
          <IdeaListItem
            itemData={item}
            isMyIdea
            showEdit={showEdit}
            isRetoppable={item.retoppable}
            isRetopping={item.retopping}
            onPress={() => (showEdit ? navigation.navigate('IdeaDetail', { ideaId: item.id }) : choose(item))}
            onEdit={(itemId) => navigation.navigate('EditIdea', { itemId })}
            onRetop={retop}
            onHint={() =>
              NotificationHandler.handleNotification({
                redirect: item.redirect,
                navigator: navigation,
                currentRoute: 'Profile',
              })
            }
          />
        )
      }
    />
  );
}

/** Opens the publish menu, or the page where the member gets what publishing requires. */
function Publish({ navigation }: { navigation: Navigation }) {
  // An empty or missing text means that the member may publish.
  const refusal = useAppSelector(({ Profile }) => Profile.ideaAlertText);
  const verified = useAppSelector(({ Profile }) => Profile.profile?.user?.zhima_verified);
  const isVip = useAppSelector(({ Profile }) => Profile.profile?.user?.is_vip);
  // Without a refusal the compose menu opens. With one, a verified member goes to Elite and an
  // unverified member to the verification list.
  const go = () => {
    if (!refusal) navigation.push('SelectComposeType', { type: 'idea' });
    else if (verified) navigation.navigate('Elite', { fromMyIdea: true, entry: 'projects' });
    else navigation.navigate('VerificationList');
  };
  // A refused member who is both verified and a VIP sees the text alone, since neither of the two
  // pages would get them any further.
  return (
    <View style={styles.publish}>
      {refusal ? <Text style={styles.refusal}>{refusal}</Text> : null}
      {refusal && verified && isVip ? null : (
        <SubmitButton title={refusal ? (verified ? '立刻开通' : '立刻认证') : '+ 发布项目'} onPress={go} />
      )}
    </View>
  );
}

/**
 * Defined outside the component so that its identity stays the same between renders; an inline
 * component would make React mount the separators again.
 */
const Gap = () => <Separator />;

const styles = StyleSheet.create({
  publish: { paddingHorizontal: 30, paddingVertical: 40, gap: 15 },
  refusal: {
    fontSize: themeConstants.SMALLTITLE_FONT,
    lineHeight: 20,
    color: themeConstants.TEXT_COLOR,
    textAlign: 'center',
  },
});
