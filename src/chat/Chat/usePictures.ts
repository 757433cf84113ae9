/*
 * Takes a picture from the picker through the upload to a stored message record, which it hands to
 * sendMessage. The contact number decides both the picker and the upload: chats with members go
 * through attachmentService, and others through ImagePickerManager and uploadImageToOSS. Both
 * uploads return the same pair of addresses, so the message is created in one way. The preview is
 * separate state: it shows a path at once and may switch to the downloaded file later.
 */
import { useCallback, useState } from 'react';
import { AttachmentFileModule } from '../../platform/AttachmentFileModule';
import { ImagePickerManager } from '../../platform/ImagePickerManager';
import { KMEMModule } from '../../platform/KMEMModule';
import { originalUrl, secureUrl, stripLegacyStyle } from '../../shell/attachments/addresses';
import { attachmentService, type DownloadedFile } from '../../shell/attachments/attachmentService';
import { uploadImageToOSS } from '../../shell/attachments/uploadImageToOSS';
import { imageMultiplePickerConfig } from '../../shell/commonUtils';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { KMMessage } from '../../store/records/message';
import { EMDownloadStatus } from '../../store/types/imMessageTypes';
import type { Talk } from './talk';

/**
 * Accepts digits without a leading zero: '1024' is a member, while '012', 'service' and an empty
 * number take the other way.
 */
const isMember = (contactNumber: string) => /^[1-9]\d*$/.test(contactNumber);

/** Chooses, sends and opens pictures. */
export function usePictures(
  { contactId, contactNumber, ext }: Talk,
  sendMessage: (record: KMMessage) => void,
) {
  const [isUploading, setUploading] = useState(false);
  const [preview, setPreview] = useState<{ messageId: string; path: string }>();

  async function pick() {
    if (!isMember(contactNumber)) {
      const config = { ...imageMultiplePickerConfig, allowsEditing: false };
      // Without a uri nothing is sent. The picker doesn't wait for sendPicture, which reports its
      // own errors.
      return ImagePickerManager.showImagePicker(config, ({ uri }) => uri && sendPicture(uri));
    }
    try {
      const [file] = await AttachmentFileModule.openDocumentPicker({ multiple: false, images: true });
      // An empty result ends here without a message.
      if (file) await sendPicture(file.uri);
    } catch (error) {
      // The || also replaces an empty message, so the notice is not left blank.
      DropDownHolder.showError('', (error as Error).message || '未能读取照片，请重试');
    }
  }

  /** Continues even if the member leaves the chat. */
  async function sendPicture(uri: string) {
    setUploading(true);
    try {
      // Must finish before the message is created, because the record carries the remote
      // addresses. If it fails, no message appears in the chat.
      const addresses = await (isMember(contactNumber) ? toMember(uri, contactNumber) : toService(uri));
      const fields = {
        conversationId: contactId,
        ...ext,
        ...addresses,
        imageLocalPath: uri,
        imageFileURI: uri,
      };
      // The finally block doesn't wait for this callback, so isUploading covers the upload but not
      // necessarily the storing of the message.
      KMEMModule.createImageMessage(fields, (record) => {
        if (record) sendMessage(record);
        else DropDownHolder.showError('', '创建图片消息失败，请重试');
      });
    } catch (error) {
      DropDownHolder.showError('', (error as Error).message || '图片上传失败，请重试');
    } finally {
      setUploading(false);
    }
  }

  function onPreviewImage(path: string, downloadStatus: number | undefined, messageId: string) {
    // Shows the given path first, so the preview opens without waiting for the download.
    setPreview({ messageId, path });
    if (downloadStatus !== EMDownloadStatus.EMDownloadStatusPending) return;
    KMEMModule.downloadBigImage(messageId, (record) => {
      const full = record?.body?.localPath;
      // The preview may be closed or show another picture by now.
      if (full) setPreview((now) => (now?.messageId === messageId ? { messageId, path: full } : now));
    });
  }

  const path = preview?.path ?? '';
  // Stays the same function until the path changes, so a new path also gives the preview a new
  // load.
  const load = useCallback(() => resolveChatImage(path), [path]);
  return {
    isUploading,
    pick,
    onPreviewImage,
    preview: { visible: preview !== undefined, load, onClose: () => setPreview(undefined) },
  };
}

async function toMember(uri: string, recipientNumber: string) {
  const draft = await attachmentService.createDraft(uri);
  const { url = '', key, thumbnail_url } = await attachmentService.upload(draft, { recipientNumber });
  const imageRemoteUrl = originalUrl(url, key) || url;
  // Without a thumbnail the full picture stands in, so the message has something to show in the
  // list.
  return { imageRemoteUrl, thumbnailRemoteUrl: thumbnail_url || imageRemoteUrl };
}

async function toService(uri: string) {
  const imageRemoteUrl = await uploadImageToOSS(uri);
  // The thumbnail is the uploaded object itself, scaled by OSS through the query, so there is no
  // second upload.
  return { imageRemoteUrl, thumbnailRemoteUrl: `${imageRemoteUrl}?x-oss-process=style/thumbnail` };
}

async function resolveChatImage(path: string): Promise<DownloadedFile> {
  const address = secureUrl(stripLegacyStyle(path));
  if (!address) throw new Error('图片已失效，无法查看');
  if (/^https?:\/\//i.test(address)) return attachmentService.downloadChatImage(address);
  return { uri: address, name: '私信图片.jpg', mime: 'image/jpeg' };
}
