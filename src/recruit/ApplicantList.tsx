/*
 * Shows applicants page by page under the questions they answered, and offers their table for
 * sharing. The caller supplies the request, so the same list serves different sources. The first
 * page has a double role: it carries the questions and the exported file, and its arrival triggers
 * `onSeen`. The header button therefore depends on that page having loaded.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import nobody from '../image/visitor_empty_holder.png';
import { actionSheet, alert } from '../platform/dialogs';
import { FRIEND, UMShareModule } from '../platform/UMShareModule';
import { chatParams, introduceToChat } from '../shell/chatContact';
import { type Navigation, useHeader } from '../shell/navigation';
import type { ApplicantListBody } from '../store/records/idea';
import type { PageQuery, RequestAction } from '../store/request';
import { palette, themeConstants } from '../theme';
import { RefreshList } from '../ui/lists/RefreshList';
import { usePagedList } from '../ui/lists/usePagedList';
import { useMembershipStart } from '../ui/useMembershipStart';
import { ApplicantItem } from './ApplicantItem';

interface ApplicantListProps {
  title?: string;
  /**
   * Called with the paging query, and returns the action that fetches that page.
   */
  request: (page: PageQuery) => RequestAction<ApplicantListBody>;
  /** Called when the first page has loaded: the member has then seen the new applicants. */
  onSeen: () => void;
  navigation: Navigation;
}

/** The applicants for a listing or group of the member's, with a link to a table of them all. */
export function ApplicantList({ title, request, onSeen, navigation }: ApplicantListProps) {
  // Ten applicants are asked for at a time.
  const applicants = usePagedList((page) => request({ paginate: { page, per: 10 } }));
  const { first, refresh } = applicants;
  useMembershipStart(refresh);
  useHeader({ title, button: { title: '导出表格', onPress: () => exportTable(first?.exported_file) } });
  // An effect event reads the latest `onSeen`, so a parent that passes a new function on each
  // render doesn't make the effect run again.
  const seen = useEffectEvent(onSeen);
  // Runs again when `first` becomes another object, and does nothing until there is one.
  useEffect(() => {
    if (first) seen();
  }, [first]);

  return (
    <RefreshList
      {...applicants.listProps}
      refreshControl={undefined}
      renderItem={({ item }) => (
        <ApplicantItem
          itemData={item}
          onPress={() => navigation.navigate('HomeDetail', { userId: item.id, isVip: item.is_vip })}
          onChat={() => {
            // The applicant is introduced to the chat before the page opens.
            introduceToChat(item);
            navigation.navigate('Chat', chatParams(item));
          }}
        />
      )}
      ListHeaderComponent={<Questions questions={first?.questions} />}
      ItemSeparatorComponent={Line}
      noMoreTitle="- 已显示全部报名表 -"
      emptyImage={nobody}
    />
  );
}

/**
 * Without a file, which is also the case before the first page arrives, the member sees the
 * message about permission instead of the share sheet.
 */
function exportTable(file: ApplicantListBody['exported_file']) {
  if (!file) return alert('', '此权限未开通!', [{ text: '知道了' }]);
  actionSheet({ title: '分享到', options: ['微信好友', '取消'], cancelButtonIndex: 1 }, (index) => {
    // Index 0 is the WeChat friend; the cancel button has index 1 and ends here.
    if (index !== 0) return;
    const { title, icon, url, description, alert: reason } = file;
    // A file that comes with an alert isn't shared: its reason is shown in place of the share.
    if (reason) alert(reason.title, reason.description, [{ text: '好的' }]);
    else UMShareModule.share(title, icon, url, description, FRIEND);
  });
}

/**
 * Questions are numbered from 1 and run together in one text: ['A', 'B'] becomes '1 A;2 B;'. The
 * default covers the time before the first page.
 */
const Questions = ({ questions = [] }: { questions?: readonly string[] }) => (
  <View style={styles.head}>
    <View style={styles.box}>
      <Text style={styles.boxTitle}>问卷内容</Text>
      <Text style={styles.questions}>
        {questions.map((question, index) => `${index + 1} ${question};`).join('')}
      </Text>
    </View>
    <Text style={styles.caption}>已提交的报名</Text>
  </View>
);

const Line = () => <View style={styles.line} />;

const { DIVISION_BACK_COLOR, SELECTABLE_BACK_COLOR, TEXT_COLOR } = themeConstants;
const styles = StyleSheet.create({
  head: { paddingHorizontal: 15, paddingTop: 10 },
  box: { padding: 14, borderRadius: 5, backgroundColor: SELECTABLE_BACK_COLOR },
  boxTitle: { fontSize: 14, lineHeight: 20, fontWeight: 'bold', color: TEXT_COLOR },
  questions: { marginTop: 4, fontSize: 13, lineHeight: 18, color: palette.inkSoft },
  caption: { marginTop: 20, fontSize: 13, lineHeight: 18, color: palette.caption },
  line: { height: 1, backgroundColor: DIVISION_BACK_COLOR },
});
