/*
 * Edits one social account, chosen by the route's type, together with its visibility level. A
 * table supplies the texts, icon and check for that type, so the form itself has no branches per
 * kind. Text and level start from the store, live in local state while editing, and reach the
 * store only after the server has accepted them. The starting values are kept aside to detect
 * unsaved changes.
 */
import { useState } from 'react';
import { Keyboard, type KeyboardTypeOptions, StyleSheet, Text, View } from 'react-native';
import websiteIcon from '../image/home_detail_homepage.png';
import linkedinIcon from '../image/home_detail_linkedIn.png';
import weiboIcon from '../image/home_detail_weibo.png';
import wechatIcon from '../image/home_detail_wx_line.png';
import close from '../image/navigation_close.png';
import { accountLevels, validateName, validateURL, validateWechat } from '../shell/commonUtils';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { ScreenProps } from '../shell/navigation';
import { useAppSelector, useSend } from '../shell/store';
import { editSocialPage, exchangeDetailSocial } from '../store/actions/profileActions';
import type { SocialAccount, SocialKind } from '../store/records/member';
import { themeConstants } from '../theme';
import { NavigationBar } from '../ui/bars/NavigationBar';
import { EditCell } from '../ui/forms/EditCell';
import { FormPage } from '../ui/forms/FormPage';
import { SelectorCell } from '../ui/forms/SelectorCell';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { useUnsaved } from '../ui/forms/useUnsaved';
import { Picture } from '../ui/Picture';
import { formStyles } from './formStyles';

/**
 * What differs between the kinds of account. A new kind needs an entry of this shape and no change
 * to the form.
 */
interface Account {
  title: string;
  icon: number;
  placeholder: string;
  /**
   * Called with the text exactly as typed, and only when saving, so unfinished input isn't
   * reported while typing.
   */
  isValid: (text: string) => boolean;
  keyboardType?: KeyboardTypeOptions;
}

/**
 * The Record type makes the compiler demand an entry for each SocialKind, so the lookup by type
 * can't miss.
 */
const accounts: Record<SocialKind, Account> = {
  wechat: { title: '微信号', icon: wechatIcon, placeholder: '请填入微信号', isValid: validateWechat },
  weibo: { title: '微博昵称', icon: weiboIcon, placeholder: '请填入微博昵称', isValid: validateName },
  linkedin: { title: '领英账号', icon: linkedinIcon, placeholder: '请填入领英账号', isValid: validateName },
  website: {
    title: '个人网站',
    icon: websiteIcon,
    placeholder: '例如：www.example.com',
    isValid: validateURL,
    keyboardType: 'ascii-capable',
  },
};

/** Edits one of the member's accounts elsewhere, and who may see it. */
export default function EditSocial({ navigation, route }: ScreenProps<'EditSocial'>) {
  const { type } = route.params;
  const { title, icon, placeholder, isValid, keyboardType } = accounts[type];
  const send = useSend();
  // Undefined until the profile's detail is in the store. The form then starts empty.
  const network = useAppSelector((state) => state.Profile.detail?.social_network);
  // The initializer runs once, on mount. The baseline therefore stays put when the store changes
  // later, for instance through the save below.
  const [stored] = useState(() => {
    const { value, level = 'to_verified' } = network?.[type] ?? {};
    // The text 未填写 means that nothing was filled in. It becomes an empty string, so the
    // placeholder appears and the words can't be sent back as an account.
    return { value: value && value !== '未填写' ? value : '', level };
  });
  const [value, setValue] = useState(stored.value);
  const [level, setLevel] = useState(stored.level);
  // The returned leave function isn't used here, because the cross goes back directly.
  useUnsaved(value !== stored.value || level !== stored.level, navigation);

  async function save() {
    // The title completes the message, as in 请输入正确的微信号. Returning here keeps the text and sends
    // nothing.
    if (!isValid(value)) return DropDownHolder.showError('提示', `请输入正确的${title}`);
    Keyboard.dismiss();
    const account: SocialAccount = { value, level };
    // Only the edited account is sent, under its kind, such as a wechat key holding value and
    // level.
    const { error, payload } = await send(editSocialPage({ [type]: account }));
    if (error) return;
    // Prefers the accounts returned by the server. Without them, the new account is laid over the
    // known ones, so changing wechat keeps weibo, linkedin and website as they were.
    send(exchangeDetailSocial(payload?.data?.data ?? { ...network, [type]: account }));
    navigation.goBack();
  }

  return (
    <View style={formStyles.page}>
      {/* The cross discards the text at once. Only Back asks before. */}
      <NavigationBar leftIcon={close} onLeft={navigation.goBack} />
      <FormPage contentStyle={formStyles.content}>
        <EditCell
          title={title}
          leftElement={
            <View style={styles.title}>
              <Picture source={icon} style={styles.icon} />
              <Text style={styles.name}>{title}</Text>
            </View>
          }
          config={{
            value,
            placeholder,
            keyboardType,
            maxLength: 40,
            autoCapitalize: 'none',
            autoCorrect: false,
          }}
          onChange={setValue}
        />
        <Text role="heading" aria-level={2} style={[formStyles.subheading, styles.who]}>
          谁可以看
        </Text>
        {Object.entries(accountLevels).map(([each, name]) => (
          <SelectorCell
            key={each}
            title={name}
            selected={each === level}
            titleStyle={each === level && styles.chosen}
            onPress={() => {
              Keyboard.dismiss();
              // Changes local state only; the level is sent together with the text on saving. The
              // cast is needed because Object.entries types its keys as plain strings.
              setLevel(each as typeof level);
            }}
          />
        ))}
        <SubmitButton title="确认发布" style={formStyles.submit} onPress={save} />
      </FormPage>
    </View>
  );
}

/**
 * The chosen style colours the title of the current level, in addition to the selected mark of the
 * cell.
 */
const styles = StyleSheet.create({
  title: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  icon: { width: 25, height: 25 },
  name: { fontSize: themeConstants.TEXT_FONT, color: themeConstants.TEXT_COLOR },
  who: { marginBottom: 5 },
  chosen: { color: themeConstants.MAIN_COLOR },
});
