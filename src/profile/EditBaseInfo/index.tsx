/*
 * Lets the member change basic details over a snapshot passed in by the route. Edits are kept as a
 * partial record and merged over that snapshot for display, checking and sending, while a newly
 * picked picture stays a local URI until saving. Four fields share one picker modal, and the
 * choosing state says which of them it serves. Saving runs in a fixed order: check, upload the
 * picture, send the request, refresh the stores, go back. A failure in the first three steps
 * leaves the form open with its edits.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, Text, View } from 'react-native';
import noPicture from '../../image/login_upload.png';
import close from '../../image/navigation_close.png';
import { ImagePickerManager } from '../../platform/ImagePickerManager';
import { KMEMModule } from '../../platform/KMEMModule';
import { imagePickerConfig, pickerAreasExact, pickerIndustries } from '../../shell/commonUtils';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { ScreenProps } from '../../shell/navigation';
import { useAppSelector, useSend } from '../../shell/store';
import { fetchUserList, upldateHomeFlaggedText } from '../../store/actions/homeActions';
import { upldateIdeaFlaggedText } from '../../store/actions/ideaActions';
import { fetchProfileData, updateUserBase } from '../../store/actions/profileActions';
import type { MemberRecord } from '../../store/records/member';
import { chatIdOf } from '../../store/records/message';
import { themeConstants } from '../../theme';
import { NavigationBar } from '../../ui/bars/NavigationBar';
import { FallbackImage } from '../../ui/FallbackImage';
import { EditCell } from '../../ui/forms/EditCell';
import { FormPage } from '../../ui/forms/FormPage';
import { PickerModal } from '../../ui/forms/PickerModal';
import { SelectorArrow } from '../../ui/forms/SelectorArrow';
import { SubmitButton } from '../../ui/forms/SubmitButton';
import { TextAreaCell } from '../../ui/forms/TextAreaCell';
import { Uploader } from '../../ui/forms/Uploader';
import { useUnsaved } from '../../ui/forms/useUnsaved';
import { WarningText } from '../../ui/forms/WarningText';
import { Touch } from '../../ui/Touch';
import { formStyles } from '../formStyles';
import { BIO_LENGTH, mistakeIn, requestBody } from './baseInfo';

const GENDERS = ['先生', '女士'];

/**
 * Index 0 gives 2年经验 and index 8 gives 10年经验.
 */
const years = Array.from({ length: 9 }, (_, index) => `${index + 2}年经验`);

/**
 * The keys are also field names of MemberRecord, because chosen writes the picked value under the
 * key of the open picker. Renaming a key would send the value to another field.
 */
const choices = {
  gender: { title: '选择性别', data: GENDERS },
  location: { title: '请选择所在城市', data: pickerAreasExact },
  industry: { title: '请选择所在行业', data: pickerIndustries },
  experience: { title: '请选择行业经验', data: ['1年以下', ...years, '10年以上'] },
};

type Choice = keyof typeof choices;

/** Edits picture, name, place, industry and the introduction below the name. */
export default function EditBaseInfo({ navigation, route }: ScreenProps<'EditBaseInfo'>) {
  // The state before editing. It is the base for the merged record and the yardstick for unsaved
  // changes, so it must not be modified here.
  const { baseInfo } = route.params;
  const send = useSend();
  // Read from the store and not from edits, so a role selected on another screen shows here as
  // soon as the store changes. Without one, the status_role text is displayed and the request has
  // no work id.
  const role = useAppSelector((state) => state.Profile.selectedRole);
  const [edits, setEdits] = useState<Partial<MemberRecord>>({});
  // The local URI of a newly picked picture. While undefined, the stored avatar is displayed and
  // nothing is uploaded.
  const [picture, setPicture] = useState<string>();
  const [choosing, setChoosing] = useState<Choice>();
  const edited = { ...baseInfo, ...edits };
  const { flagging, verified_name: realName, status_role: statusRole } = baseInfo;
  // Merges into the latest state instead of the rendered one, so two edits made before the next
  // render both survive.
  const edit = (some: Partial<MemberRecord>) => setEdits((before) => ({ ...before, ...some }));

  // Compares values instead of asking whether edits has entries. A name changed from 高远 to 高 and
  // back to 高远 therefore doesn't count as a change.
  const changed = Object.entries(edits).some(
    ([field, value]) => value !== baseInfo[field as keyof MemberRecord],
  );
  const leave = useUnsaved(changed, navigation, { question: '你编辑的个人信息还未保存，是否放弃编辑？' });

  function choosePicture() {
    Keyboard.dismiss();
    // A result without a URI changes nothing, so an earlier pick stays.
    ImagePickerManager.showImagePicker(imagePickerConfig, ({ uri }) => uri && setPicture(uri));
  }

  // Receives one string per picker column. 先生 has index 0 and gives 0, while 女士 has index 1 and
  // gives 1. Other fields are joined by a blank, so 浙江 and 杭州 become "浙江 杭州", the form that
  // requestBody splits again.
  function chosen([first = '', ...others]: string[]) {
    if (choosing === 'gender') edit({ gender: GENDERS.indexOf(first) ? 1 : 0 });
    else if (choosing) edit({ [choosing]: [first, ...others].join(' ') });
    // Also closes the modal, whose visibility is derived from this state. It has to come after the
    // branches above, which need to know the field.
    setChoosing(undefined);
  }

  async function save() {
    Keyboard.dismiss();
    const mistake = mistakeIn(edited);
    if (mistake) return DropDownHolder.showError('提示', mistake);
    // Starts as the stored address and is replaced only after a successful upload, so the local
    // URI never gets into the request.
    let { avatar } = baseInfo;
    if (picture) {
      const { url, error } = await Uploader.uploadImage(picture);
      // Ends before the profile request, so no details are saved without the picture that belongs
      // to them.
      if (error !== undefined) return DropDownHolder.showError('错误', '上传图片出错');
      avatar = url;
      KMEMModule.updateCurrentUserAvatar(url, chatIdOf(baseInfo.number));
    }
    // The avatar is spread last because edited still carries the old address.
    const { error, payload } = await send(
      updateUserBase(requestBody({ ...edited, avatar }, role?.id), baseInfo.id),
    );
    if (error) return;
    // A response without flaggedText yields an empty string, which is then passed to both the idea
    // and the home store.
    const { flaggedText = '' } = payload?.data ?? {};
    send(upldateIdeaFlaggedText(flaggedText));
    send(upldateHomeFlaggedText(flaggedText));
    // Not awaited, like the other refreshes here, so going back doesn't wait for the network.
    send(fetchProfileData());
    // The first tab shows the member's name in its greeting.
    send(fetchUserList(1));
    navigation.goBack();
  }

  // Builds a cell that opens the shared picker for the given field. The quiet flag highlights a
  // value that merely says that nothing was disclosed.
  const selector = (title: string, field: Choice, value: string | undefined, quiet?: boolean) => (
    <EditCell
      title={title}
      isSelector
      selectorValue={value}
      selectorTextStyle={quiet && styles.missing}
      config={{ placeholder: '请选择' }}
      rightElement={<SelectorArrow />}
      onChange={() => {
        // The keyboard may still be open from the name or the introduction, and would compete with
        // the picker for the space.
        Keyboard.dismiss();
        setChoosing(field);
      }}
    />
  );

  // The name is controlled by edited, but the introduction gets just its initial text and reports
  // changes. Its limit follows the current length: 70 stored characters allow 70, cutting them to
  // 60 allows 60, and below 50 the limit stays 50. Saving still demands at most 50.
  return (
    <View style={formStyles.page}>
      <NavigationBar leftIcon={close} onLeft={leave} />
      <FormPage contentStyle={formStyles.content}>
        <Text role="heading" aria-level={2} style={formStyles.heading}>
          基本信息
        </Text>
        <Touch label="更换头像" dim={0.9} style={styles.avatar} onPress={choosePicture}>
          <FallbackImage
            source={{ uri: picture ?? baseInfo.avatar }}
            alt={noPicture}
            style={styles.picture}
          />
        </Touch>
        <WarningText warningText={flagging?.avatar} warningStyle={styles.avatarWarning} />
        <EditCell
          title="姓名"
          config={{ value: edited.name, placeholder: '2~15不得包含特殊字符', maxLength: 15 }}
          warningText={flagging?.name}
          onChange={(name) => edit({ name })}
        />
        <EditCell
          title="认证实名"
          rightElementMode
          rightElement={<Text style={realName ? styles.value : styles.none}>{realName || '未认证'}</Text>}
        />
        {selector('性别', 'gender', Number(edited.gender) === 0 ? GENDERS[0] : GENDERS[1])}
        {selector('所在城市', 'location', edited.location)}
        {selector('所在行业', 'industry', edited.industry)}
        {selector('行业经验', 'experience', edited.experience, edited.experience === '未透露经验')}
        <EditCell
          title="显示经历"
          isSelector
          selectorValue={role ? `${role.title} | ${role.company}` : statusRole}
          selectorTextStyle={!role && statusRole === '未提供职业经历' && styles.missing}
          config={{ placeholder: '请选择' }}
          rightElement={<SelectorArrow />}
          onChange={() => navigation.navigate('RoleList', { roleId: role?.id, chooseMode: true })}
        />
        <TextAreaCell
          title="一句话介绍"
          placeholder="例如：产品运营，关注XXX（领域）的发展机会"
          warningText={flagging?.bio}
          defaultValue={baseInfo.bio}
          // An introduction stored under an earlier, higher limit can only be shortened.
          maxLength={Math.max(BIO_LENGTH, edited.bio?.length ?? 0)}
          inputStyle={styles.bio}
          onChangeText={(bio) => edit({ bio })}
        />
        <Text style={[formStyles.hint, styles.hint]}>
          简单清晰的介绍，有助于合伙人在茫茫人海中一眼找到你哦
        </Text>
        <SubmitButton title="保存" style={formStyles.submit} onPress={save} />
      </FormPage>
      <PickerModal
        visible={!!choosing}
        pickerTitle={choosing && choices[choosing].title}
        pickerData={choosing && choices[choosing].data}
        onConfirm={chosen}
        onCancel={() => setChoosing(undefined)}
      />
    </View>
  );
}

const { ASSIST_COLOR, MAIN_COLOR, TEXT_COLOR, TEXT_FONT } = themeConstants;
/**
 * The missing style marks the placeholder-like values 未透露经验 and 未提供职业经历, while none greys the text
 * for a name that isn't verified.
 */
const styles = StyleSheet.create({
  avatar: { alignSelf: 'center', marginTop: 20, marginBottom: 10 },
  picture: { width: 80, height: 80, borderRadius: 40 },
  avatarWarning: { alignSelf: 'center', marginBottom: 10 },
  value: { fontSize: TEXT_FONT, color: TEXT_COLOR },
  none: { fontSize: TEXT_FONT, color: ASSIST_COLOR },
  missing: { color: MAIN_COLOR },
  bio: { minHeight: 60 },
  hint: { marginTop: 10 },
});
