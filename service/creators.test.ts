/** @jest-environment node */
import * as connectionActions from '../src/store/actions/connectionActions';
import * as eventActions from '../src/store/actions/eventActions';
import * as homeActions from '../src/store/actions/homeActions';
import * as ideaActions from '../src/store/actions/ideaActions';
import * as loginActions from '../src/store/actions/loginActions';
import * as momentActions from '../src/store/actions/momentActions';
import * as recruitActions from '../src/store/actions/recruitActions';
import { answersAll, sample } from '../test/service';
import { comments } from './comments';
import { needsOf } from './needs';

// Every request that the app can send is answered with the fields that its screens read.

const id = (slug: string) => sample.member(slug).id;
const ownNeed = needsOf(sample).find((need) => need.owner.slug === 'lin-zhixia')!.id;
const paginate = { page: 1, per: 10 };
const ownComment = (subject: number) =>
  comments(sample)
    .of(subject)
    .find(({ member }) => member.slug === 'lin-zhixia')!.id;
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

const answers = [{ title: '一句话', answer: '想一起做' }];
const body = { comment: '很有意思' };
const comment =
  'data.id data.user_id data.name data.avatar data.comment data.created_at_friendly data.can_delete';
const commentRows = comment.replaceAll('data.', 'data[].');

const project = sample.project('pai-chan-zhu-shou').id;
const projectRow = `data[].id data[].title data[].cover data[].city data[].investment data[].team_members
  data[].vertical data[].sub_vertical data[].last_accessed_at ${page}`;
const tab =
  'login after_click.action hot_searches[] personal_searches[] top_search cats[].vertical cats[].total';
const applicants = `data[].id data[].number data[].name data[].answers[] data[].phone data[].created_at
  questions[] exported_file.title exported_file.url ${page}`;

describe('projects', () => {
  const ideaBody = {
    idea: {
      title: '新项目',
      cover: 'http://a/logo.png',
      city: '苏州',
      investment: '10万以下',
      team_members: '1-3人',
      partners_count: 2,
      description: '一件还没有人做好的事',
      recruit: false,
    },
  };
  answersAll(ideaActions, 'lin-zhixia', {
    fetchIdeaList: [[{ paginate }], `${projectRow} ${tab} banners[].cover`],
    fetchScalingIdeaList: [[{ paginate: { page: 2, per: 5 } }, true], `${projectRow} ${tab}`],
    fetchIdeaRecList: [
      [{ paginate }],
      `data[].id data[].title data[].slogan data[].banner data[].vertical data[].partner_model data[].partner_geo
       data[].lifted_at tab0Title tab1Title tab2Title jd_options.role[] ${tab} ${page}`,
    ],
    fetchCollectionList: [[{ paginate, collection_id: 62001 }], `${projectRow} meta.total_count`],
    fetchSearchList: [[{ paginate, query: '工厂' }], `${projectRow} meta.total_count`],
    saveNewSort: [[['餐饮']], 'cats[].vertical cats[].icon cats[].total'],
    fetchIdeaDetail: [
      [project],
      `data.detail.id data.detail.status data.detail.title data.detail.cover data.detail.images[] data.detail.city
       data.detail.investment data.detail.team_members data.detail.partners_count data.detail.description
       data.detail.views_count data.detail.followers_count data.detail.updated_at data.detail.reviewer_comment
       data.detail.skills[].id data.detail.all_skills[].id data.detail.bp.url data.detail.bp.name
       data.detail.bp.permission_formatted data.detail.bp.total_viewers data.detail.funders_group.id
       data.detail.funders_group.title data.detail.funders_group.capacity data.detail.funders_group.progress
       data.detail.funders_group.avatars[] data.detail.funders_group.button.action
       data.detail.funders_group.form[].title data.detail.funders_group.moments[].text
       data.detail.funders_group.total_moments data.follow_status data.own_idea data.user_flagged data.share_url
       data.publisher.id data.publisher.name data.job_descriptions[].id data.current_user_avatar data.new_applys
       data.alertTextOnCanNotDeleteIdea`,
    ],
    followIdea: [[project], ''],
    unfollowIdea: [[project], ''],
    reportIdea: [[{ category: '项目信息虚假' }, project], ''],
    fetchIdeaComment: [[{ paginate }, project], `${commentRows} ${page}`],
    composeIdeaComment: [[body, project], comment],
    replyIdeaComment: [[project, { ...body, comment_id: comments(sample).of(project)[0]!.id }], comment],
    removeIdeaComment: [[project, { comment_id: ownComment(project) }], ''],
    createIdea: [[ideaBody], 'after_click'],
    fetchNeedTags: [[true], 'data[].id data[].name'],
    createNeedTag: [[{ name: '新标签' }], 'data.id data.name'],
    fundersGroupCreate: [[sample.project('hua-yan-dan').id, answers], 'data.button.action data.button.text'],
    fundersGroupJoin: [[61001, answers], 'data.button.action data.button.text'],
    fetchApplyList: [[61001, { paginate }], applicants],
  });
});

describe('quick-recruit listings', () => {
  const listing = sample.listing('zhao-pai-chan').id;
  const recruitBody = {
    title: '新招募',
    slogan: '一起开第二家',
    vertical: '餐饮',
    sub_vertical: '咖啡茶饮',
    partner_geo: '全国',
    partner_model: '单店合作',
    partner_money_min: '1000',
    partner_money_max: '2000',
    product: '奶茶',
    customer: '街坊',
    current_scale: '3',
    start_year: 2020,
    hq_city: '杭州',
    highlights: '账本先给你看',
    licenses: ['http://a/1.png'],
    onepagers: ['http://a/2.png'],
  };
  const record = `data.id data.user_id data.title data.slogan data.banner data.status data.share_url data.vertical
    data.sub_vertical data.partner_geo data.partner_model data.partner_money_min data.partner_money_max data.product
    data.customer data.highlights data.start_year data.hq_city data.current_scale data.is_initial
    data.bottom_action data.bottom_title data.form[].title data.total_views data.total_applys data.licenses[]
    data.licenses_small[] data.onepagers[]`;
  answersAll(recruitActions, 'lin-zhixia', {
    fetchRecruitList: [[{ paginate }], `data[].id ${page}`],
    fetchMyRecruitList: [
      [{ paginate }],
      `data[].id data[].project data[].title data[].banner data[].status data[].status_formatted data[].action
       data[].action_formatted ${page}`,
    ],
    fetchRecruitDetail: [
      [listing],
      `${record} data.top_action data.top_title data.top_enabled data.top_notification data.new_applys
       data.access_apply_list data.moments[].text data.total_moments data.faqs[].title data.press_releases[].url
       price_options[].title price_options[].name options.partner_geo[] options.partner_model[] options.my_role[]
       options.initial_period[]`,
    ],
    composeRecruit: [[recruitBody], ''],
    updateRecruit: [[listing, recruitBody, true], record],
    removeRecruit: [[listing], ''],
    retopRecruit: [[listing], ''],
    uploadVideo: [[listing, { video: 'http://a/1.mp4' }], ''],
    removeRecruitVideo: [[listing], ''],
    fetchApplyList: [[listing, { paginate }], applicants],
    recruitUploadApply: [[sample.listing('zhao-nai-cha').id, answers], ''],
  });
});

describe('events and clubs', () => {
  const event = (slug: string) => sample.event(slug).id;
  const open = event('shi-er-ren-wan-fan');
  const past = event('yi-zhang-tu-zhi');
  const club = sample.club('su-zhou-che-jian').id;
  const eventRow = `data[].id data[].cover data[].status data[].title data[].address data[].start_at_formatted_cn
    data[].end_at_formatted data[].registered_total data[].max_total`;
  const eventBody = {
    title: '看一家小厂',
    city: '苏州',
    max_ideas: 3,
    max_users: 10,
    start_at: '2099-01-02 09:30',
    end_at: '2099-01-02 11:30',
    description: '跟着一张订单走一圈',
    venue_features: ['白板'],
    venue_name: '车间',
    venue_address: '织梭路 6 号',
    venue_detail: [{ url: 'http://a/1.png', position: 0 }],
  };
  const record = `data.id data.title data.status data.status_formatted data.description data.facilitator.id
    data.facilitator.name data.start_end_formatted data.start_at_formatted data.end_at_formatted data.city
    data.address data.venue_name data.venue.images[] data.venue.big_images[] data.max_ideas data.max_users
    data.registered_ideas_total data.registered_users_total data.can_rsvp data.own_event`;
  const clubFields = `id name banners[] avatars.members[] avatars.projects[] avatars.events[] total_members total_ideas
    total_events last_broadcasted_message last_broadcasted_at last_broadcasted_by_user member host can_apply
    host_application_pending form[].title hosts[].id hosts[].name hosts[].status_role
    event_reviews[].event_id event_reviews[].comment coming_events[].id`;
  // A review completes the verdict given before: see the events' own tests.
  const { composeEventReview: _, ...actions } = eventActions;
  answersAll(actions, 'lin-zhixia', {
    fetchEventList: [[{ paginate }, club], `${eventRow} action.title ${page}`],
    fetchEventDetail: [
      [past],
      `${record} data.registered_users[].user_avatar data.registered_ideas[].idea_cover data.review_tags[].count data.reviews[].comment data.reviews[].user_name
       data.meta.total_pages`,
    ],
    fetchImageEventDetail: [
      [event('shi-fen-zhong-lu-yan')],
      'data.id data.one_pager[] data.registered_total_message data.status data.status_formatted data.form[] data.rsvp_url',
    ],
    fetchCommentList: [
      [{ paginate }, past],
      `data[].id data[].user_id data[].user_name data[].comment data[].created_at_formatted ${page}`,
    ],
    fetchAllUsersList: [[true, open, { paginate }], `${member} ${page}`],
    fetchAllIdeasList: [[false, club, { paginate }], projectRow],
    registerEventUser: [[open], 'data.user_id data.user_avatar'],
    registerEventIdea: [[open, project], 'data.idea_id data.idea_cover'],
    uploadEventForm: [[event('yang-ji-zhi-ye'), answers], ''],
    quitEventRegistion: [[event('zou-jin-ban-jin-chang')], 'data.user_id'],
    eventCheckIn: [[event('xiao-dian-yu-xiao-cang'), 'KM-LIANGZHU-0'], ''],
    eventVenueReview: [[past, { event_good: true, venue_good: true, tags: ['干货多'] }], 'data.review_id'],
    composeEvent: [[eventBody], record],
    updateEvent: [[event('jia-meng-da-hui'), eventBody], record],
    removeEvent: [[event('jia-meng-da-hui')], ''],
    cancelEvent: [[event('jia-meng-da-hui'), { reason: '天气原因' }], ''],
    fetchVenueList: [[{ paginate }], `data[].id data[].name data[].features data[].images ${page}`],
    fetchVenueDetail: [[64001], 'data.name data.features[]'],
    composeVenue: [[{ name: '车间' }], 'data.id data.name'],
    updateVenue: [[64016, { name: '车间' }], 'data.name'],
    fetchGroupList: [
      [{ paginate }],
      `data[].id data[].cover data[].name data[].member data[].host data[].active data[].total_members
       data[].total_ideas data[].total_events data[].rsvping login ${page}`,
    ],
    fetchGroupDetail: [[club], clubFields],
    joinLeaveGroup: [[true, club], ''],
    composeGroupNotice: [[club, '周六见'], clubFields],
    applyGroupHost: [[sample.club('shang-hai-zhou-si').id, answers], ''],
  });
});

describe('moments', () => {
  const moment = sample.moments[0]!.id;
  const record = `data.id data.text data.images data.author_info.id data.author_info.name data.comment_info
    data.upvoters data.downvoters data.commenters data.can_delete data.show_button data.created_at_friendly
    data.month data.day`;
  const rows = record.replaceAll('data.', 'data[].');
  answersAll(momentActions, 'lin-zhixia', {
    fetchMoments: [[{ paginate, type: 'Idea' }], `${rows} data[].momentable_type ${page}`],
    fetchMomentList: [
      [{ paginate, momentable: { type: 'Idea', id: project } }],
      `${rows} can_update call_for_moment form[].title form_data[].answer ${page}`,
    ],
    postMoment: [[{ form_data: answers }], `${record} data.momentable_type`],
    deleteMoment: [[moment], ''],
    upVoteMoment: [[moment], `${record} data.vote_status`],
    downVoteMoment: [[moment], `${record} data.vote_status`],
    fetchComments: [[{ paginate }, moment], `${commentRows} ${page}`],
    postComment: [['好', moment], `${comment} data.moment_id`],
    replyComment: [
      [{ ...body, comment_id: comments(sample).of(moment)[0]!.id }, moment],
      `${comment} data.moment_id`,
    ],
    deleteComment: [[ownComment(moment)], 'data.id data.moment_id'],
    fetchMomentNotifications: [
      [{ paginate }],
      `data[].id data[].user_id data[].name data[].avatar data[].action data[].created_at_friendly
       data[].moment_data.id data[].moment_data.text ${page}`,
    ],
    archiveMomentNotifications: [[{ ids: [1] }], ''],
  });
});
