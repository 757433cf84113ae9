/*
 * Shows up to three paged lists as tabs, each kept in the store and fetched ten rows at a time.
 * Until the first list has loaded, only a spinner is drawn; its first answer also supplies the tab
 * titles and an optional question about hiring. Rows check `passes` before they navigate, with the
 * login state and, for projects, the alert that belongs to their list. The partner and agent lists
 * mix projects with collections, which `ProjectRow` tells apart.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { alert } from '../../platform/dialogs';
import { KMNativeBridge } from '../../platform/KMNativeBridge';
import { passes } from '../../shell/gate';
import { member } from '../../shell/member';
import type { Navigation, ScreenProps } from '../../shell/navigation';
import { useAppSelector } from '../../shell/store';
import { fetchIdeaList, fetchIdeaRecList, fetchScalingIdeaList } from '../../store/actions/ideaActions';
import type { GlobalAlert } from '../../store/records/common';
import type { IdeaCollectionRecord, IdeaListRecord } from '../../store/records/idea';
import { ideaLists } from '../../store/reducers/ideaReducer';
import { SearchTabBar } from '../../ui/bars/SearchTabBar';
import { TAB_BAR_SPACE, TabBarFade } from '../../ui/bars/TabBarFade';
import { TabPages } from '../../ui/bars/TabPages';
import { IdeaListItem } from '../../ui/cards/IdeaListItem';
import { RecruitListItem } from '../../ui/cards/RecruitListItem';
import { LoginFooter } from '../../ui/lists/LoginFooter';
import { RefreshList } from '../../ui/lists/RefreshList';
import { useStoredList } from '../../ui/lists/useStoredList';
import { Separator } from '../../ui/Separator';
import { Spinner } from '../../ui/Spinner';
import { usePageVisits } from '../../ui/usePageVisits';
import { IdeaCollectionItem } from './IdeaCollectionItem';
import { PublishButton } from './PublishButton';

/**
 * Used as a whole when there is no first answer. A title missing from an answer isn't filled in
 * from here; its tab is left out instead.
 */
const TITLES = { tab0Title: '快招募', tab1Title: '找合伙', tab2Title: '找代理' };
const PAGE = 'IdeasPage';

const pageOf = (page: number) => ({ paginate: { page, per: 10 } });

/** The tab of projects: quick-recruit listings, projects that look for partners, and those that look for agents. */
export default function Idea({ navigation }: ScreenProps<'Idea'>) {
  const login = useAppSelector(({ Idea }) => !!Idea.login);
  // Each list of projects has its own alert: this one gates the partner rows, `hotAlert` the agent
  // rows.
  const partnersAlert = useAppSelector(({ Idea }) => Idea.alert);
  const agentsAlert = useAppSelector(({ Idea }) => Idea.hotAlert);
  // Counts within the tabs that remain, not the three possible ones: with only the second title
  // empty, 1 means the agents.
  const [tab, setTab] = useState(0);

  const listings = useStoredList('Idea', ideaLists.listings, (page) =>
    fetchIdeaRecList({ ...pageOf(page), rank: 'recommend' }),
  );
  // The second argument is false for page 1 and true from page 2 on, here and for the agents
  // below.
  const partners = useStoredList('Idea', ideaLists.partners, (page) =>
    fetchIdeaList({ ...pageOf(page), show_collection: true, collection_channel: 'partner' }, page > 1),
  );
  const agents = useStoredList('Idea', ideaLists.agents, (page) =>
    fetchScalingIdeaList({ ...pageOf(page), show_collection: true, collection_channel: 'agency' }, page > 1),
  );

  usePageVisits(navigation, PAGE);

  // Titles and question come from the first answer. A refresh doesn't change them, so it doesn't ask again.
  const [first, setFirst] = useState(listings.first);
  // Setting state while rendering makes React render this component again at once, before its
  // children. The `!first` test stops that after one time; without it each render would start
  // another.
  if (!first && listings.first) setFirst(listings.first);
  const question = first?.alertTextOnHiring;
  useEffect(() => {
    // An empty or missing text asks nothing. The same text on later renders doesn't run the effect
    // again.
    if (!question) return;
    const publish = () =>
      navigation.navigate('Profile', { screen: 'SelectComposeType', params: { type: 'jd' } });
    alert('', question, [
      { text: '暂时不招募', style: 'cancel' },
      { text: '发布招募', onPress: publish },
    ]);
  }, [question, navigation]);

  // The hooks stand above this return, as React needs them to run in the same order on each
  // render.
  if (!listings.listProps.loaded) {
    return (
      <View style={styles.loading}>
        <Spinner />
      </View>
    );
  }

  // A guest sees only the first page of each list, with a link to the sign-up below.
  const shared = {
    ItemSeparatorComponent: Gap,
    ListFooterComponent: login ? null : <LoginFooter onPress={() => navigation.navigate('Signup')} />,
    contentContainerStyle: styles.content,
  };
  // True for a guest even if the service has more rows, so the list is told to stop after its
  // first page.
  const ended = ({ listProps }: { listProps: { noMore: boolean } }) => listProps.noMore || !login;
  const { tab0Title, tab1Title, tab2Title } = first ?? TITLES;
  const pages = [
    {
      title: tab0Title,
      page: (
        <RefreshList
          {...listings.listProps}
          {...shared}
          noMore={ended(listings)}
          renderItem={({ item }) => (
            <RecruitListItem
              itemData={item}
              onPress={() => {
                // Recruit rows are gated by the login alone; the two alerts apply to projects.
                if (passes({ login }, navigation))
                  navigation.navigate('RecruitDetail', { recruitId: item.id });
              }}
              onVideo={() => item.video && KMNativeBridge.pushToVideoPlayerController(item.video)}
            />
          )}
        />
      ),
    },
    {
      title: tab1Title,
      page: (
        <RefreshList
          {...partners.listProps}
          {...shared}
          noMore={ended(partners)}
          renderItem={({ item }) => (
            <ProjectRow row={item} gate={{ login, alert: partnersAlert }} navigation={navigation} />
          )}
        />
      ),
    },
    {
      title: tab2Title,
      page: (
        <RefreshList
          {...agents.listProps}
          {...shared}
          noMore={ended(agents)}
          renderItem={({ item }) => (
            <ProjectRow row={item} gate={{ login, alert: agentsAlert }} navigation={navigation} />
          )}
        />
      ),
    },
    // The service leaves a tab out by sending an empty title.
  ].filter(({ title }) => title);

  return (
    <View style={styles.page}>
      {member.token ? <PublishButton navigation={navigation} /> : null}
      <TabPages
        tabs={pages.map(({ title }) => title ?? '')}
        page={tab}
        onChange={setTab}
        renderTabBar={(params) => (
          <SearchTabBar
            tabbarParams={params}
            currentTab={tab}
            tabbarWidth={66}
            tabbarShift={6}
            searchEnabled
            placeholder="元宇宙"
            onSearch={() => {
              if (passes({ login }, navigation)) navigation.navigate('SearchIdea');
            }}
          />
        )}
      >
        {pages.map(({ page }) => page)}
      </TabPages>
      <TabBarFade />
    </View>
  );
}

interface ProjectRowProps {
  row: IdeaListRecord | IdeaCollectionRecord;
  gate: { login: boolean; alert?: GlobalAlert };
  navigation: Navigation;
}

/**
 * Draws either kind of row and opens its page. The same `type` test picks the card and the target,
 * so a new kind of row must be added in both places.
 */
function ProjectRow({ row, gate, navigation }: ProjectRowProps) {
  const open = () => {
    // Checked on the press, so a row that may not be opened still shows its content.
    if (!passes(gate, navigation)) return;
    // A collection passes its title along, as its page takes the header from the route.
    if (row.type === 'collection')
      navigation.navigate('IdeaCollection', { collectionId: row.id, title: row.title });
    else navigation.navigate('IdeaDetail', { ideaId: row.id });
  };
  return row.type === 'collection' ? (
    <IdeaCollectionItem itemData={row} onPress={open} />
  ) : (
    <IdeaListItem itemData={row} showComments onPress={open} />
  );
}

/**
 * Stands outside the component so that its identity stays the same; a function made in each render
 * would remount the separators.
 */
const Gap = () => <Separator />;

const styles = StyleSheet.create({
  page: { flex: 1 },
  loading: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  content: { paddingBottom: TAB_BAR_SPACE },
});
