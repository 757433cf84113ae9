/** An attachment as the service describes it. */
export interface AttachmentRow {
  id: number;
  key: string;
  sha256: string;
  size: number;
  name: string;
  content_type: string;
  status: 'awaiting_upload' | 'verifying' | 'ready' | 'attached' | 'failed';
  error_code?: string;
  url?: string;
  download_url?: string;
  thumbnail_url?: string;
}

/** Permission to upload one file to the object storage. */
export interface UploadTicket {
  endpoint: string;
  bucket: string;
  key: string;
  credentials: {
    access_key_id: string;
    access_key_secret: string;
    security_token: string;
    expiration: string;
  };
  headers: Record<string, string>;
}
