import { DropDownHolder } from '../../shell/DropDownHolder';
import type { RecruitBody } from '../../store/records/recruit';
import { type OnProgress, Uploader } from '../../ui/forms/Uploader';
import { isLocal } from '../../ui/forms/uploadLocal';
import type { ListingForm } from './listing';

interface Files {
  /** Maps each picture of this device to its new web address. */
  uploaded: Map<string, string>;
  bp: RecruitBody['bp'];
}

/**
 * Uploads the pictures and the plan that are still on this device. If one fails, the member is told and the
 * result is undefined.
 */
export async function uploadFiles(form: ListingForm, onProgress: OnProgress): Promise<Files | undefined> {
  const { plan } = form;
  const local = [...form.licenses, ...form.onepagers].filter(isLocal);
  const file = plan && 'filePath' in plan ? plan : undefined;
  const [pictures, stored] = await Promise.all([
    Uploader.uploadImages(local, onProgress),
    file && Uploader.uploadPDF(file.filePath),
  ]);
  const problem = pictures.error === undefined ? stored?.error : '图片上传出错';
  if (problem !== undefined) {
    DropDownHolder.showError('', problem);
    return undefined;
  }
  return {
    uploaded: new Map(local.map((picture, index) => [picture, pictures.urls?.[index] ?? ''])),
    bp: file ? { url: stored?.url ?? '', title: file.fileName } : (plan as RecruitBody['bp']),
  };
}
