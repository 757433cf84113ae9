/** Fixed values of the app. Values that a deployment can change are in `settings`. */
export const appConstants = {
  APP_VERSION: '6.2.2',
  KINMORA_WECHAT_SCOPE: 'snsapi_userinfo',
  /** Prefix of the member number in the alias for push messages. */
  KINMORA_JPSUH_PREFIX: 'production',
  JPUSH_CHANNEL: 'developer-default',
  DETAIL_V2_APP_VERSION: '6.1.4',
  DETAIL_V2_DEFAULT_ENABLED: false,
  DETAIL_V2_MIN_APP_VERSION: '6.1.4',
  DETAIL_V2_STORAGE_KEY: 'detail_v2_enabled',
  DETAIL_V2_USER_OVERRIDE_KEY: 'detail_v2_user_override',
  DETAIL_V2_SERVER_DEFAULT_KEY: 'detail_v2_server_default',
  DETAIL_V2_FORCE_OFF_KEY: 'detail_v2_force_off',
  DETAIL_V2_LOG_PERSIST_KEY: 'detail_v2_log_recent',
  DETAIL_V2_LOG_RING_SIZE: 200,
  DETAIL_V2_LOG_PERSIST_SIZE: 50,
} as const;
