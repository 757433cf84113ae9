import { useRef } from 'react';
import { DropDownHolder } from '../../../shell/DropDownHolder';
import type { Navigation, ParamsOf } from '../../../shell/navigation';
import { useSend } from '../../../shell/store';
import {
  fetchEduList,
  fetchRoleList,
  fetchVerificationList,
  uploadExpImage,
  uploadExpImageFail,
  uploadExpVerification,
  uploadNameVerification,
} from '../../../store/actions/profileActions';
import { bodyOf } from '../../../store/request';
import { Uploader } from '../../../ui/forms/Uploader';
import { type Investor, proofBody } from './proof';

/** Uploads the photos and opens the page with the state of the review. */
export function useSubmit(navigation: Navigation, params: ParamsOf<'VerificationRole'>) {
  const { mode, cert_name = '', cert_no = '' } = params;
  const send = useSend();
  /**
   * The identity card's photo if the service has accepted it, but loading the state failed. It isn't sent
   * again.
   */
  const handedIn = useRef<string>(undefined);

  async function upload(photos: readonly string[]) {
    send(uploadExpImage());
    const { urls, error } = await Uploader.uploadImages(photos);
    if (urls) return urls;
    send(uploadExpImageFail());
    DropDownHolder.showError('', error);
  }

  async function sendName(photos: readonly string[]) {
    if (handedIn.current !== photos[0]) {
      const [image] = (await upload(photos)) ?? [];
      if (!image) return;
      const { error } = await send(uploadNameVerification({ cert_name, cert_no, image }));
      if (error) return;
      handedIn.current = photos[0];
    }
    const { error } = await send(fetchVerificationList());
    if (!error) navigation.replace('VerificationStatus', { mode: 'name' });
  }

  async function sendExperience(photos: readonly string[], investor?: Investor) {
    const urls = await upload(photos);
    if (!urls) return;
    const experience = bodyOf(await send(uploadExpVerification(proofBody(params, urls, investor))))?.data;
    if (!experience) return;
    // The next page gets the answer as a parameter, so it works even if loading the list fails.
    await send(mode === 'edu' ? fetchEduList() : fetchRoleList());
    navigation.replace('VerificationStatus', {
      mode,
      currentRole: experience,
      ...(investor && { type: 'investor' }),
    });
  }

  return (photos: readonly string[], investor?: Investor) =>
    mode === 'name' ? sendName(photos) : sendExperience(photos, investor);
}
