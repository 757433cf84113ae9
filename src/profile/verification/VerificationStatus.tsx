/*
 * Shows how a review stands, for the real name or for one experience. The mode decides the source:
 * the name's state is read from the store, an experience's from the route parameters. The status
 * found there selects the icon, title and description, and decides whether the pictures and the
 * large retry button appear. Leaving and retrying depend on which pages lie below this one, so
 * both look at the mode and at fromList.
 */
import { StyleSheet, Text, View } from 'react-native';
import noPicture from '../../image/image.png';
import { clipboard } from '../../platform/clipboard';
import { getVerficationNameStatus, getVerficationStatus } from '../../shell/commonUtils';
import { DropDownHolder } from '../../shell/DropDownHolder';
import { type ScreenProps, useHeader } from '../../shell/navigation';
import { useAppSelector } from '../../shell/store';
import { palette, themeConstants } from '../../theme';
import { FloatingBackButton } from '../../ui/bars/FloatingBackButton';
import { FallbackImage } from '../../ui/FallbackImage';
import { FormPage } from '../../ui/forms/FormPage';
import { SubmitButton } from '../../ui/forms/SubmitButton';
import { Picture } from '../../ui/Picture';
import { TextButton } from '../../ui/TextButton';
import { formStyles } from '../formStyles';

/** The state of a review: why it was refused, and what the member can do. */
export default function VerificationStatus({ navigation, route }: ScreenProps<'VerificationStatus'>) {
  const { mode, currentRole, type, fromList } = route.params;
  // Can be missing, hence the optional access below and the fallback for the status.
  const state = useAppSelector(({ Profile }) => Profile.verificationListData);
  const service = useAppSelector(({ Profile }) => Profile.profile?.kefu) ?? '';
  const byName = mode === 'name';
  const identity = state?.user_id_verification_data;
  const proof = currentRole?.verification;
  // A review without a status counts as pending, for example an experience that carries no
  // verification.
  const status = (byName ? identity?.status : proof?.status) ?? 'pending';
  // The helpers return a table keyed by status. The page reads the icon and title without a check,
  // so the table needs an entry for the status at hand.
  const view = (byName ? getVerficationNameStatus(identity) : getVerficationStatus(proof))[status];
  // Drops missing addresses, so an experience with one photo shows one picture rather than an
  // empty second frame.
  const pictures = (byName ? [identity?.image] : [proof?.url, proof?.url_extra]).filter(Boolean);

  // Also closes the form with the name, unless the member came from the list.
  const back = () => navigation.pop(byName && !fromList ? 2 : 1);
  // The header and the floating button share this handler, so both ways back close the same number
  // of pages: two for a name reached through its form, otherwise one.
  useHeader({ onBack: back });

  // Replacing this page, instead of opening another above it, keeps the outdated state from
  // reappearing on the way back. From the list no name form lies below, so a new one is opened
  // with the offer held in the store.
  function again() {
    if (!byName) navigation.replace('VerificationRole', { mode, currentRole, type });
    else if (fromList) navigation.replace('VerificationName', { speedVerify: state?.speed_verify });
    // The form with the name is the page below.
    else navigation.goBack();
  }

  async function copy() {
    // The outcome is awaited because it decides which message is shown.
    if (await clipboard.set(service)) DropDownHolder.showSuccess('', '已成功复制到剪贴板');
    else DropDownHolder.showError('', '复制失败，请再试一次');
  }

  // The link at the top offers a retry in every state, the large button only after a refusal. The
  // submitted pictures are left out once the review is approved.
  return (
    <View style={formStyles.page}>
      <FloatingBackButton black ground={themeConstants.WHITE_COLOR} onPress={back} />
      <TextButton title="重新认证" titleStyle={styles.link} buttonStyle={styles.again} onPress={again} />
      <FormPage contentStyle={styles.content}>
        <Picture source={view.icon} style={styles.icon} />
        <Text role="heading" aria-level={2} style={styles.title}>
          {view.title}
        </Text>
        {status === 'approved' ? <Text style={styles.text}>恭喜你成功认证了经历</Text> : null}
        {view.des ? (
          <Text style={[styles.description, view.color ? { color: view.color } : undefined]}>{view.des}</Text>
        ) : null}
        {status === 'approved'
          ? null
          : pictures.map((uri) => (
              <FallbackImage key={uri} source={{ uri }} alt={noPicture} style={styles.picture} />
            ))}
        {status === 'rejected' ? (
          <SubmitButton title="重新认证" style={styles.button} onPress={again} />
        ) : null}
        <View style={styles.end}>
          <Text style={styles.note}>认证会员可添加Kinmora官方客服微信</Text>
          <TextButton
            title={`${service}(点击复制)`}
            titleStyle={styles.service}
            hitSlop={11}
            onPress={copy}
          />
          <Text style={styles.note}>备注进Kinmora实名会员群</Text>
        </View>
      </FormPage>
    </View>
  );
}

const { MAIN_COLOR, SUNTEXT_FONT, TEXT_COLOR, TEXT_FONT } = themeConstants;
/**
 * `as const` keeps 'center' as a literal type, which the text styles that spread this object
 * require.
 */
const small = { fontSize: SUNTEXT_FONT, lineHeight: 20, textAlign: 'center' } as const;
const styles = StyleSheet.create({
  content: { alignItems: 'center', paddingTop: 55, paddingHorizontal: 15 },
  again: {
    position: 'absolute',
    top: -4,
    right: 0,
    zIndex: 1,
    height: 45,
    paddingHorizontal: 15,
    justifyContent: 'center',
  },
  link: { fontSize: TEXT_FONT, lineHeight: 22, color: MAIN_COLOR },
  icon: { width: 120, height: 120 },
  title: { marginTop: 22, fontSize: 20, lineHeight: 26, fontWeight: 'bold', color: TEXT_COLOR },
  text: { ...small, marginTop: 8, color: TEXT_COLOR },
  description: { ...small, marginTop: 6, color: palette.inkSoft },
  picture: { width: 260, height: 156, marginTop: 25, borderRadius: 5 },
  button: { marginTop: 28 },
  end: { marginTop: 35 },
  note: { ...small, color: palette.inkSoft },
  service: { ...small, color: MAIN_COLOR },
});
