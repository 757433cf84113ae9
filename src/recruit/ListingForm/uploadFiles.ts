import { DropDownHolder } from '../../shell/DropDownHolder';
import type { RecruitBody } from '../../store/records/recruit';
import { type OnProgress, Uploader } from '../../ui/forms/Uploader';
import type { ListingForm } from './listing';

interface Files {
  /** The new address of each picture that lay on this device. */
  uploaded: Map<string, string>;
  bp: RecruitBody['bp'];
}

/** Sends pictures and plan that lie on this device; nothing when one of them has failed, which the member is told. */
export async function uploadFiles(form: ListingForm, onProgress: OnProgress): Promise<Files | undefined> {
  const { plan } = form;
  const local = [...form.licenses, ...form.onepagers].filter((picture) => !picture.startsWith('http'));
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
