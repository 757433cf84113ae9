/** @jest-environment node */
import * as articleActions from '../src/store/actions/articleActions';
import * as connectionActions from '../src/store/actions/connectionActions';
import * as eventActions from '../src/store/actions/eventActions';
import * as homeActions from '../src/store/actions/homeActions';
import * as ideaActions from '../src/store/actions/ideaActions';
import * as loggerActions from '../src/store/actions/loggerActions';
import * as loginActions from '../src/store/actions/loginActions';
import * as messageActions from '../src/store/actions/messageActions';
import * as missionActions from '../src/store/actions/missionActions';
import * as momentActions from '../src/store/actions/momentActions';
import * as accountActions from '../src/store/actions/profileAccountActions';
import * as careerActions from '../src/store/actions/profileCareerActions';
import * as listActions from '../src/store/actions/profileListActions';
import * as paymentActions from '../src/store/actions/profilePaymentActions';
import * as recruitActions from '../src/store/actions/recruitActions';
import { eventBody, ideaBody, recruitBody } from '../test/bodies';
import { answersAll, sample } from '../test/service';
import { experiences } from './profile/experiences';
import { comments } from './projects/comments';
import { needsOf } from './recruit/needs';

// The answer to every request of the app contains the fields that its screens read.

const id = (slug: string) => sample.member(slug).id;
/**
 * Looked up while the file loads, since the tables below need finished arguments. Without a need
 * of this member, `.id` throws on undefined and no test of the file runs, not just the ones that
 * use it.
 */
const ownNeed = needsOf(sample).find((need) => need.owner.slug === 'lin-zhixia')!.id;
const paginate = { page: 1, per: 10 };
/**
 * Finds the first comment that lin-zhixia wrote on a project or a moment, for the two actions that
 * delete one. The subject is the id of either kind of record. If the member hasn't commented
 * there, this throws while the table is being built.
 */
const ownComment = (subject: number) =>
  comments(sample)
    .of(subject)
    .find(({ member }) => member.slug === 'lin-zhixia')!.id;
/**
 * Field lists are paths separated by white space, where `[]` stands for the elements of a list.
 * This one describes a row of people. It leaves out the page numbers, so the paged lists add
 * `page` after it.
 */
const member = 'data[].id data[].number data[].name data[].avatar data[].status_role';
/**
 * The page numbers stand in `meta`, beside `data`, so they stay the same whatever the rows
 * contain. Some longer constants below already end with them and need no second copy.
 */
const page = 'meta.current_page meta.total_pages';

describe('partners', () => {
  // Each key of a table is an action of the module. Its value holds first the arguments of the
  // call and then the fields that the answer must have. The slug names the member who makes the
  // calls. `answersAll` is called straight from `describe`, not inside a `test`, so it registers
  // the tests itself and the arguments are computed before any of them runs.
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
  // A member has both an `id` and a `number`, and the actions differ in which one they take. For
  // qian-minhua, `fetchContactInfo` gets the number and `sendIntroToUser` the id, and the answer
  // to the latter must bring the number back. Swapping them would still compile if both have the
  // same type, so take care when adding a call.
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

describe('an open chat', () => {
  // Both chat actions address the other person by number, not by id as most calls on people do in
  // the tables above.
  const { number } = sample.member('chen-muye');
  answersAll(messageActions, 'lin-zhixia', {
    fetchWarningText: [[number], 'warningObject.text'],
    heartbeat: [[number], ''],
  });
});

/**
 * Password, WeChat and Apple sign-in must all answer with these same fields. Signing up needs them
 * too, with two more that stand beside `data`.
 */
const signedIn = 'data.id data.number data.token.auth_token';
/**
 * In the calls of this file the code is the last four digits of the phone: a number ending in 5678
 * goes with the code 5678, and one ending in 0001 with 0001. Whoever changes a phone here has to
 * change its code too.
 */
const newcomer = { phone: '13912345678', identifying_code: '5678', password: 'secret1' };

describe('sign-in', () => {
  // `loginGetToken` and `resetPassword` use one phone, and signing up uses another, since the
  // first two need an account that exists while the newcomer must not have one yet.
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

/**
 * The same single answer is sent to every form in this file that takes plain answers: investor
 * groups, listings, events, club hosts, moments and needs. It isn't fitted to the questions of any
 * of them, so a service that insists on matching titles would fail several tables at once.
 */
const answers = [{ title: '一句话', answer: '想一起做' }];
/**
 * Replies spread this and add `comment_id`, the comment they answer. A new comment on a project
 * sends it as it is, while `postComment` for moments takes a bare string.
 */
const body = { comment: '很有意思' };
/**
 * Shared by projects and moments, whose comments have the same shape. The moment actions add
 * `data.moment_id` to it.
 */
const comment =
  'data.id data.user_id data.name data.avatar data.comment data.created_at_friendly data.can_delete';
/**
 * Turns the fields of one record into those of a list: `data.id data.name` becomes `data[].id
 * data[].name`. It replaces each "data." it finds, even inside a longer name, so
 * `data.moment_data.id` would become `data[].moment_data[].id`. Keep such names out of strings
 * that are converted this way.
 */
const commentRows = comment.replaceAll('data.', 'data[].');

const project = sample.project('pai-chan-zhu-shou').id;
/**
 * Unlike `member`, this already ends with the page numbers. The lists of projects therefore add
 * only what is special to them, such as `meta.total_count`.
 */
const projectRow = `data[].id data[].title data[].cover data[].city data[].investment data[].team_members
  data[].vertical data[].sub_vertical data[].last_accessed_at ${page}`;
/**
 * What the three tabs of projects need beside their rows. These fields stand at the top level of
 * the answer and not in `data`, so `replaceAll` must not be used on them.
 */
const tab =
  'login after_click.action hot_searches[] personal_searches[] top_search cats[].vertical cats[].total';
/**
 * Used for two different actions called `fetchApplyList`, one for investor groups and one for
 * listings, so both have to answer alike. The questions stand once beside the rows, and each row
 * has only its own answers.
 */
const applicants = `data[].id data[].number data[].name data[].answers[] data[].phone data[].created_at
  questions[] exported_file.title exported_file.url ${page}`;

describe('projects', () => {
  // These two are called as other members further down. Taking them out of the module leaves
  // `actions` with the ones that lin-zhixia calls, so the object and its table name the same
  // actions.
  const { fundersGroupCreate, fundersGroupJoin, ...actions } = ideaActions;
  // The order of arguments isn't uniform. `fetchIdeaComment` and `composeIdeaComment` take the
  // project last, while `replyIdeaComment` and `removeIdeaComment` take it first. A reply goes to
  // the first comment of the project, whoever wrote it, but a removal needs one of the member's
  // own. The project must therefore keep a comment by lin-zhixia in the sample.
  answersAll(actions, 'lin-zhixia', {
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
    fetchApplyList: [[61001, { paginate }], applicants],
  });
  // Creating a group takes the id of the project, because the group has no id of its own yet.
  answersAll({ fundersGroupCreate }, 'wen-zhiyu', {
    fundersGroupCreate: [[sample.project('hua-yan-dan').id, answers], 'data.button.action data.button.text'],
  });
  // Joining takes the id of the group instead, the same 61001 whose applicants are listed for
  // lin-zhixia above. Both actions must answer with the group's next button.
  answersAll({ fundersGroupJoin }, 'chen-muye', {
    fundersGroupJoin: [[61001, answers], 'data.button.action data.button.text'],
  });
});

describe('quick-recruit listings', () => {
  // The calls that change, remove, top or film a listing, and the list of its applicants, use this
  // one. The application itself goes to another listing, zhao-nai-cha.
  const listing = sample.listing('zhao-pai-chan').id;
  // The fields that reading and updating a listing have in common. An update must therefore return
  // the full record and not just what was changed. Reading adds the counters, the moments and the
  // options of the form, partly beside `data`.
  const record = `data.id data.user_id data.title data.slogan data.banner data.status data.share_url data.vertical
    data.sub_vertical data.partner_geo data.partner_model data.partner_money_min data.partner_money_max data.product
    data.customer data.highlights data.start_year data.hq_city data.current_scale data.is_initial
    data.bottom_action data.bottom_title data.form[].title data.total_views data.total_applys data.licenses[]
    data.licenses_small[] data.onepagers[]`;
  // The entries aren't steps of one story. `removeRecruit` comes before `retopRecruit` and
  // `uploadVideo` on the same listing, so the table relies on no call seeing the removal made by
  // another. Keep this in mind before giving all calls a common state.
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
  // Registering needs an event that still takes people, so the member and the project are both
  // signed up here. The list of users is read from it too.
  const open = event('shi-er-ren-wan-fan');
  // The detail of this event must contain reviews and review tags, which is why it isn't the one
  // used for registering. Its comments and the rating by chen-muye further down rest on it too.
  const past = event('yi-zhang-tu-zhi');
  const club = sample.club('su-zhou-che-jian').id;
  // Ends without the page numbers, unlike `projectRow`, so a paged list has to add `page` itself.
  const eventRow = `data[].id data[].cover data[].status data[].title data[].address data[].start_at_formatted_cn
    data[].end_at_formatted data[].registered_total data[].max_total`;
  // Creating and updating an event must return the same fields as reading one. Reading a past
  // event adds the registered people and projects, the reviews and the number of their pages.
  const record = `data.id data.title data.status data.status_formatted data.description data.facilitator.id
    data.facilitator.name data.start_end_formatted data.start_at_formatted data.end_at_formatted data.city
    data.address data.venue_name data.venue.images[] data.venue.big_images[] data.max_ideas data.max_users
    data.registered_ideas_total data.registered_users_total data.can_rsvp data.own_event`;
  // The fields of a club stand at the top level of the answer, with no `data` around them. Posting
  // a notice must return all of them again, not only the new message.
  const clubFields = `id name banners[] avatars.members[] avatars.projects[] avatars.events[] total_members total_ideas
    total_events last_broadcasted_message last_broadcasted_at last_broadcasted_by_user member host can_apply
    host_application_pending form[].title hosts[].id hosts[].name hosts[].status_role
    event_reviews[].event_id event_reviews[].comment coming_events[].id`;
  // Reviews need an earlier rating, so they are tested with the events.
  const { composeEventReview: _, eventVenueReview, ...actions } = eventActions;
  // The leading flag of `fetchAllUsersList` and `fetchAllIdeasList` tells what the id after it
  // belongs to: true goes with an event and false with a club. The users of an event and the
  // projects of a club are tried, but not the other two pairs. `fetchImageEventDetail` has an
  // event of its own because its answer must contain `one_pager` pictures.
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
  // The rating must answer with a `review_id`. `composeEventReview` is in neither of the two
  // tables.
  answersAll({ eventVenueReview }, 'chen-muye', {
    eventVenueReview: [[past, { event_good: true, venue_good: true, tags: ['干货多'] }], 'data.review_id'],
  });
});

describe('moments', () => {
  // The first moment of the sample must have at least one comment, for the reply, and one by
  // lin-zhixia, for the deletion. If another moment moves to the front and lacks either, the table
  // can't be built and the whole file fails.
  const moment = sample.moments[0]!.id;
  // Posting and voting answer with the full moment, so the same fields are required there as in
  // the lists. Voting adds `vote_status`, and posting the type of the record that the moment
  // belongs to.
  const record = `data.id data.text data.images data.author_info.id data.author_info.name data.comment_info
    data.upvoters data.downvoters data.commenters data.can_delete data.show_button data.created_at_friendly
    data.month data.day`;
  const rows = record.replaceAll('data.', 'data[].');
  // `fetchMoments` filters by type alone, while `fetchMomentList` asks for the moments of one
  // record and so gives both type and id. The type `Idea` goes with the id of a project. Here the
  // moment is the last argument of every comment action, also of the reply, unlike with projects.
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

describe('the own profile and the account', () => {
  // Reading and changing the profile take the member's own id, although the caller is already
  // signed in as the same member.
  const me = id('lin-zhixia');
  const entries = 'verification zuzuduvazu promo ideas notifications mission share review setting help kefu';
  // Each entry gives two paths, so `promo` becomes `data.menu.promo.title data.menu.promo.hide`,
  // and the eleven entries make 22. An entry has to be present with both fields even when it is
  // hidden.
  const menu = entries.split(' ').map((key) => `data.menu.${key}.title data.menu.${key}.hide`);
  // Saving the profile must return all that reading it does, plus `flaggedText` beside `data`.
  const detail = `data.id data.number data.name data.avatar data.share_url data.verified_name data.gender
    data.location data.industry data.experience data.status_role data.bio data.skills[].id data.required_skills[].id
    data.job_descriptions[].id data.jd_options.role[] data.clubs[].host data.social_network.wechat.level
    data.professional_experiences[].company data.educational_experiences[].school`;
  // `changeBindPhone` must answer with a token as well as the new phone. `updateUserBase` sends
  // its changes in two parts, `user` and `profile`, and the second may be empty.
  answersAll(accountActions, 'lin-zhixia', {
    fetchProfileData: [
      [],
      `data.user.id data.user.number data.user.name data.user.avatar data.user.gender data.user.city
       data.user.created_at data.user.profile_progress data.user.is_vip data.user.vip_expire_date
       data.user.zhima_verified data.stars_count data.stars_by_count data.views_count data.kefu data.phone data.email
       data.email_status data.email_status_formatted data.has_wechat data.has_service_account
       data.pending_removal_request data.contact_info.wechat data.remaining_top_cards
       data.user_top_with_direct_contact data.client_flags.detail_v2_enabled ${menu.join(' ')}`,
    ],
    fetchProfileDetail: [[me], detail],
    updateUserBase: [[{ user: { name: '林知夏' }, profile: {} }, me], `${detail} flaggedText`],
    editSocialPage: [
      [{ wechat: { value: 'km_new', level: 'to_all' } }],
      'data.wechat.value data.website.value',
    ],
    changeBindPhone: [
      [{ phone: '13912345678', identifying_code: '5678' }],
      'data.phone data.token.auth_token',
    ],
    bindEmail: [[{ email: 'a@b.cn' }], 'message'],
    requestAccountRemoval: [[], 'info'],
    fetchNotySetting: [[], 'data.wechat_notification.text'],
    fetchWechatBindingConfig: [[], 'data.wechat_binding_config.bind_api'],
    fetchShouldUpdate: [
      [{ current_version: '6.2.2', platform: 'android' }],
      'data.need_upgrade data.description data.download_url',
    ],
    fetchHelpList: [[], 'data[].category data[].list[].question data[].list[].answer'],
  });
});

describe('tags, experience and verification', () => {
  // `end_year: 0` is smaller than the start, so the service may not refuse a job just because its
  // end comes before its beginning. The education below has two real years.
  const work = { company: '新公司', title: '顾问', start_year: 2024, end_year: 0, responsibility: '' };
  const education = {
    school: '夜校',
    major: '会计',
    degree: '本科',
    start_year: 2020,
    end_year: 2024,
    description: '',
  };
  // The names are changed because `work` and `education` are already taken by the new entries
  // above. The sample member needs at least two jobs and one school: the first job is edited, the
  // second is deleted and also verified, and the first school is both edited and deleted.
  const { work: jobs, education: schools } = experiences(sample, sample.member('lin-zhixia'));
  const job = 'data.id data.company data.title data.start_year data.end_year data.can_delete';
  const school = 'data.id data.school data.major data.degree data.start_year data.end_year';
  // Takes the fields as a parameter because jobs and schools both need the form for lists:
  // `rows(job)` starts with `data[].id data[].company`.
  const rows = (fields: string) => fields.replaceAll('data.', 'data[].');
  // `as const` keeps `cert_type` as the literal 'IDENTITY_CARD'. Without it the type would widen
  // to string, which an action that accepts only certain kinds wouldn't take.
  const check = {
    cert_name: '苏禾',
    cert_no: '110101199001011234',
    return_url: 'http://a/pages/return',
    cert_type: 'IDENTITY_CARD',
    use_credit: true,
  } as const;
  // These are for members who aren't verified yet. The purchases' tests cover them.
  const {
    fetchZhimaVerification,
    fetchZhimaVerificationCheck: _,
    uploadNameVerification,
    ...actions
  } = careerActions;
  // `updateProfileTags` sends both lists of tags at once, while `updateSelfTags` sends only the
  // skills and `updateNeedsTags` only the wanted ones. For a verification, the id of the
  // experience goes together with its type, and only a job is tried here, not a school.
  answersAll(actions, 'lin-zhixia', {
    fetchProfileTags: [[], 'data[].id data[].name'],
    updateProfileTags: [[{ skill_ids: [80001], required_skill_ids: [80002] }], ''],
    updateSelfTags: [[{ skill_ids: [80001] }], ''],
    updateNeedsTags: [[{ required_skill_ids: [80001] }], ''],
    createTag: [[{ name: '新标签' }], 'data.id data.name'],
    fetchInvestmentTags: [[], 'data[]'],
    fetchRoleList: [[], rows(job)],
    fetchEduList: [[], rows(school)],
    createWorkExp: [[work], job],
    editWorkExp: [[work, jobs[0]!.id], job],
    deleteWorkExp: [[jobs[1]!.id], ''],
    createEduExp: [[education], school],
    editEduExp: [[education, schools[0]!.id], school],
    deleteEduExp: [[schools[0]!.id], ''],
    fetchVerificationList: [
      [],
      `data.total_verified_user_count data.zhima_name_verified data.speed_verify.credit data.speed_verify.price
       data.speed_verify.image data.speed_verify.product_name data.verified_status data.verified_formatted data.locked
       data.current_professional_experience_data.id`,
    ],
    uploadExpVerification: [
      [
        {
          experienceable_id: jobs[1]!.id,
          experienceable_type: 'ProfessionalExperience',
          business_card: 'http://a/1.png',
        },
      ],
      'data.id data.verification.status data.verification.status_formatted data.verification.url',
    ],
  });
  // Called as su-he, since lin-zhixia doesn't fit these two. The whole of `check` starts the
  // verification, whereas the upload takes only its `cert_no` and adds a picture.
  answersAll({ fetchZhimaVerification, uploadNameVerification }, 'su-he', {
    fetchZhimaVerification: [[check], 'data.biz_no data.certify_url'],
    uploadNameVerification: [[{ cert_name: '苏禾', cert_no: check.cert_no, image: 'http://a/1.png' }], ''],
  });
});

describe('own projects, needs and the people around the member', () => {
  // Creating a need, answering one and uploading a business asset all return a need with these
  // fields, each with its own additions.
  const need = `data.id data.type data.description data.tags[].name data.inquiries.total data.recruiting`;
  const needRows = need.replaceAll('data.', 'data[].');
  // Followers, visitors and the viewers of a project's plan are all shown with the time of their
  // last visit. The page numbers are already included.
  const visitors = `${member} data[].last_visited_at ${page}`;
  // Answering a need takes somebody else's, whereas the list of answers is read for `ownNeed`. The
  // two ids shouldn't be exchanged.
  const othersNeed = needsOf(sample).find(({ owner }) => owner.slug === 'guo-zhenshan')!.id;
  // Looks up the same record as `project` above, so both hold the same id. Changing, topping and
  // unfollowing use it, while the deletion takes another project, zao-bao.
  const freeProject = sample.project('pai-chan-zhu-shou').id;
  // `deleteNeed` takes the member's last need, found with `findLast`, while `ownNeed` is the
  // first. They differ only as long as the sample gives lin-zhixia more than one. For
  // `fetchViewedList` only the page numbers are checked, so nothing here protects the fields of
  // its rows.
  answersAll(listActions, 'lin-zhixia', {
    fetchProfileIdeas: [
      [{ paginate }],
      `data[].id data[].title data[].status data[].status_formatted ${page} meta.total_count`,
    ],
    updateIdeaData: [
      [{ idea: { ...ideaBody.idea, title: '改了名字' } }, freeProject],
      'data.id data.title data.cover data.city',
    ],
    deleteIdea: [[sample.project('zao-bao').id], ''],
    retopIdea: [[freeProject], ''],
    fetchNeedList: [
      [{ paginate }],
      `${needRows} jd_options.role[] jd_options.exp[] jd_options.benefit[] ${page}`,
    ],
    fetchJoinHireList: [
      [{ paginate, jd_id: ownNeed }],
      `data[].id data[].user_id data[].contact_user_number data[].name data[].avatar data[].status_role
       data[].short_question_one data[].short_answer_one data[].short_question_two data[].short_answer_two
       data[].created_at_formatted data[].is_new form[].title ${page}`,
    ],
    createEditHireJoinNeed: [
      [{ role: '设计合伙人', money: '不投', time: '全职', description: '会画图，也会和工厂说话' }],
      `${need} jd_options.role[]`,
    ],
    deleteNeed: [[needsOf(sample).findLast(({ owner }) => owner.slug === 'lin-zhixia')!.id], ''],
    registerUIJoinHireNeed: [[{ jd_id: othersNeed, form_data: answers }], need],
    businessAssetUpload: [
      [{ asset_type: 'service', form_data: [{ title: '能提供什么服务', answer: '修机器' }] }],
      `${need} data.asset_type data.edit_form[].title data.edit_form_data[].title`,
    ],
    fetchFollowingList: [[{ paginate }], `${member} ${page}`],
    fetchFollowingIdeas: [[{ paginate }], projectRow],
    unfollowUser: [[id('luo-jiheng')], ''],
    unfollowIdea: [[freeProject], ''],
    fetchFollowerList: [[{ paginate }], visitors],
    fetchVisitorList: [[{ paginate }], visitors],
    fetchVisitorsAt: [[`/ideas/${project}/bp_viewers`, { paginate }], visitors],
    fetchViewedList: [[{ paginate }], page],
    fetchBlockList: [[], member],
  });
});

describe('membership, payments and rewards', () => {
  // Membership and the other paid product have separate lists of payments, but both must return
  // the same rows.
  const purchase = `data[].title data[].updated_at data[].cost data[].balance ${page}`;
  // The state of the top cards stands at the top level of the answer. Using a card must return all
  // four values, and ending it only the number of cards left.
  const topCard = 'current_top_pos remaining_top_cards remaining_top_time user_top_with_direct_contact';
  // This needs an order, so the purchases' tests cover it.
  const { verifyFuqian: _, ...actions } = paymentActions;
  // The delivery date lies in 2099 so that it doesn't slip into the past as time goes by. The
  // price, the order and the coupons all name the product `vip_month`, so it has to stay on sale
  // in the service for these entries to work.
  answersAll(actions, 'lin-zhixia', {
    retopUser: [[id('lin-zhixia'), true], topCard],
    untopUser: [[id('lin-zhixia')], 'remaining_top_cards'],
    fetchEliteStatic: [
      [{ membership_schema: 1 }],
      `products[].product products[].title products[].price products[].hint products[].button_text
       data.sections[].description[] membership_page.schema_version membership_page.entries.profile.label
       membership_page.sections[].rows[].member membership_page.plans[].products[]`,
    ],
    fetchElitePayList: [[{ paginate }], purchase],
    fetchBusStatic: [
      [],
      'data.banner data.sections[].title data.sections[].type data.sections[].description purchase.price purchase.unit',
    ],
    fetchZTCData: [
      [],
      `data.user.avatar data.user.skills[] data.user.has_jd data.tickets data.product_name data.hint
       data.starting_date data.coming_booked_dates[] data.coming_booked_dates_with_avatar`,
    ],
    composeZTC: [[{ deliver_dates: ['2099-01-02'], description: '来看看我们的车间' }], ''],
    fetchBusUserList: [[{ paginate }, 94001], `${member} data[].last_visited_at ${page}`],
    fetchZTCUsedList: [
      [{ paginate }],
      `data[].id data[].description data[].submit_at data[].deliver_date data[].status data[].status_format
       data[].access_number ${page}`,
    ],
    fetchZTCPayList: [[{ paginate }], purchase],
    fetchProductPrice: [
      [{ product: 'vip_month' }],
      `data.subject data.cost data.unit data.description data.instructions[].description data.max data.coupon_number
       data.total_cost data.total_saving data.lineitems`,
    ],
    fuqianRequest: [[{ product: 'vip_month', channel: 'alipay_wap', quantity: 2 }], 'fu_no url'],
    fetchCouponList: [
      [{ product_name: 'vip_month' }],
      `data[].id data[].amount data[].unit data[].title data[].expired data[].expire_at_date data[].used
       data[].outprice`,
    ],
    redeemCoupon: [
      [{ code: 'KAIMEN5', product_name: 'vip_month' }],
      'data.id data.amount data.expire_at_date',
    ],
  });

  const mission = `data.id data.cover data.title data.description data.total_rewarded data.reward_icon
    data.reward_title data.reward_instructions[].text`;
  // Redeeming a reward must return the whole set again, including the remaining credits, and not
  // only the reward that was taken.
  const referrals = `data.rewards[].id data.rewards[].icon data.rewards[].title data.rewards[].description
    data.rewards[].redeemable data.total_referrals data.remaining_credits data.flyer.title data.flyer.url
    data.flyer.text.bottom`;
  // Only the list of missions needs its fields converted to rows. The detail and the upload return
  // a single mission and add the member's own state in `user_data`. `fetchAdRewards` is checked
  // for its page numbers alone.
  answersAll(missionActions, 'lin-zhixia', {
    fetchList: [[], mission.replaceAll('data.', 'data[].')],
    fetchDetail: [
      [92002],
      `${mission} data.status data.user_data.user_image data.user_data.status_description`,
    ],
    uploadMission: [[92001, { image: 'http://a/1.png' }], `${mission} data.status data.user_data.user_image`],
    fetchReferrals: [[], referrals],
    missionRedeem: [[92102], referrals],
    fetchInvitations: [
      [{ paginate }],
      `data[].avatar data[].name data[].created_at_formatted data[].status_formatted ${page}`,
    ],
    fetchRedeems: [
      [{ paginate }],
      `data[].title data[].created_at_formatted data[].status_formatted ${page}`,
    ],
    fetchAdRewards: [[{ paginate }], page],
  });
});

describe('articles and the log', () => {
  answersAll(articleActions, 'lin-zhixia', {
    fetchDraft: [[], ''],
    postArticle: [[{ title: '三家试点工厂', body: '<p>第一周</p>', is_draft: false }], ''],
  });
  // A table belongs to one module of actions, so the log gets a second call, though it has just
  // one action.
  answersAll(loggerActions, 'lin-zhixia', { uploadErrorToLogger: [['image picker response: {}'], ''] });
});
