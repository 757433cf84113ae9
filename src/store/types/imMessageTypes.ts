/** What the values inside a chat message mean. */

export const EMMessageDirection = { EMMessageDirectionSend: 0, EMMessageDirectionReceive: 1 } as const;

export const EMMessageStatus = {
  EMMessageStatusPending: 0,
  EMMessageStatusDelivering: 1,
  EMMessageStatusSucceed: 2,
  EMMessageStatusFailed: 3,
} as const;

/** The same, and whether the receiver has read it. */
export const KMMessageStatus = {
  KMMessageStatusPending: 0,
  /** The service has it. */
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
  /** Exchange of WeChat ids. */
  KMMessageBodyTypeWechat: 8,
  /** Exchange of phone numbers. */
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

/** The state of an exchange card. */
export const KMMessageBodyStatus = {
  KMMessageBodyStatusPending: 0,
  KMMessageBodyStatusAccepted: 1,
  KMMessageBodyStatusRefused: 2,
} as const;

/** What the error codes of a chat store mean. */
export const EMMessageError: Readonly<Record<number, string>> = {
  1: '一般错误',
  2: '网络不可用',
  3: '数据库操作失败',
  4: '超过服务器限制',
  100: 'Appkey无效',
  101: '用户名无效',
  102: '密码无效',
  103: 'URL无效',
  104: 'Token无效',
  200: '用户已登录',
  201: '用户未登录',
  202: '密码验证失败',
  203: '用户已存在',
  204: '用户不存在',
  205: '参数不合法',
  206: '当前用户在另一台设备上登录',
  207: '当前用户从服务器端被删掉',
  208: '用户注册失败',
  209: '更新推送设置失败',
  210: '消息已发出，但被对方拒收了',
  211: '绑定device token失败',
  212: '解除device token失败',
  213: '已经在其他设备上绑定了，不允许自动登录',
  214: '登录的设备数达到了上限',
  215: '用户在群组或聊天室中被禁言',
  216: '用户已经修改了密码',
  217: '被其他设备踢掉了',
  300: '服务器未连接',
  301: '服务器超时',
  302: '服务器忙碌',
  303: '未知服务器错误',
  304: '获取DNS设置失败',
  305: '服务被禁用',
  400: ' 文件没有找到',
  401: '文件无效',
  402: '上传文件失败',
  403: '下载文件失败',
  404: '删除文件失败',
  405: '文件体积过大',
  500: '消息无效',
  501: '消息内容包含不合法信息',
  502: '单位时间发送消息超过上限',
  503: '加密错误',
  504: '消息撤回超过时间限制',
};

type Values<Table> = Table[keyof Table];
export type Direction = Values<typeof EMMessageDirection>;
export type MessageStatus = Values<typeof KMMessageStatus>;
export type BodyType = Values<typeof EMMessageBodyType>;
export type CardStatus = Values<typeof KMMessageBodyStatus>;
