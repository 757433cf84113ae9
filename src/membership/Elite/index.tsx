/*
 * Loads one centre's products and page, joins them with the profile from the store, and picks the
 * layout. The selection and the actions are worked out once in `centre` and given to either
 * layout. Memberships use `ConfiguredPage` once the profile and a page of schema 1 are there,
 * `Waiting` while something still loads, and `SectionedPage` otherwise; top cards go straight to
 * the last.
 */
import { useState } from 'react';
import type { ScreenProps } from '../../shell/navigation';
import { useAppSelector, useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { fetchEliteStatic, fetchProfileData } from '../../store/actions/profileActions';
import { listOf } from '../../store/request';
import { useAnswer } from '../../ui/useAnswer';
import { useRenewal } from '../../ui/useRenewal';
import { ConfiguredPage } from './ConfiguredPage';
import { SectionedPage } from './SectionedPage';
import { Waiting } from './Waiting';

const TOP_CARDS = 'user_top_card';

/** The centre that sells memberships, or the one for top cards. */
export default function Elite({ navigation, route }: ScreenProps<'Elite'>) {
  const { version, entry = 'profile', pid, fromMyIdea } = route.params;
  const send = useSend();
  // Any key counts, whatever its value. Only empty parameters ask for 'short'; with just a `pid`,
  // `version` goes out undefined.
  const opened = Object.keys(route.params).length > 0;
  const { answer, loading, view } = useAnswer(() =>
    fetchEliteStatic({ version: opened ? version : 'short', pid, membership_schema: 1 }),
  );
  const profile = useAppSelector(({ Profile }) => Profile.profile);
  const profileLoading = useAppSelector(({ Profile }) => Profile.profileLoading);
  const profileError = useAppSelector(({ Profile }) => Profile.profileError);
  // Keeps the name and not the product, so the choice still holds after a new answer.
  const [chosen, setChosen] = useState<string>();

  const topCards = version === TOP_CARDS;
  const loadProfile = () => {
    if (!profile) send(fetchProfileData());
  };
  /** The profile says how long the member's card stays at the top. */
  const renewTime = () => {
    if (topCards && profile?.remaining_top_time) send(fetchProfileData());
  };
  // At most one of the two sends a request: the first needs a missing profile, the second a
  // present one.
  useOnce(() => {
    loadProfile();
    renewTime();
  });
  useRenewal(renewTime);

  const products = listOf(answer?.products);
  // Takes the member's choice, else the first product that can be bought, else the first of all.
  // If the first of two is unselectable, the second is selected; if both are, the first shows with
  // a disabled button.
  const selected =
    products.find(({ product }) => product === chosen) ??
    products.find(({ unselectable }) => !unselectable) ??
    products[0];
  const centre = {
    products,
    selected,
    onSelect: setChosen,
    onBuy() {
      // Pictures in the sections call this too, and they are not disabled along with the button.
      if (!selected?.product || selected.unselectable) return;
      navigation.navigate('BusTicket', { product_name: selected.product, vipPage: true, fromMyIdea });
    },
    onBack: navigation.goBack,
    onHistory: () => navigation.navigate('EliteHistory', topCards ? { version } : {}),
  };

  const page = answer?.membership_page;
  // Tested before `Waiting`, so a page that can already be shown stays during another load.
  if (!topCards && profile && page?.schema_version === 1) {
    return <ConfiguredPage {...centre} page={page} entry={entry} loading={loading} onRetry={view.onRetry} />;
  }
  if (!topCards && (view.loading || (!profile && profileLoading))) {
    return <Waiting onBack={centre.onBack} />;
  }
  return (
    <SectionedPage
      {...centre}
      profile={profile}
      data={answer?.data}
      topCards={topCards}
      navigation={navigation}
      view={{
        loading: view.loading || (!profile && profileLoading),
        loaded: view.loaded && !!profile,
        error: view.error ?? (profile ? undefined : profileError),
        // Repeats both loads; `loadProfile` does nothing if the profile is there.
        onRetry() {
          view.onRetry();
          loadProfile();
        },
      }}
    />
  );
}
