/** @jest-environment node */
import * as connectionActions from '../src/store/actions/connectionActions';
import * as homeActions from '../src/store/actions/homeActions';
import * as loginActions from '../src/store/actions/loginActions';
import { answersAll, sample } from '../test/service';
import { needsOf } from './needs';

// Every request that the app can send is answered with the fields that its screens read.

const id = (slug: string) => sample.member(slug).id;
const ownNeed = needsOf(sample).find((need) => need.owner.slug === 'lin-zhixia')!.id;
const paginate = { page: 1, per: 10 };
const member = 'data[].id data[].number data[].name data[].avatar data[].status_role';
const page = 'meta.current_page meta.total_pages';

describe('partners', () => {
  answersAll(homeActions, 'lin-zhixia', {
    fetchUserList: [
      [1],
      `data[].id login salute subtitle total_user_count notice_text project.id project.title
       navs[].title navs[].icon.uri navs[].route banners[].cover banners[].redirect
       hot_searches[] top_search investor_searches.fund[] investor_searches.area[] investor_searches.range[]
       skill_details.popular_skills[].id skill_details.current_skills[].id skill_details.lack_of_skills
       personal_info_complete_notice.question personal_info_complete_notice.answer
       personal_info_complete_notice.button_text personal_info_complete_notice.button_link
       wechat_subscribe_remind jdAlert unread_moment_notifications`,
    ],
    fetchNextUserList: [[2], 'data[].id more_data wechat_subscribe_remind unread_moment_notifications'],
    ignoreUser: [[id('luo-jiheng'), '不感兴趣'], ''],
    fetchNewUserList: [[{ paginate }], `${member} ${page}`],
    fetchUserDetail: [
      [id('he-jingchuan')],
      `data.id data.number data.name data.avatar data.is_vip data.share_url data.friend_status data.star_status
       data.black_listed data.user_flagged data.can_send_intro data.can_add_friend data.current_user_role
       data.industry data.experience data.status_role data.bio data.location data.last_accessed_at
       data.zhima_name_verified data.verified_investor data.social_network.wechat.value
       data.invest_preference.areas[] data.invest_preference.range[] data.total_moments
       data.skills[].name data.required_skills[].name data.professional_experiences[].company
       data.educational_experiences[].school data.other_users[].id`,
    ],
    fetchVerification: [
      [id('he-jingchuan')],
      `data.zhima_name.verification data.zhima_name.header data.zhima_name.title data.zhima_name.subtitle
       data.zhima_name.footer[] data.zhima_credit.title data.zhima_credit.footer[]
       data.speed_verify.price data.speed_verify.product_name`,
    ],
    followUser: [[id('he-jingchuan')], ''],
    unfollowUser: [[id('he-jingchuan')], ''],
    addFriendRequest: [[id('qin-yu')], ''],
    accpetNewFriend: [[id('han-yu')], ''],
    blockUser: [[id('qin-yu')], ''],
    unblockUser: [[id('lou-xiangrong')], ''],
    reportUser: [[{ category: '发布假冒信息' }, id('qin-yu')], ''],
    fetchSearchList: [[{ query: '上海', paginate }], `${member} ${page} meta.total_count`],
    fetchSeekersInCollection: [[paginate, 'hardware'], `${member} ${page}`],
    fetchHirersInCollection: [[paginate, 'hardware'], `data[].id data[].title data[].cover ${page}`],
    fetchSourcesList: [
      [{ paginate }],
      `data[].id data[].title data[].subtitle data[].thumbnail data[].description descriptions[] form event_id
       ${page}`,
    ],
    fetchSourceUserList: [
      [63001, { paginate }],
      `data[].user_id data[].form_data[].title data[].name status status_formatted form ${page}`,
    ],
    fetchForms: [[{ type: 'jd' }], 'title forms[].type forms[].title forms[].form'],
    fetchHomeNeeds: [
      [{ paginate, select: 'hiring' }],
      `data[].id data[].type data[].user_id data[].tags[].name data[].description data[].inquiries.total
       options.role[] options.type[] canShowButtons ${page}`,
    ],
    fetchHomeNeed: [[ownNeed], 'id user_id description tags[].name form inquiries'],
    topMyJD: [[ownNeed], ''],
    recruitMyJD: [[{ ujids: [ownNeed] }], ''],
  });
});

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
