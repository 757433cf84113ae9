import { overrides, serviceHost } from './host';

/**
 * All values that a deployment can change. In the browser build, the server can override them in the HTML page.
 */
export interface Settings {
  /** Origin of the REST API, without a trailing slash. */
  restApi: string;
  /** Origin of the public copies of detail records. */
  cdnApi: string;
  uploadUrl: string;
  chatSocketUrl: string;
  /** The object storage for members' pictures and files. The app only trusts addresses on these hosts. */
  storage: {
    /** Origins of files, of thumbnails, and of the object storage's API. */
    imageHost: string;
    thumbnailHost: string;
    endpoint: string;
    /** The bucket for public files, and the one in which new files wait for their check. */
    publicBucket: string;
    stagingBucket: string;
  };
  wechatAppId: string;
  /** Needed to sign in with WeChat. The repository doesn't contain it, so each deployment has to set it. */
  wechatAppSecret: string;
  /** Sent with each request for consent. WeChat must return the same value. */
  wechatState: string;
  wechatOAuthHost: string;
  pushAppKey: string;
  /** Receives events about the use of the app. If empty, none are sent. */
  analyticsUrl: string;
  /** The service's page at which payments and credit checks end inside the app. */
  returnPage: string;
  /** The address to which a credit check is told to return. */
  returnUrl: string;
  /** The service's web pages that the app opens. */
  pages: { site: string; terms: string; privacy: string; about: string; privacyHistory: string };
  /** How members can reach the customer service. `chatId` is its id in chats, since it has no member number. */
  customerService: { wechat: string; email: string; chatId: string };
  /** Address of the QR code for the service's WeChat account. */
  serviceAccountCode: string;
  /** Host name of the mobile site. Links to it open screens of the app. */
  mobileSite: string;
  /** Origin of the public web pages of members, projects and events. */
  memberSite: string;
  /** The name by which a map app identifies this one. */
  mapSource: string;
  /** The address of the language model that plays a member when operators test the venue. */
  driverEndpoint: string;
  /** Ids of public records that the diagnostics request. */
  selfTestSamples: { ideas: string; users: string; projects: string };
  /** Allows the app's address to sign in a sample member and open any screen. Only for development. */
  openByAddress: boolean;
}

export const settings: Settings = {
  restApi: serviceHost,
  cdnApi: serviceHost,
  uploadUrl: `${serviceHost}/micro/upload`,
  chatSocketUrl: `${serviceHost.replace(/^http/, 'ws')}/cable`,
  storage: {
    imageHost: serviceHost,
    thumbnailHost: serviceHost,
    endpoint: serviceHost,
    publicBucket: 'kinmora',
    stagingBucket: 'kinmora-staging',
  },
  wechatAppId: 'wx0000000000000000',
  wechatAppSecret: '',
  wechatState: 'kinmora',
  wechatOAuthHost: serviceHost,
  pushAppKey: '000000000000000000000000',
  analyticsUrl: '',
  returnPage: `${serviceHost}/pages/return`,
  returnUrl: `${serviceHost}/pages/return`,
  pages: {
    site: `${serviceHost}/`,
    terms: `${serviceHost}/eula`,
    privacy: `${serviceHost}/privacy`,
    about: `${serviceHost}/about_us?from_app=1`,
    privacyHistory: `${serviceHost}/pages/privacy-history`,
  },
  customerService: { wechat: 'km_kefu_example', email: 'kefu@kinmora.example', chatId: 'kinmorakefu' },
  serviceAccountCode: `${serviceHost}/pictures/wechat_qrcode.png`,
  mobileSite: serviceHost.replace(/^https?:\/\//, ''),
  memberSite: serviceHost,
  mapSource: 'kinmora',
  driverEndpoint: `${serviceHost}/compatible-mode/v1/chat/completions`,
  selfTestSamples: { ideas: '20001', users: '1001', projects: '50001' },
  openByAddress: __DEV__,
  ...overrides,
};
