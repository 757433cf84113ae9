import { overrides, serviceHost } from './host';

/** Every value that a deployment may change. The server of the browser build can override them in the page. */
export interface Settings {
  /** Origin of the REST API, without a trailing slash. */
  restApi: string;
  /** Origin of the public detail records. */
  cdnApi: string;
  uploadUrl: string;
  chatSocketUrl: string;
  /** Where members' pictures and files lie; only addresses on these hosts are trusted. */
  storage: {
    /** Origins of the files, of their small pictures, and of the object storage itself. */
    imageHost: string;
    thumbnailHost: string;
    endpoint: string;
    /** What members may see, and where a file waits until it was checked. */
    publicBucket: string;
    stagingBucket: string;
  };
  wechatAppId: string;
  /** Needed by the sign-in exchange; a deployment supplies it, the repository holds none. */
  wechatAppSecret: string;
  /** Sent with an authorisation request and compared when it returns. */
  wechatState: string;
  wechatOAuthHost: string;
  pushAppKey: string;
  /** Where events about the use of the app go; empty = nowhere. */
  analyticsUrl: string;
  /** Outside pages (payment, credit check) lead here when they are done. */
  returnUrl: string;
  /** Web pages of the service that the app opens. */
  pages: { site: string; terms: string; privacy: string; about: string; privacyHistory: string };
  /** How members reach the people behind the service; in a chat they have an id without a number. */
  customerService: { wechat: string; email: string; chatId: string };
  /** The code of the service's own WeChat account, for members to save. */
  serviceAccountCode: string;
  /** Host name of the mobile site; links into it lead to screens of the app. */
  mobileSite: string;
  /** Origin of the public pages of what members share. */
  memberSite: string;
  /** How the app names itself to a map app. */
  mapSource: string;
  /** The model that plays a member when the operators test the venue. */
  driverEndpoint: string;
  /** Ids of public records that the diagnostics read. */
  selfTestSamples: { ideas: string; users: string; projects: string };
  /** Development: the page's address can sign in a sample member and open any screen. */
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
