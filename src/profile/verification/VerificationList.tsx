/*
 * Lists the member's verifications from the store and leads from each to the page that starts it
 * or shows its state. The list is requested on every focus, and the profile is fetched again on
 * closing. Rows report two kinds of taps: one to start and one to see the status. Both end in the
 * same function unless the entry is the one for the legal name, whose start goes straight to the
 * form.
 */
import { useEffect } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import ground from '../../image/verification_background.png';
import { alert } from '../../platform/dialogs';
import { getVerfications, screenWidth } from '../../shell/commonUtils';
import { type ScreenProps, useHeader } from '../../shell/navigation';
import { useAppSelector, useSend } from '../../shell/store';
import { useOnClose } from '../../shell/useOnce';
import { fetchProfileData, fetchVerificationList } from '../../store/actions/profileActions';
import { palette, themeConstants } from '../../theme';
import { FloatingBackButton } from '../../ui/bars/FloatingBackButton';
import { LoadingErrorView } from '../../ui/LoadingErrorView';
import { Picture } from '../../ui/Picture';
import { formStyles } from '../formStyles';
import { type Verification, VerificationRow } from './VerificationRow';

/** The steps of the member's verification, each with its state. */
export default function VerificationList({ navigation, route }: ScreenProps<'VerificationList'>) {
  const send = useSend();
  const state = useAppSelector(({ Profile }) => Profile.verificationListData);
  // A list that is already in the store stays visible while a newer one loads, so returning to the
  // page doesn't show the loading state again.
  const loading = useAppSelector(({ Profile }) => Profile.verificationListLoading && !state);
  // An error is likewise held back while there is a list to show.
  const error = useAppSelector(({ Profile }) => (state ? undefined : Profile.verificationListError));
  // Undefined while an error is shown. The status bar, the arrow's ground and the loading view
  // then lose the blue together, and the arrow turns black.
  const blue = error ? undefined : themeConstants.MAIN_COLOR;
  useHeader({ statusColor: blue });

  // Loads the list whenever the page is shown: a verification may have been accepted meanwhile.
  const { pid } = route.params;
  // The effect returns what addListener returns, which removes the listener when the page closes
  // or pid changes.
  useEffect(
    () => navigation.addListener('focus', () => void send(fetchVerificationList(pid))),
    [navigation, send, pid],
  );
  // Other pages read the state of the verification from the profile.
  useOnClose(() => send(fetchProfileData()));

  // Also called from the dialog for a locked entry, whose param may have another mode; nameParams
  // then adds nothing.
  const start = ({ param }: Verification) =>
    navigation.navigate('VerificationName', { ...nameParams(param), fromList: true });

  function open(entry: Verification) {
    // The lock has to be tested first, since a locked entry would otherwise go on to one of the
    // pages below. The list is built with the lock lifted as soon as zhima_name_verified is set.
    if (entry.locked) {
      alert(null, '请先完成实名认证之后再认证经历', [
        { text: '知道了', style: 'cancel' },
        { text: '实名认证', onPress: () => start(entry) },
      ]);
    } else if (entry.route === 'VerificationName') {
      navigation.navigate('VerificationStatus', { mode: 'name', ...nameParams(entry.param), fromList: true });
    } else {
      navigation.navigate('VerificationTypes', { chooseMode: false });
    }
  }

  return (
    <View style={formStyles.page}>
      <FloatingBackButton black={!blue} ground={blue} onPress={navigation.goBack} />
      <LoadingErrorView
        loading={loading}
        ground={blue}
        loaded={!!state}
        error={error}
        onRetry={() => void send(fetchVerificationList())}
      >
        <ScrollView bounces={false}>
          <View>
            <Picture source={ground} style={styles.ground} />
            <Text style={styles.total}>{`- ${state?.total_verified_user_count ?? 0}人已通过认证 -`}</Text>
          </View>
          {getVerfications({ ...state, locked: state?.locked && !state.zhima_name_verified }).map((entry) => (
            <VerificationRow
              key={entry.name}
              entry={entry}
              onStart={() => (entry.route === 'VerificationName' ? start(entry) : open(entry))}
              onStatus={() => open(entry)}
            />
          ))}
          <Text style={styles.end}>- 认证会员 享更多权益 -</Text>
        </ScrollView>
      </LoadingErrorView>
    </View>
  );
}

/**
 * Narrows the param by its mode, as speedVerify is read for the name alone. Other modes give an
 * empty object, which leaves the spread target unchanged.
 */
const nameParams = (param: Verification['param']) =>
  param.mode === 'name' ? { mode: param.mode, speedVerify: param.speedVerify } : {};

/**
 * Keeps the picture's proportions of 550 to 375 on every width: a screen 414 wide gets a height of
 * 607.2. The total is placed at 87% of this height, so it keeps its place on the picture.
 */
const height = (screenWidth * 550) / 375;

const styles = StyleSheet.create({
  ground: { width: screenWidth, height, backgroundColor: themeConstants.MAIN_COLOR },
  total: {
    position: 'absolute',
    top: height * 0.87,
    width: '100%',
    fontSize: themeConstants.SUNTEXT_FONT,
    lineHeight: 20,
    color: themeConstants.WHITE_COLOR,
    textAlign: 'center',
  },
  end: {
    paddingVertical: 30,
    fontSize: themeConstants.MINITEXT_FONT,
    lineHeight: 16,
    color: palette.caption,
    textAlign: 'center',
  },
});
