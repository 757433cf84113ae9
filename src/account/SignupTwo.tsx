/*
 * Renders a form for the basic profile and moves on to the next sign-up step once the server has
 * accepted it. The text cells, the gender choice and the picker all write through `change` into
 * one profile object, while the picture is kept apart as a local address until saving. `save` runs
 * in a fixed order: check the fields, ask about a missing picture, upload it, send the profile,
 * navigate. Each of these stages can end the save early, and the form then keeps what was entered.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, Text, View } from 'react-native';
import emptyAvatar from '../image/login_upload.png';
import { alert } from '../platform/dialogs';
import { pickerAreasExact, pickerIndustries, screenWidth } from '../shell/commonUtils';
import { DropDownHolder } from '../shell/DropDownHolder';
import { member } from '../shell/member';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import * as profileActions from '../store/actions/profileActions';
import { palette, themeConstants } from '../theme';
import { PickerModal } from '../ui/forms/PickerModal';
import { pickPicture } from '../ui/forms/pickPicture';
import { SelectorArrow } from '../ui/forms/SelectorArrow';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { TitleInputCell } from '../ui/forms/TitleInputCell';
import { Uploader } from '../ui/forms/Uploader';
import { ImageButton } from '../ui/ImageButton';
import { type BaseProfile, bodyFrom, mistakeInProfile } from './baseProfile';
import { GenderChoice } from './GenderChoice';
import { SignupPage } from './SignupPage';
import { SignupTitle } from './SignupTitle';

/**
 * The keys are also field names of `BaseProfile`, so one key finds the title and data of a picker
 * here and the chosen value in the profile. A new key needs a field of the same name there.
 */
const choices = {
  location: { title: '请选择所在城市', data: pickerAreasExact },
  industry: { title: '请选择所在行业', data: pickerIndustries },
};

/** Asks whether to continue without a picture. */
const confirmNoAvatar = () =>
  new Promise<boolean>((resolve) =>
    alert('您还未选择头像', '正式的头像是您的门面！建议上传头像让您的资料获得更多关注哦~', [
      { text: '就不上传', onPress: () => resolve(true) },
      { text: '去上传头像', onPress: () => resolve(false) },
    ]),
  );

/** The step of the sign-up with name, picture, place, industry and introduction. */
export default function SignupTwo({ navigation }: ScreenProps<'SignupTwo'>) {
  const send = useSend();
  const [avatarUri, setAvatarUri] = useState<string>();
  // `mistakeInProfile` doesn't look at the gender, so a choice that is never touched is sent as 0.
  // The other fields start empty and must be filled in before saving.
  const [profile, setProfile] = useState<BaseProfile>({
    name: '',
    gender: 0,
    location: '',
    industry: '',
    bio: '',
  });
  // Names the field whose picker is open. Undefined means that the picker is closed, so no
  // separate flag for its visibility is needed.
  const [choosing, setChoosing] = useState<keyof typeof choices>();
  // Merges into the latest state rather than the profile of this render, so two changes in quick
  // succession don't overwrite each other.
  const change = (some: Partial<BaseProfile>) => setProfile((before) => ({ ...before, ...some }));

  function chooseAvatar() {
    Keyboard.dismiss();
    pickPicture(setAvatarUri);
  }

  async function save() {
    Keyboard.dismiss();
    const mistake = mistakeInProfile(profile);
    // Stops before the question about the picture and before any upload, so nothing is sent for a
    // form that would be refused here anyway.
    if (mistake) return DropDownHolder.showError('', mistake);
    // Choosing to go back for a picture resolves to false and ends the save. With a picture
    // chosen, the question isn't asked at all.
    if (!avatarUri && !(await confirmNoAvatar())) return;
    // Without a picture `avatar` stays undefined, and `bodyFrom` then leaves the avatar out of the
    // request instead of sending an empty one.
    const avatar = avatarUri ? await Uploader.uploadImage(avatarUri) : undefined;
    if (avatar?.error) return DropDownHolder.showError('', '图片上传错误');
    const { error } = await send(profileActions.updateUserBase(bodyFrom(profile, avatar?.url), member.id));
    // Upload and request take time, and the member may have left this screen meanwhile. Only a
    // screen that still has the focus may move on.
    if (!error && navigation.isFocused()) navigation.navigate('SignupThree');
  }

  // Builds a cell that shows the stored value but opens the picker instead of taking text. Its
  // `onChange` therefore ignores any argument and only records which field is being chosen.
  const selector = (title: string, field: keyof typeof choices) => (
    <TitleInputCell
      title={title}
      isSelector
      selectorValue={profile[field]}
      config={{ placeholder: choices[field].title }}
      rightElement={<SelectorArrow />}
      onChange={() => {
        Keyboard.dismiss();
        setChoosing(field);
      }}
    />
  );

  // Built once because it has two possible places: beside the name, or in a row of its own on
  // narrow screens.
  const gender = <GenderChoice gender={profile.gender} onChange={(gender) => change({ gender })} />;
  return (
    <SignupPage navigation={navigation}>
      <SignupTitle title="简单介绍下自己吧" text="完善合伙信息是双方沟通的重要基础" />
      <ImageButton
        image={avatarUri ? { uri: avatarUri } : emptyAvatar}
        imageStyle={[styles.avatar, avatarUri ? styles.round : undefined]}
        buttonStyle={styles.avatarButton}
        label="上传头像"
        onPress={chooseAvatar}
      />
      <Text style={styles.wish}>请上传较正式的头像</Text>
      <Text style={styles.hint}>模糊不清，无头部，非人物照可能会被隐藏哦</Text>

      <TitleInputCell
        title="姓名"
        config={{ value: profile.name, placeholder: '请输入真实姓名', maxLength: 15, autoComplete: 'name' }}
        onChange={(name) => change({ name })}
        rightElement={narrow ? undefined : gender}
      />
      {narrow ? <View style={styles.gender}>{gender}</View> : null}
      {selector('城市', 'location')}
      {selector('行业', 'industry')}
      <TitleInputCell
        title="介绍"
        config={{
          value: profile.bio,
          placeholder: '例如：产品运营，关注XXX(领域)的发展机会',
          multiline: true,
          maxLength: 50,
        }}
        onChange={(bio) => change({ bio })}
        titleStyle={styles.bioTitle}
        inputStyle={styles.bio}
      />
      <SubmitButton title="下一步" style={{ marginTop: 35 }} onPress={save} />
      <PickerModal
        visible={!!choosing}
        pickerTitle={choosing && choices[choosing].title}
        pickerData={choosing && choices[choosing].data}
        selectedValue={choosing && profile[choosing].split(' ')}
        onConfirm={(values) => {
          // Joins the picked columns with a space, so 浙江 and 宁波 become "浙江 宁波". `selectedValue`
          // splits at the same space to preselect them when the picker opens again, and `bodyFrom`
          // relies on it to separate province and city.
          if (choosing) change({ [choosing]: values.join(' ') });
          setChoosing(undefined);
        }}
        onCancel={() => setChoosing(undefined)}
      />
    </SignupPage>
  );
}

/** On narrow screens the gender doesn't fit beside the name. */
const narrow = screenWidth < 360;

/**
 * The radius of 48 is just over half of the 95 wide picture and makes it a circle. It applies only
 * to a chosen picture, not to the placeholder.
 */
const styles = StyleSheet.create({
  gender: { alignItems: 'flex-end', marginTop: 12, marginBottom: 4 },
  avatarButton: { alignSelf: 'center', marginTop: 26 },
  avatar: { width: 95, height: 95 },
  round: { borderRadius: 48 },
  wish: {
    marginTop: 14,
    fontSize: 14,
    lineHeight: 20,
    color: themeConstants.TEXT_COLOR,
    textAlign: 'center',
  },
  hint: {
    marginTop: 4,
    marginBottom: 14,
    fontSize: 12,
    lineHeight: 16,
    color: palette.inkSoft,
    textAlign: 'center',
  },
  bioTitle: { alignSelf: 'flex-start', marginTop: 16, lineHeight: 22 },
  bio: { height: 100, paddingVertical: 16, lineHeight: 22, textAlignVertical: 'top' },
});
