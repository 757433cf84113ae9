import type { FormAnswer } from '../records/form';
import type { JobDescriptionRecord } from '../records/need';
import { type ResponseBody, request } from '../request';
import { profileTypes as types } from '../types/profileTypes';

type Id = number | string;

/** Tells the owner of a need that the member is interested. */
export const registerUIJoinHireNeed = (body: { jd_id: Id; form_data: FormAnswer[] }) =>
  request<ResponseBody<JobDescriptionRecord>>(types.REGISTER_UI_JH_NEED, 'POST', '/users/enquire_jd', {
    data: body,
  });

export interface BusinessAssetBody {
  /** The asset that is edited; without it a new one is made. */
  jd_id?: Id;
  asset_type?: unknown;
  trade_type?: unknown;
  service_type?: unknown;
  form_data: FormAnswer[];
}

export const businessAssetUpload = (body: BusinessAssetBody) =>
  request<ResponseBody<JobDescriptionRecord>>(
    types.BUSINESS_ASSET_UPLOAD,
    'POST',
    '/users/upload_business_asset',
    {
      data: body,
    },
  );
