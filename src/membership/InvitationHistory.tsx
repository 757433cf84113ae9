/*
 * Shows two lists side by side in tabs, invitations and redemptions, both drawn with the same row.
 * The selected tab's index is the only state held here; it drives the pages and the underline of
 * the tab bar. Each list pages through its own requests, ten records at a time, and passes its
 * list props straight to RefreshList, so the two don't share loading state or position.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import noRedemptions from '../image/exchange_empty_holder.png';
import noInvitations from '../image/invitation_empty_holder.png';
import noAvatar from '../image/no_avatar.png';
import { fetchInvitations, fetchRedeems } from '../store/actions/missionActions';
import type { InvitationRecord, RedemptionRecord } from '../store/records/mission';
import { palette, themeConstants } from '../theme';
import { TabPages } from '../ui/bars/TabPages';
import { UnderlineTabBar } from '../ui/bars/UnderlineTabBar';
import { FallbackImage } from '../ui/FallbackImage';
import { RefreshList } from '../ui/lists/RefreshList';
import { usePagedList } from '../ui/lists/usePagedList';
import { memoRow } from '../ui/memoRow';

/** The friends whom the member has invited, and the rewards for the points. */
export default function InvitationHistory() {
  // An index into the tab titles, with 0 for invitations. The children of TabPages have to stay in
  // the same order as the titles, since nothing else ties a title to its page.
  const [tab, setTab] = useState(0);
  return (
    <TabPages
      tabs={['邀请记录', '兑换记录']}
      page={tab}
      onChange={setTab}
      renderTabBar={(params) => <UnderlineTabBar tabbarParams={params} currentTab={tab} />}
    >
      <Invitations />
      <Redemptions />
    </TabPages>
  );
}

function Invitations() {
  const { listProps } = usePagedList((page) => fetchInvitations({ paginate: { page, per: 10 } }));
  return (
    <RefreshList
      {...listProps}
      emptyImage={noInvitations}
      noMoreTitle="- 已显示全部邀请记录 -"
      renderItem={({ item }) => <InvitationRecordItem title={item.name} itemData={item} showAvatar />}
    />
  );
}

function Redemptions() {
  const { listProps } = usePagedList((page) => fetchRedeems({ paginate: { page, per: 10 } }));
  return (
    <RefreshList
      {...listProps}
      emptyImage={noRedemptions}
      noMoreTitle="- 已显示全部兑换记录 -"
      renderItem={({ item }) => <InvitationRecordItem title={item.title} itemData={item} />}
    />
  );
}

/**
 * The title is passed separately because the two record types keep it in different fields: name
 * for an invitation, title for a redemption. The other texts have the same field names in both.
 */
interface InvitationRecordItemProps {
  title: string;
  itemData: InvitationRecord | RedemptionRecord;
  showAvatar?: boolean;
}

const InvitationRecordItem = memoRow(function InvitationRecordItem(props: InvitationRecordItemProps) {
  const { title, itemData, showAvatar } = props;
  // Only one member of the union declares an avatar, so the check narrows the type before the
  // field is read. Whether an image appears depends on showAvatar alone: an invitation without an
  // avatar still gets a FallbackImage, with noAvatar as its alternative.
  const avatar = 'avatar' in itemData ? itemData.avatar : undefined;
  return (
    <View style={styles.row}>
      {showAvatar ? <FallbackImage source={{ uri: avatar }} alt={noAvatar} style={styles.avatar} /> : null}
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        <Text style={styles.time}>{itemData.created_at_formatted}</Text>
      </View>
      <Text style={styles.status}>{itemData.status_formatted}</Text>
    </View>
  );
});

/**
 * An avatar of 40 and two lines of text (22 + 2 + 16 = 40) need the same height, and with the
 * padding of 24 both stay below 72. So rows with and without an avatar are equally high.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 72,
    marginHorizontal: 15,
    paddingVertical: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderBottomWidth: 1,
    borderBottomColor: themeConstants.DIVISION_BACK_COLOR,
  },
  avatar: { width: 40, height: 40, borderRadius: 20 },
  words: { flex: 1 },
  title: { fontSize: 15, lineHeight: 22, color: themeConstants.TEXT_COLOR },
  time: { marginTop: 2, fontSize: 12, lineHeight: 16, color: palette.caption },
  status: { maxWidth: '55%', fontSize: 13, lineHeight: 18, color: palette.inkSoft, textAlign: 'right' },
});
