import {
  type AttachmentDraft,
  attachmentService,
  type DownloadedFile,
} from '../shell/attachments/attachmentService';

export interface UploadOptions {
  /** False as soon as the file is no longer wanted where it was meant to go. */
  active?: () => boolean;
  circleId?: number;
}

interface Files {
  createDraft: (uri: string, photo: boolean) => Promise<AttachmentDraft>;
  upload: (draft: AttachmentDraft, options: UploadOptions) => Promise<{ id: number }>;
  download: (id: number) => Promise<DownloadedFile>;
}

export const files = attachmentService as unknown as Files;
