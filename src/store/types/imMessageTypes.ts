/** The values of the fields in a chat message. */

export const EMMessageDirection = { EMMessageDirectionSend: 0, EMMessageDirectionReceive: 1 } as const;

export const EMMessageStatus = {
  EMMessageStatusPending: 0,
  EMMessageStatusDelivering: 1,
  EMMessageStatusSucceed: 2,
  EMMessageStatusFailed: 3,
} as const;

/** The same states, and one for messages that the receiver has read. */
export const KMMessageStatus = {
  KMMessageStatusPending: 0,
  /** The service has received it. */
  KMMessageStatusDelivering: 1,
  KMMessageStatusSucceed: 2,
  KMMessageStatusFailed: 3,
  KMMessageStatusRead: 4,
} as const;

export const EMMessageBodyType = {
  EMMessageBodyTypeText: 1,
  EMMessageBodyTypeImage: 2,
  EMMessageBodyTypeVoice: 3,
  EMMessageBodyTypeLocation: 4,
  KMMessageBodyTypeFile: 6,
  /** An exchange of WeChat ids: the request or its answer. */
  KMMessageBodyTypeWechat: 8,
  /** An exchange of phone numbers: the request or its answer. */
  KMMessageBodyTypePhone: 9,
  /** A speed contact. */
  KMMessageBodyTypeIntroduction: 10,
} as const;

export const EMDownloadStatus = {
  EMDownloadStatusPending: 0,
  EMDownloadStatusDownloading: 1,
  EMDownloadStatusSucceed: 2,
  EMDownloadStatusFailed: 3,
} as const;

/** The state of an exchange of WeChat ids or phone numbers. */
export const KMMessageBodyStatus = {
  KMMessageBodyStatusPending: 0,
  KMMessageBodyStatusAccepted: 1,
  KMMessageBodyStatusRefused: 2,
} as const;

type Values<Table> = Table[keyof Table];
export type Direction = Values<typeof EMMessageDirection>;
export type MessageStatus = Values<typeof KMMessageStatus>;
export type BodyType = Values<typeof EMMessageBodyType>;
export type CardStatus = Values<typeof KMMessageBodyStatus>;
