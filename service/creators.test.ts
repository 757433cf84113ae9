/** @jest-environment node */
import * as connectionActions from '../src/store/actions/connectionActions';
import * as loginActions from '../src/store/actions/loginActions';
import { answersAll, sample } from '../test/service';

// Every request that the app can send is answered with the fields that its screens read.

const id = (slug: string) => sample.member(slug).id;
const paginate = { page: 1, per: 10 };
const member = 'data[].id data[].number data[].name data[].avatar data[].status_role';
const page = 'meta.current_page meta.total_pages';

describe('connections', () => {
  answersAll(connectionActions, 'lin-zhixia', {
    fetchFriendList: [[{ paginate }], `${member} ${page}`],
    fetchSearchList: [[{ name: '何' }], member],
    removeFriend: [[id('he-jingchuan')], ''],
    fetchPendingFriendList: [[{ paginate }], `${member} data[].state ${page}`],
    accpetNewFriend: [[id('han-yu')], ''],
    refuseNewFriend: [[id('han-yu')], ''],
    fetchReceivedIntrList: [
      [{ paginate }],
      `data[].id data[].sender_id data[].content data[].created_at data[].status data[].name ${page}`,
    ],
    fetchSentIntrList: [
      [{ paginate }],
      `data[].id data[].receiver_id data[].receiver_number data[].is_friend data[].content data[].name ${page}`,
    ],
    fetchContactInfo: [
      [{ number: sample.member('qian-minhua').number }],
      `data.user.id data.user.slogan data.sender.name data.templates[] data.alert_preferences[].content
       data.total_sent_introductions data.sent_introductions[].content`,
    ],
    sendIntroToUser: [
      [{ receiver_id: id('qian-minhua'), content: '你好', as_template: false }],
      'add_to_im data.receiver_number',
    ],
    acceptFriendRequest: [[98001], ''],
    refuseFriendRequest: [[98001], ''],
    fetchInterMessageList: [
      [{ paginate }],
      `data[].id data[].text data[].created_at data[].viewed data[].redirect ${page}`,
    ],
    fetchSystemMessageList: [
      [{ paginate }],
      `data[].id data[].title data[].description data[].created_at data[].viewed ${page}`,
    ],
    removeSysMessage: [[[95001]], ''],
    fetchUnreadMessageCount: [
      [],
      'data.total data.pending_friends data.introductions data.system_notifications data.notifications',
    ],
  });
});

const signedIn = 'data.id data.number data.token.auth_token';
const newcomer = { phone: '13912345678', identifying_code: '5678', password: 'secret1' };

describe('sign-in', () => {
  answersAll(loginActions, 'lin-zhixia', {
    fetchLoginCode: [[{ phone: '13912345678' }], ''],
    loginGetToken: [[{ phone: '13800000001', password: 'kinmora1' }], signedIn],
    signupNewUser: [[newcomer], `${signedIn} to_wechat to_tabbar`],
    resetPassword: [[{ phone: '13800000001', identifying_code: '0001', password: 'secret1' }], ''],
    wechatLogin: [[{ openid: 'o', unionid: 'u' }], signedIn],
    bindWechat: [[{ code: 'c', app_id: 'wx0000000000000000' }], 'data'],
    unBindWechat: [[], ''],
    appleLogin: [[{ userIdentity: 'i', jwt: 'j' }], signedIn],
    bindApple: [[{ userIdentity: 'i' }], 'data'],
    unbindApple: [[], ''],
    fetchUserStatus: [
      [],
      `data.needs_onboarding data.onboarding_status.phone data.wechat_binding_config.app_id
       data.wechat_binding_config.bind_api`,
    ],
    skipWechatLinkedin: [[], 'data'],
    fetchLaunchAds: [['developer', { width: 390, height: 844 }], 'data.cover data.redirect'],
    reportDevice: [['type', 'token'], ''],
  });
});
