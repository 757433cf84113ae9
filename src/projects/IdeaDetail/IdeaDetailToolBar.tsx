/*
 * Offers three actions on a project: edit for the owner or report for others, follow or unfollow,
 * and comment. The follow state is read from the record and not kept here, so the button changes
 * when the record does.
 */
import { StyleSheet, View } from 'react-native';
import commentIcon from '../../image/tool_comment.png';
import editIcon from '../../image/tool_edit.png';
import followIcon from '../../image/tool_follow.png';
import followedIcon from '../../image/tool_follow_selected.png';
import reportIcon from '../../image/tool_report.png';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { Navigation } from '../../shell/navigation';
import { useSend } from '../../shell/store';
import { followIdea, unfollowIdea } from '../../store/actions/ideaActions';
import type { IdeaDetailRecord } from '../../store/records/idea';
import { themeConstants } from '../../theme';
import { Tool } from '../../ui/bars/Tool';
import { useBusy } from '../../ui/forms/useBusy';
import { reportOnce } from '../../ui/reportOnce';

export const PROJECT_REPORT_REASONS = [
  '项目信息虚假',
  '夸大事实，不恰当内容诱导',
  '存在欺诈骗钱的嫌疑',
  '存在广告／色情／违法等不适当内容',
];

interface IdeaDetailToolBarProps {
  data: IdeaDetailRecord;
  navigation: Navigation;
  onComment: () => void;
}

/** The bar with actions at the foot of a project's page. */
export function IdeaDetailToolBar({ data, navigation, onComment }: IdeaDetailToolBarProps) {
  const { detail, follow_status: followed, own_idea: own } = data;
  // A missing count is 0. The number is shown once the member or anyone else follows: not followed
  // with 0 gives the bare `关注`, not followed with 3 gives `3人关注`.
  const { id, followers_count: followers = 0 } = detail;
  const send = useSend();
  // Only the follow button shows as busy while the request runs; the other tools don't look at it.
  const [following, run] = useBusy();

  // `followed` is the value from the render that was pressed, so the request and the message agree
  // even if the record changes during the wait.
  async function follow() {
    const { error } = await send(followed ? unfollowIdea(id) : followIdea(id));
    if (!error) DropDownHolder.showSuccess('', followed ? '已经成功取消关注' : '已经成功关注此项目');
  }

  // The navigation is passed as a function, so opening the page is left to `reportOnce`, which
  // also gets the record's flag.
  const report = () =>
    reportOnce(data.user_flagged, () =>
      navigation.navigate('IdeaReport', { reports: PROJECT_REPORT_REASONS, ideaId: id }),
    );

  return (
    <View style={styles.bar}>
      {own ? (
        <Tool
          wide
          title="编辑"
          icon={editIcon}
          onPress={() => navigation.navigate('EditIdea', { itemId: id })}
        />
      ) : (
        <Tool wide title="举报" icon={reportIcon} onPress={report} />
      )}
      <Tool
        wide
        title={followed || followers > 0 ? `${followers}人关注` : '关注'}
        icon={followed ? followedIcon : followIcon}
        busy={following}
        onPress={() => run(follow)}
      />
      <Tool wide title="评论" icon={commentIcon} onPress={onComment} />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    height: 54,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-around',
    borderTopWidth: 1,
    borderTopColor: themeConstants.LINE_BORDER_COLOR,
    backgroundColor: themeConstants.WHITE_COLOR,
  },
});
