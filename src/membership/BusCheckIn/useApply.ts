import { Keyboard } from 'react-native';
import { alert } from '../../platform/dialogs';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { Navigation } from '../../shell/navigation';
import { store, useAppSelector, useSend } from '../../shell/store';
import { composeZTC, fetchZTCData } from '../../store/actions/profileActions';
import type { ThroughTrainApplication } from '../../store/records/payment';
import { Uploader } from '../../ui/forms/Uploader';
import { useBusy } from '../../ui/forms/useBusy';
import { canKeep, placeOn } from '../Calendar/days';
import { APPLIED } from '../throughTrain';
import { type Draft, problemOf, requestBody } from './application';

/** Sends an application, or opens the checkout if the member has too few tickets. */
export function useApply(navigation: Navigation) {
  const send = useSend();
  const composing = useAppSelector(({ Profile }) => Profile.composingZTC);
  const [running, run] = useBusy();

  async function videoOf({ picked, earlier }: Draft) {
    if (!picked) return { url: earlier?.url };
    const { url, error } = await Uploader.uploadVideo(picked.url);
    return error === undefined ? { url } : undefined;
  }

  async function submit(draft: Draft) {
    const video = await videoOf(draft);
    if (!video) return DropDownHolder.showError('', '视频上传出错');
    const application = requestBody(draft, video.url);
    // Tickets may have been paid for since the page opened.
    if ((await send(fetchZTCData())).error) return;
    const booking = store.getState().Profile.ZTCCardDateTicket;
    if (!booking) return;
    if (!draft.days.every((day) => canKeep(day, booking))) {
      return DropDownHolder.showError('', '选择的日子已经被订走，请换一天');
    }
    // An own day may come from this form, whose answer was lost. The service knows, and takes no ticket twice.
    const missing = draft.days.filter((day) => placeOn(day, booking).free).length - booking.tickets;
    if (missing > 0) {
      // A member who has left the page doesn't want to buy any more.
      if (!navigation.isFocused()) return;
      const { product_name } = booking;
      return navigation.navigate('BusTicket', { product_name, params: application, quantity: missing });
    }
    return compose(application);
  }

  async function compose(application: ThroughTrainApplication) {
    if ((await send(composeZTC(application))).error) return;
    if (navigation.isFocused()) navigation.push('PaymentResult', { successful: true, ...APPLIED, n: 2 });
    else DropDownHolder.showSuccess('', APPLIED.successText);
  }

  function apply(draft: Draft) {
    Keyboard.dismiss();
    const problem = problemOf(draft);
    if (problem) return DropDownHolder.showError('', problem);
    alert(
      null,
      '提交后成功后将不能再编辑，是否确认提交',
      [
        { text: '取消', style: 'cancel' },
        { text: '提交', onPress: () => run(() => submit(draft)) },
      ],
      { cancelable: false },
    );
  }

  return { busy: running || composing, apply };
}
