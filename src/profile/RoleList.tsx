/*
 * Lists the member's work or education and serves two purposes. In choose mode a tap selects the
 * entry and returns to the page before; otherwise it opens the verification of that entry. The
 * flag `education` steers nearly everything else: which list is read and requested, the heading,
 * the kind of row and the form for adding an entry.
 */
import { ScrollView, StyleSheet, Text } from 'react-native';
import plus from '../image/small_plus.png';
import type { ScreenProps } from '../shell/navigation';
import { useAppSelector, useSend } from '../shell/store';
import { useOnce } from '../shell/useOnce';
import { fetchEduList, fetchRoleList, selectRole } from '../store/actions/profileActions';
import type { ExperienceRecord } from '../store/records/member';
import { listOf } from '../store/request';
import { themeConstants } from '../theme';
import { commonStyles } from '../ui/commonStyles';
import { LoadingErrorView } from '../ui/LoadingErrorView';
import { Picture } from '../ui/Picture';
import { Touch } from '../ui/Touch';
import { useAnswer } from '../ui/useAnswer';
import { ExperienceRow, ItemType } from './ExperienceRow';
import { formStyles } from './formStyles';

/** The member's work or education: to choose the entry that the profile shows, or one to be verified. */
export default function RoleList({ navigation, route }: ScreenProps<'RoleList'>) {
  const { chooseMode, roleId, type, navigationTitle } = route.params;
  // Choose mode works on the work entries, so `type` is ignored there: 'edu' together with
  // `chooseMode` still gives the work list.
  const education = type === 'edu' && !chooseMode;
  const send = useSend();
  const entries = listOf(useAppSelector(({ Profile }) => (education ? Profile.eduList : Profile.roleList)));
  // `view` carries the state of the request for the list on screen.
  const { view } = useAnswer(education ? fetchEduList : fetchRoleList);
  // Requests the other list as well. Its outcome is not part of `view`, so a failure there doesn't
  // disturb this page.
  useOnce(() => void send(education ? fetchRoleList() : fetchEduList()));

  function press(exp: ExperienceRecord) {
    if (!chooseMode) {
      const mode = education ? 'edu' : 'role';
      return navigation.navigate('VerificationRole', { mode, currentRole: exp, navigationTitle, type });
    }
    // The answer is not awaited: the page closes at once, while the selection is still being sent.
    send(selectRole(exp.id));
    navigation.goBack();
  }

  const kind = education ? '教育经历' : '工作经历';
  // The second spread has to come last to override `view`. With entries already in the store, they
  // are shown while a request runs and also if it fails. With none, it spreads `false`, which adds
  // nothing, and `view` decides alone.
  return (
    <LoadingErrorView {...view} {...(entries.length > 0 && { loaded: true, error: undefined })}>
      <ScrollView style={commonStyles.scrollView} contentContainerStyle={styles.content}>
        {navigationTitle && !chooseMode ? (
          <Text role="heading" aria-level={2} style={styles.heading}>
            请选择与“<Text style={styles.identity}>{navigationTitle}</Text>”相关的经历
          </Text>
        ) : (
          <Text role="heading" aria-level={2} style={styles.heading}>
            {kind}
          </Text>
        )}
        {entries.map((exp) => (
          <ExperienceRow
            key={exp.id}
            data={exp}
            itemType={education ? ItemType.edu : ItemType.exp}
            chooseMode={chooseMode}
            selectedId={roleId}
            onPress={() => press(exp)}
            onEdit={() => navigation.navigate('AddEditRole', { exp })}
          />
        ))}
        <Touch
          style={styles.add}
          onPress={() => navigation.navigate(education ? 'AddEditEdu' : 'AddEditRole')}
        >
          <Picture source={plus} />
          <Text style={styles.addText}>{`添加${kind}`}</Text>
        </Touch>
      </ScrollView>
    </LoadingErrorView>
  );
}

const { MAIN_COLOR, SUNTEXT_FONT } = themeConstants;
/**
 * `flatten` turns the shared subheading style into a plain object, which can then be spread and
 * given other margins.
 */
const styles = StyleSheet.create({
  content: { paddingHorizontal: 15, paddingBottom: 40 },
  heading: { ...StyleSheet.flatten(formStyles.subheading), marginTop: 15, marginBottom: 10 },
  identity: { color: MAIN_COLOR },
  add: { height: 54, flexDirection: 'row', alignItems: 'center', gap: 6 },
  addText: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: MAIN_COLOR },
});
