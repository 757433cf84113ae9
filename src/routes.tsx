/*
 * Builds the table that tells the navigator about the app's screens: in which stacks a screen may
 * open, how its code is loaded, which parameters identify its record, and what its bar shows. `at`
 * turns a short definition into such an entry, with one letter for a stack and small markers for
 * bars without a fixed title. Apart from Launch, the code of a screen is fetched when it opens or
 * when `preloadScreens` gets to it. The lists of tabs, writing screens and likely screens refer to
 * the same names, so a renamed route has to be changed there too.
 */
import type { ComponentType } from 'react';
import Launch from './account/Launch';
import { ConnectionTabIcon } from './chat/ConnectionTabIcon';
import handshake from './image/handshake.png';
import handshake0 from './image/handshake0.png';
import home from './image/tabbar_home.png';
import homeSelected from './image/tabbar_home_selected.png';
import idea from './image/tabbar_idea.png';
import ideaSelected from './image/tabbar_idea_selected.png';
import profile from './image/tabbar_profile.png';
import profileSelected from './image/tabbar_profile_selected.png';
import type { Route, Routes } from './navigation/Pages';
import { type Tab, tabIcon } from './navigation/TabBar';
import { idle } from './platform/idle';
import { settings } from './settings';
import type { RouteName, ScreenProps } from './shell/navigation';
import type { StackName } from './shell/navigator';
import { onDemand } from './shell/onDemand';
import { tabTitles } from './shell/tabTitles';

/**
 * A tab's `name` is the name of its stack. Four of them are also routes, the first pages of their
 * stacks. VIPRoom is not: its first page is the route PositionIndex. The labels come from
 * `tabTitles`, which also names those first pages, so the tab and its page can't drift apart.
 * `tabIcon` takes the picture for the selected state first; Connection passes a component of its
 * own instead.
 */
export const tabs: Tab[] = [
  { name: 'Home', label: tabTitles.Home, icon: tabIcon(homeSelected, home) },
  { name: 'Idea', label: tabTitles.Idea, icon: tabIcon(ideaSelected, idea) },
  { name: 'VIPRoom', label: tabTitles.VIPRoom, icon: tabIcon(handshake, handshake0) },
  { name: 'Connection', label: tabTitles.Connection, icon: ConnectionTabIcon, membersOnly: true },
  { name: 'Profile', label: tabTitles.Profile, icon: tabIcon(profileSelected, profile), membersOnly: true },
];

/**
 * The stacks that a definition can name, with one letter for each. Launch has no letter, since its
 * entry is written out in full. `as const` keeps the values as exact names, so that `stacksOf`
 * returns stack names and not just strings. Another stack would need a letter here before `at`
 * could place a screen in it.
 */
const letters = { H: 'Home', I: 'Idea', V: 'VIPRoom', C: 'Connection', P: 'Profile', S: 'Signup' } as const;

/** For screens that draw their own header. The name is for screen readers and the browser's tab. */
const ownBar = (name: string) => ({ ownBar: name });
/** For screens whose bar shows no title. They have a name for the same purposes. */
const untitled = (name: string) => ({ untitled: name });
/** For screens that set the title of their bar with `useHeader`. */
const ownTitle = 'ownTitle';
// biome-ignore lint/suspicious/noExplicitAny: each screen has its own parameters
type Load = () => Promise<{ default: ComponentType<ScreenProps<any>> }>;

/**
 * Splits the text into letters and looks up each one, so "PS" gives Profile and Signup, in that
 * order. The cast keeps the compiler from checking the letters, so a definition must keep to those
 * in `letters`: an unknown one would put undefined into the list.
 */
const stacksOf = (those: string) => [...those].map((letter) => letters[letter as keyof typeof letters]);

/**
 * Defines a route. `those` are the letters of the stacks that contain it, and `title` is the title of its bar,
 * which can differ by stack. `id` lists the parameters that identify the record on the page: another record
 * opens a new page.
 */
function at(those: string, title: string | Record<string, string>, load: Load, ...id: string[]): Route {
  // The part that every kind of entry from `at` shares; the returns below add the name and the
  // bar. `onDemand` receives the function and not its result, so defining a route doesn't start
  // its import. The names in `id` are those after `load`: HomeDetail gets `userId` and `number`,
  // while Setting gets an empty list, which means that no parameter tells two of its pages apart.
  const route = { stacks: stacksOf(those), screen: onDemand(load), id };
  // An entry without `bar` belongs to a screen that draws its own header, while the cases below
  // have a `bar`, even if it is empty. The markers have to be tested before the titles by stack,
  // because both are objects: further down, the key `ownBar` would be read as a row of stack
  // letters. The test is for a text with content, so a marker needs a name that isn't empty.
  if (typeof title === 'object' && title.ownBar) return { ...route, name: title.ownBar };
  // EventDetail passes `untitled('活动')` and ends up with the name 活动 and an empty `bar`. The bar
  // is therefore there, but has no title, and the name serves only where no bar is involved.
  if (typeof title === 'object' && title.untitled) return { ...route, name: title.untitled, bar: {} };
  // The marker is an ordinary string, so it must be caught before the next line, which would take
  // it for a title and show the word itself. These entries get no `name` either, because the text
  // is known only to the screen, for example SourceList, once it is open.
  if (title === ownTitle) return { ...route, bar: {} };
  // Brings both ways of giving a title into one form, so that a single loop can handle them. A
  // plain text applies to all stacks of the route: BusUserList, defined with "CP" and 访客, becomes
  // an object with the one key "CP" and that text.
  const titles = typeof title === 'string' ? { [those]: title } : title;
  // Partial, because only the stacks named in the titles get an entry. When a title differs by
  // stack, its keys should together cover the letters in `those`, as "HV" and "ICP" do for
  // "HIVCP"; a stack left out would have no title in its bar.
  const titleOf: Partial<Record<StackName, string>> = {};
  // Spreads groups of letters over single stacks. For Moments, "HV" gives 2度人脉动态 to Home and
  // VIPRoom, and "ICP" gives 动态 to Idea, Connection and Profile. If a letter stood in two groups,
  // the later group would win, since it overwrites the earlier text.
  for (const [some, text] of Object.entries(titles))
    for (const stack of stacksOf(some)) titleOf[stack] = text;
  // The bar can differ by stack, but the route has only one name, so the first text that isn't
  // empty is taken. PDFViewer has an empty title for Home and VIPRoom and 商业BP for the others: its
  // bar stays blank in the first two, yet its name is 商业BP everywhere. If all texts were empty,
  // the name would be undefined.
  return { ...route, name: Object.values(titles).find(Boolean), bar: { title: titleOf } };
}

/** All screens of the app. */
export const routes: Routes = {
  // Not loaded on demand, because it must follow the HTML page's logo at once.
  Launch: { stacks: ['Launch'], screen: Launch, fullScreen: true },

  // Sign-in and account
  AboutKinmora: at('P', '关于Kinmora', () => import('./account/AboutKinmora')),
  BindEmail: at('P', '关联邮箱', () => import('./account/BindEmail')),
  BindWechat: at('S', ownBar('绑定微信'), () => import('./account/BindWechat')),
  CacheManagement: at('P', '缓存管理', () => import('./account/CacheManagement')),
  DetailV2Lab: at('P', 'CDN 自测 / 日志', () => import('./account/DetailV2Lab')),
  Help: at('P', '帮助中心', () => import('./account/Help')),
  HelpDetail: at('P', '帮助中心', () => import('./account/HelpDetail')),
  Login: at('S', ownBar('登录'), () => import('./account/Login')),
  ReminderSetting: at('P', '提示设置', () => import('./account/ReminderSetting')),
  ResetPassword: at('PS', { P: '修改登录密码', S: '修改密码' }, () => import('./account/ResetPassword')),
  ResetPhone: at('P', '修改绑定手机', () => import('./account/ResetPhone')),
  Setting: at('P', '设置', () => import('./account/Setting')),
  SignupFour: at('S', ownBar('你提供的技能和资源'), () => import('./account/SignupTags')),
  SignupOne: at('S', ownBar('注册'), () => import('./account/SignupOne')),
  SignupThree: at('S', ownBar('你需要的技能和资源'), () => import('./account/SignupTags')),
  SignupTwo: at('S', ownBar('自我介绍'), () => import('./account/SignupTwo')),
  SocialBind: at('P', '关联其他账号', () => import('./account/SocialBind')),

  // Finding partners
  Contact: at('HIVCP', '极速联系', () => import('./discovery/Contact'), 'userId'),
  ContactHistory: at('C', '极速联系记录', () => import('./discovery/ContactHistory')),
  FriendDetail: at('C', ownBar('合伙人主页'), () => import('./discovery/HomeDetail'), 'userId', 'number'),
  Home: at('H', ownBar(tabTitles.Home), () => import('./discovery/Home')),
  HomeContactHistory: at('HIVCP', '极速联系记录', () => import('./discovery/HomeContactHistory')),
  HomeDetail: at('HIVCP', ownBar('合伙人主页'), () => import('./discovery/HomeDetail'), 'userId', 'number'),
  HomeRegisterList: at('HIVCP', '项目合伙邀请', () => import('./discovery/HomeRegisterList'), 'jdId'),
  HomeReport: at('HIVCP', '举报', () => import('./discovery/HomeReport'), 'userId'),
  SearchIdea: at('HIVCP', ownBar('搜索项目'), () => import('./discovery/SearchIdea')),
  // The tabs of all forms contain this screen, because their fields choose members here.
  SearchUser: at('HIVCP', ownBar('搜索合伙人'), () => import('./discovery/SearchUser'), 'callBack'),
  SourceList: at('HIVCP', ownTitle, () => import('./discovery/SourceList'), 'sourceId'),
  SourceType: at('HIVCP', ownBar('行业群'), () => import('./discovery/SourceType')),
  ThemedCollection: at('H', ownBar('合伙人专题'), () => import('./discovery/ThemedCollection'), 'theme'),

  // Connections and private chat
  AddressBook: at('C', '通讯录', () => import('./chat/AddressBook')),
  BlockList: at('P', '我的黑名单', () => import('./chat/BlockList')),
  Chat: at('HIVCP', ownTitle, () => import('./chat/Chat'), 'contactId'),
  Connection: at('C', ownBar(tabTitles.Connection), () => import('./chat/Connection')),
  ConnectionSearch: at('C', ownBar('搜索好友'), () => import('./chat/ConnectionSearch')),
  Conversation: at('C', '私信', () => import('./chat/Conversation')),
  InteractionMessage: at('C', '互动消息', () => import('./chat/InteractionMessage')),
  JournalCompose: at('HIVCP', '交流印象', () => import('./chat/JournalCompose')),
  NewFriend: at('C', '新朋友', () => import('./chat/NewFriend')),
  Routine: at('HIVCP', '编辑快捷回复', () => import('./chat/Routine')),
  SystemMessage: at('C', '系统通知', () => import('./chat/SystemMessage')),

  // Agent terminal
  AgentTerminal: at('H', ownBar('智能终端'), () => import('./terminal/AgentTerminal')),

  // Projects and moments
  BPUpload: at('HIVCP', '上传商业计划书', () => import('./projects/BPUpload')),
  ComposeIdea: at('HIVCP', ownBar('发布项目'), () => import('./projects/ComposeIdea')),
  EditIdea: at('HIVCP', ownBar('编辑项目'), () => import('./projects/EditIdea'), 'itemId'),
  Idea: at('I', ownBar(tabTitles.Idea), () => import('./projects/Idea')),
  IdeaCollection: at('I', ownTitle, () => import('./projects/IdeaCollection'), 'collectionId'),
  IdeaComment: at('HIVCP', '发表评论', () => import('./projects/IdeaComment')),
  IdeaDetail: at('HIVCP', ownBar('项目详情'), () => import('./projects/IdeaDetail'), 'ideaId'),
  IdeaRegisterList: at('HIVCP', '感兴趣的人', () => import('./projects/IdeaRegisterList'), 'ideaId', 'jdId'),
  IdeaReport: at('HIVCP', '举报', () => import('./projects/IdeaReport')),
  IdeaSort: at('I', '排序', () => import('./projects/IdeaSort')),
  MomentComment: at('HIVCP', '评论动态', () => import('./projects/moments/MomentComment')),
  MomentDetail: at('HIVCP', '动态详情', () => import('./projects/moments/MomentDetail'), 'momentId'),
  MomentList: at('HIVCP', '历史动态', () => import('./projects/moments/MomentList'), 'user_id'),
  MomentNotificationList: at('HIVCP', '评论动态', () => import('./projects/moments/MomentNotificationList')),
  Moments: at('HIVCP', { HV: '2度人脉动态', ICP: '动态' }, () => import('./projects/moments/Moments')),
  MyIdea: at('HIVCP', '我的项目', () => import('./projects/MyIdea')),
  SelectComposeType: at('HIVCP', ownBar('选择发布内容'), () => import('./projects/SelectComposeType')),
  UploadExample: at('HIVCP', ownTitle, () => import('./projects/UploadExample')),

  // Events and clubs
  AddEditEvent: at('HIVCP', ownBar('编辑活动'), () => import('./events/AddEditEvent')),
  AddEditNotice: at('HIVCP', '速配会公告', () => import('./events/AddEditNotice')),
  CancelEvent: at('HIVCP', '活动取消原因', () => import('./events/CancelEvent')),
  Event: at('HIVCP', ownTitle, () => import('./events/Event')),
  EventAllIdeas: at('HIVCP', ownTitle, () => import('./events/EventAllIdeas'), 'eventId'),
  EventAllUsers: at('HIVCP', ownTitle, () => import('./events/EventAllUsers'), 'eventId'),
  EventDetail: at('HIVCP', untitled('活动'), () => import('./events/EventDetail'), 'eventId'),
  Group: at('HC', '速配会', () => import('./events/Group')),
  GroupDetail: at('HIVCP', untitled('速配会'), () => import('./events/GroupDetail'), 'groupId'),
  ImageEvent: at('HIVCP', '活动详情', () => import('./events/ImageEvent'), 'eventId'),
  ReviewEvent: at('HIVCP', '活动反馈', () => import('./events/ReviewEvent')),
  Scanner: at('HIVCP', '二维码', () => import('./events/Scanner')),

  // Profile and verification
  AddEditEdu: at('HIVCP', '编辑教育经历', () => import('./profile/AddEditEdu')),
  AddEditRole: at('HIVCP', '编辑工作经历', () => import('./profile/AddEditRole')),
  AddEntNeed: at('HIVCP', untitled('合伙需求'), () => import('./recruit/AddEntNeed')),
  AddTag: at('HIVCP', ownBar('添加标签'), () => import('./profile/AddTag')),
  ChooseTag: at('HIVCP', ownBar('选择标签'), () => import('./profile/ChooseTag')),
  CurrentProfile: at('P', ownBar('我的主页'), () => import('./profile/CurrentProfile')),
  EditBaseInfo: at('P', ownBar('编辑基本信息'), () => import('./profile/EditBaseInfo')),
  EditSocial: at('P', ownBar('编辑社交账号'), () => import('./profile/EditSocial')),
  EditTag: at('P', ownBar('编辑标签'), () => import('./profile/EditTag')),
  FollowerUser: at('P', '谁关注我', () => import('./profile/FollowerUser')),
  FollowingUser: at('P', '我的关注', () => import('./profile/FollowingUser')),
  Profile: at('P', ownBar(tabTitles.Profile), () => import('./profile/Profile')),
  RoleList: at('HIVCP', '经历列表', () => import('./profile/RoleList')),
  VerificationDetail: at(
    'HIVCP',
    '认证信息',
    () => import('./profile/verification/VerificationDetail'),
    'userId',
  ),
  VerificationList: at('HIVCP', ownBar('会员认证'), () => import('./profile/verification/VerificationList')),
  VerificationName: at('HIVCP', ownBar('实名认证'), () => import('./profile/verification/VerificationName')),
  VerificationNameIns: at(
    'HIVCP',
    ownBar('实名认证'),
    () => import('./profile/verification/VerificationNameIns'),
  ),
  VerificationRole: at('HIVCP', ownBar('身份认证'), () => import('./profile/verification/VerificationRole')),
  VerificationStatus: at(
    'HIVCP',
    ownBar('认证进度'),
    () => import('./profile/verification/VerificationStatus'),
  ),
  VerificationTypes: at('HIVCP', '选择身份', () => import('./profile/verification/VerificationTypes')),
  VisitorUser: at('HIVCP', ownTitle, () => import('./profile/VisitorUser')),

  // Membership, payments, rewards
  BusCheckIn: at('CP', '开通直通车', () => import('./membership/BusCheckIn')),
  BusHistory: at('CP', '直通车记录', () => import('./membership/BusHistory')),
  BusIntroduction: at('P', ownBar('会员直通车'), () => import('./membership/BusIntroduction')),
  BusTicket: at('HIVCP', '结算台', () => import('./membership/BusTicket'), 'product_name'),
  BusUserList: at('CP', '访客', () => import('./membership/BusUserList'), 'busId'),
  Calendar: at('CP', '日期选择', () => import('./membership/Calendar')),
  Coupon: at('HIVCP', '优惠券', () => import('./membership/Coupon')),
  Elite: at('HIVCP', ownBar('会员中心'), () => import('./membership/Elite')),
  EliteHistory: at('HIVCP', '操作记录', () => import('./membership/EliteHistory')),
  Invitation: at('P', ownBar('邀请好友'), () => import('./membership/Invitation')),
  InvitationHistory: at('P', '邀请记录', () => import('./membership/InvitationHistory')),
  InvitationShare: at('P', '邀请好友', () => import('./membership/InvitationShare')),
  Mission: at('P', '会员任务', () => import('./membership/Mission')),
  MissionDetail: at('P', '任务详情', () => import('./membership/MissionDetail'), 'missionId'),
  PaymentResult: at('HIVCP', ownBar('支付结果'), () => import('./membership/PaymentResult')),

  // Quick recruit and opportunities
  ComposeRecruit: at('HIVCP', ownBar('发布招募'), () => import('./recruit/ComposeRecruit')),
  EditRecruit: at('HIVCP', ownBar('编辑招募'), () => import('./recruit/EditRecruit'), 'recruitId'),
  FunderList: at('HIVCP', '报名列表', () => import('./recruit/FunderList'), 'groupId'),
  MyNeedList: at('H', '我的合伙需求', () => import('./recruit/NeedList')),
  MyRecruit: at('HIVCP', '我的招募', () => import('./recruit/MyRecruit')),
  NeedList: at('CP', '我的合伙需求', () => import('./recruit/NeedList')),
  PositionDetail: at('HIVCP', '机会详情', () => import('./recruit/PositionDetail'), 'id'),
  PositionIndex: at('V', ownBar(tabTitles.VIPRoom), () => import('./recruit/PositionIndex')),
  PositionSearch: at('V', ownBar('搜索机会'), () => import('./recruit/PositionSearch')),
  RecruitDetail: at('HIVCP', ownBar('招募详情'), () => import('./recruit/RecruitDetail'), 'recruitId'),
  RecruitUserList: at('HIVCP', '报名列表', () => import('./recruit/RecruitUserList'), 'recruitId'),
  RichCompose: at('HIVCP', ownBar('写文章'), () => import('./recruit/RichCompose')),
  VideoUpload: at('HIVCP', untitled('上传视频'), () => import('./recruit/VideoUpload')),

  // Shared pages
  EventRegister: at('HIVCP', '信息表', () => import('./pages/EventRegister'), 'sourceId'),
  PDFViewer: at('HIVCP', { HV: '', ICP: '商业BP' }, () => import('./pages/PDFViewer'), 'uri'),
  Privacy: at('S', 'Kinmora隐私政策', () => import('./pages/Privacy')),
  WebPage: at('HIVCPS', ownBar('网页'), () => import('./pages/WebPage'), 'uri'),
};

/**
 * Screens on which members write something. Guests are asked to sign in before these open. If the sign-in expires
 * there, or a notification leads away, the screen comes back later with what was typed.
 */
export const writing: RouteName[] = [
  'AddEditEdu',
  'AddEditEvent',
  'AddEditNotice',
  'AddEditRole',
  'AddEntNeed',
  'AddTag',
  'BPUpload',
  'BindEmail',
  'BusCheckIn',
  'CancelEvent',
  'ComposeIdea',
  'ComposeRecruit',
  'Contact',
  'Coupon',
  'EditBaseInfo',
  'EditIdea',
  'EditRecruit',
  'EditSocial',
  'EditTag',
  'EventRegister',
  'HomeReport',
  'IdeaComment',
  'IdeaReport',
  'JournalCompose',
  'MomentComment',
  'ResetPhone',
  'ReviewEvent',
  'SelectComposeType',
  'VerificationName',
  'VerificationRole',
  'VideoUpload',
];

/** The screens that members open most, in the usual order. */
const LIKELY: RouteName[] = [
  'Home',
  'HomeDetail',
  'Idea',
  'IdeaDetail',
  'Connection',
  'Chat',
  'Profile',
  'PositionIndex',
  'PositionDetail',
  'SearchUser',
  'Contact',
  'Login',
];

/** Loads the code of the most used screens in advance. All others load when they are opened. */
export async function preloadScreens(): Promise<void> {
  // Goes through the list one screen at a time, so its order decides what is ready first. Starting
  // all loads together would lose that order and let them compete with whatever the member is
  // doing at that moment.
  for (const name of LIKELY) {
    // `preload` is optional because a screen can also be a plain component, as Launch is; for such
    // a screen the line does nothing. If a load rejects here, the loop ends and the caller
    // receives the error. The remaining screens are then simply not fetched in advance and still
    // load when opened.
    await routes[name].screen.preload?.();
    // Waits between two screens, so that the next import doesn't begin straight after the last one
    // has finished.
    await idle();
  }
}

// For development and tests: shows most widgets of the kit on one screen, at ?open=Gallery.
if (settings.openByAddress) {
  // Changes the existing object instead of making a new one, because the modules that import
  // `routes` hold this very object. It runs while this module is being evaluated, so importers
  // find the entry in place when their own code starts. Without the setting, Gallery is an unknown
  // name to the navigator, and since the import is inside a function, the code of the gallery
  // isn't loaded until the screen is opened.
  Object.assign(routes, { Gallery: at('H', ownBar('Gallery'), () => import('./ui/Gallery')) });
}
