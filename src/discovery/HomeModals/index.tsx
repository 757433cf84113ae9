/*
 * Collects what storage, the update request and the Home store say, and lets noticeOf choose at
 * most one dialog from it. Storage and the update request are asked once, and their answers arrive
 * in either order. Closing or following a notice sets done, which keeps the others away while this
 * component stays mounted. The privacy agreement disregards done and waits for consent.
 */
import { useContext, useState } from 'react';
import information from '../../image/modal_information.png';
import wechat from '../../image/modal_wechat.png';
import { KMNativeBridge } from '../../platform/KMNativeBridge';
import { KMRNNotification } from '../../platform/KMRNNotification';
import { storage } from '../../platform/storage';
import { settings } from '../../settings';
import { getCurrentVersion } from '../../shell/commonUtils';
import { FocusedContext, type Navigation } from '../../shell/navigation';
import { useAppSelector, useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { fetchShouldUpdate } from '../../store/actions/profileActions';
import type { UpgradeNotice } from '../../store/records/profile';
import { bodyOf } from '../../store/request';
import { TipModal } from '../../ui/layers/TipModal';
import { JdAlertModal } from './JdAlertModal';
import { noticeOf } from './notice';
import { PrivacyAgreementModal } from './PrivacyAgreementModal';
import { UpdateModal } from './UpdateModal';

interface HomeModalsProps {
  navigation: Navigation;
  /** Opens the member's own page. */
  onSelf: () => void;
}

/**
 * The notices over the list of partners: on the first run the privacy agreement, later at most one per visit.
 */
export function HomeModals({ navigation, onSelf }: HomeModalsProps) {
  const send = useSend();
  // Undefined until the storage has answered, and no notice shows before that. A member who agreed
  // earlier therefore never sees the agreement flash up.
  const [agreed, setAgreed] = useState<boolean>();
  // Stays undefined if the answer has no body, which also holds back the three notices from the
  // store.
  const [upgrade, setUpgrade] = useState<UpgradeNotice>();
  const [done, setDone] = useState(false);
  const loaded = useAppSelector(({ Home }) => Home.loaded);
  const serviceAccount = useAppSelector(({ Home }) => Home.showWeChatAlert);
  const profile = useAppSelector(({ Home }) => Home.showProfileAlert);
  const job = useAppSelector(({ Home }) => Home.showJdAlert);
  // Hides the notices while another page, such as the full agreement, covers the list.
  const inFront = useContext(FocusedContext);

  useOnce(() => {
    // A failed read counts as no consent, so the member is asked again rather than taken to have
    // agreed.
    storage.get('agreement_agreed').then(
      (stored) => setAgreed(Boolean(stored)),
      () => setAgreed(false),
    );
    send(fetchShouldUpdate({ current_version: getCurrentVersion(), platform: 'android' })).then((result) =>
      setUpgrade(bodyOf(result)?.data),
    );
  });

  // While the list is covered this is false, which matches none of the names below. The states
  // stay untouched, so the same notice can return afterwards.
  const notice = inFront && noticeOf({ agreed, done, upgrade, loaded, serviceAccount, profile, job });
  const close = () => setDone(true);
  // Closes first, so that the notice is gone when the step opens another page.
  const closeAnd = (step: () => void) => () => {
    close();
    step();
  };

  function agree() {
    // Consent uses up this visit's notice. Without this, an upgrade already known would open right
    // after the agreement.
    close();
    setAgreed(true);
    // A failed write is only logged. The consent holds for this visit, but the next one finds
    // nothing stored and asks again.
    storage.set('agreement_agreed', 'agreed').catch(console.warn);
    // These two calls belong to a fresh answer and don't run when an earlier consent is read from
    // the storage.
    KMNativeBridge.allowInitUM();
    KMRNNotification.sendEventInJS('USER_AGREEMENT_AGREED', {});
  }
  return (
    <>
      <PrivacyAgreementModal
        visible={notice === 'privacy'}
        onConfirm={agree}
        onClose={KMNativeBridge.exitApp}
        onAgreement={() => navigation.navigate('WebPage', { uri: settings.pages.privacy })}
      />
      <UpdateModal
        visible={notice === 'upgrade'}
        description={upgrade?.description}
        onClose={close}
        onUpdate={closeAnd(() => KMNativeBridge.downloadNewApp(upgrade?.download_url ?? ''))}
      />
      <TipModal
        visible={notice === 'serviceAccount'}
        icon={wechat}
        title="Kinmora会员服务"
        description="关注微信服务号【Kinmora服务号】，可以及时收到消息通知，不再错过任何一条合伙机会"
        buttonTitle="去关注服务号"
        onClose={close}
        onConfirm={closeAnd(() => navigation.navigate('Profile', { screen: 'SocialBind' }))}
      />
      <TipModal
        visible={notice === 'profile'}
        icon={information}
        title="资料完善"
        description={profile}
        buttonTitle="去修改"
        onClose={close}
        onConfirm={closeAnd(onSelf)}
      />
      <JdAlertModal visible={notice === 'job'} onClose={close} onConfirm={closeAnd(onSelf)} />
    </>
  );
}
