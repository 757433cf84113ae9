import type { ComponentType } from 'react';
import { StyleSheet, Text, View } from 'react-native';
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
import { settings } from './settings';
import type { ScreenProps } from './shell/navigation';
import type { StackName } from './shell/navigator';
import { onDemand } from './shell/onDemand';
import { palette } from './theme';

export const tabs: Tab[] = [
  { name: 'Home', label: '合伙人', icon: tabIcon(homeSelected, home) },
  { name: 'Idea', label: '项目', icon: tabIcon(ideaSelected, idea) },
  { name: 'VIPRoom', label: '机会', icon: tabIcon(handshake, handshake0) },
  { name: 'Connection', label: '交流', icon: ConnectionTabIcon, membersOnly: true },
  { name: 'Profile', label: '我的', icon: tabIcon(profileSelected, profile), membersOnly: true },
];

const letters = { H: 'Home', I: 'Idea', V: 'VIPRoom', C: 'Connection', P: 'Profile', S: 'Signup' } as const;

/** The screen draws its own header. */
const ownBar = 'ownBar';
/** The bar shows what the screen declares. */
const ownTitle = 'ownTitle';
/** Nobody has built the screen yet. */
const standIn = async () => ({ default: StandIn });

// biome-ignore lint/suspicious/noExplicitAny: each screen has its own parameters
type Load = () => Promise<{ default: ComponentType<ScreenProps<any>> }>;

const stacksOf = (those: string) => [...those].map((letter) => letters[letter as keyof typeof letters]);

/**
 * One route: the stacks that hold it, by letter; the title of its bar, where it differs by stack; its screen;
 * and the parameters that name the record on it, so that another record gets a page of its own.
 */
function at(those: string, title: string | Record<string, string>, load: Load, ...id: string[]): Route {
  const route = { stacks: stacksOf(those), screen: onDemand(load), id };
  if (title === ownBar) return route;
  if (title === ownTitle) return { ...route, bar: {} };
  const titles = typeof title === 'string' ? { [those]: title } : title;
  const titleOf: Partial<Record<StackName, string>> = {};
  for (const [some, text] of Object.entries(titles))
    for (const stack of stacksOf(some)) titleOf[stack] = text;
  return { ...route, bar: { title: titleOf } };
}

/** Every screen of the app. */
export const routes: Routes = {
  // In place at once: it follows the logo that the page itself draws.
  Launch: { stacks: ['Launch'], screen: Launch, fullScreen: true },

  // Sign-in and account
  AboutKinmora: at('P', '关于Kinmora', () => import('./account/AboutKinmora')),
  BindEmail: at('P', '关联邮箱', () => import('./account/BindEmail')),
  BindWechat: at('S', ownBar, () => import('./account/BindWechat')),
  CacheManagement: at('P', '缓存管理', () => import('./account/CacheManagement')),
  DetailV2Lab: at('P', 'CDN 自测 / 日志', () => import('./account/DetailV2Lab')),
  Help: at('P', '帮助中心', () => import('./account/Help')),
  HelpDetail: at('P', '帮助中心', () => import('./account/HelpDetail')),
  Login: at('S', ownBar, () => import('./account/Login')),
  ReminderSetting: at('P', '提示设置', () => import('./account/ReminderSetting')),
  ResetPassword: at('PS', { P: '修改登录密码', S: '修改密码' }, () => import('./account/ResetPassword')),
  ResetPhone: at('P', '修改绑定手机', () => import('./account/ResetPhone')),
  Setting: at('P', '设置', () => import('./account/Setting')),
  SignupFour: at('S', ownBar, () => import('./account/SignupTags')),
  SignupOne: at('S', ownBar, () => import('./account/SignupOne')),
  SignupThree: at('S', ownBar, () => import('./account/SignupTags')),
  SignupTwo: at('S', ownBar, () => import('./account/SignupTwo')),
  SocialBind: at('P', '关联其他账号', () => import('./account/SocialBind')),

  // Finding partners
  Contact: at('HIVCP', '极速联系', () => import('./discovery/Contact'), 'userId'),
  ContactHistory: at('C', '极速联系记录', () => import('./discovery/ContactHistory')),
  FriendDetail: at('C', ownBar, () => import('./discovery/HomeDetail'), 'userId', 'number'),
  Home: at('H', ownBar, () => import('./discovery/Home')),
  HomeContactHistory: at('HIVCP', '极速联系记录', () => import('./discovery/HomeContactHistory')),
  HomeDetail: at('HIVCP', ownBar, () => import('./discovery/HomeDetail'), 'userId', 'number'),
  HomeRegisterList: at('HIVP', '项目合伙邀请', () => import('./discovery/HomeRegisterList'), 'jdId'),
  HomeReport: at('HIVCP', '举报', () => import('./discovery/HomeReport'), 'userId'),
  SearchIdea: at('HI', ownBar, () => import('./discovery/SearchIdea')),
  // A form's field takes a member from here, whichever tab it stands in.
  SearchUser: at('HIVCP', ownBar, () => import('./discovery/SearchUser'), 'callBack'),
  SourceList: at('HC', ownTitle, () => import('./discovery/SourceList'), 'sourceId'),
  SourceType: at('H', ownBar, () => import('./discovery/SourceType')),
  ThemedCollection: at('H', ownBar, () => import('./discovery/ThemedCollection'), 'theme'),

  // Connections and private chat
  AddressBook: at('C', '通讯录', () => import('./chat/AddressBook')),
  BlockList: at('P', '我的黑名单', () => import('./chat/BlockList')),
  Chat: at('HIVCP', ownTitle, () => import('./chat/Chat'), 'contactId'),
  Connection: at('C', ownBar, () => import('./chat/Connection')),
  ConnectionSearch: at('C', ownBar, () => import('./chat/ConnectionSearch')),
  Conversation: at('C', '私信', () => import('./chat/Conversation')),
  InteractionMessage: at('C', '互动消息', () => import('./chat/InteractionMessage')),
  JournalCompose: at('HV', '交流印象', () => import('./chat/JournalCompose')),
  NewFriend: at('C', '新朋友', () => import('./chat/NewFriend')),
  Routine: at('HIVCP', '编辑快捷回复', () => import('./chat/Routine')),
  SystemMessage: at('C', '系统通知', () => import('./chat/SystemMessage')),

  // Agent terminal
  AgentTerminal: at('H', ownBar, standIn),

  // Projects and moments
  BPUpload: at('HIVCP', '上传商业计划书', standIn),
  ComposeIdea: at('IVP', ownBar, standIn),
  EditIdea: at('ICP', ownBar, standIn, 'itemId'),
  Idea: at('I', ownBar, standIn),
  IdeaCollection: at('I', ownTitle, standIn, 'collectionId'),
  IdeaComment: at('HICP', '发表评论', standIn),
  IdeaDetail: at('HIVCP', ownBar, standIn, 'ideaId'),
  IdeaRegisterList: at('HIVP', '感兴趣的人', standIn, 'ideaId', 'jdId'),
  IdeaReport: at('HICP', '举报', standIn),
  IdeaSort: at('I', '排序', standIn),
  MomentComment: at('HV', '评论动态', standIn),
  MomentDetail: at('HV', '动态详情', standIn, 'momentId'),
  MomentList: at('HIVCP', '历史动态', standIn, 'user_id'),
  MomentNotificationList: at('HV', '评论动态', standIn),
  Moments: at('HIVCP', { HV: '2度人脉动态', ICP: '动态' }, standIn),
  MyIdea: at('HIVCP', '我的项目', standIn),
  SelectComposeType: at('HIVCP', ownBar, standIn),
  UploadExample: at('HIVCP', ownTitle, () => import('./projects/UploadExample')),

  // Events and clubs
  AddEditEvent: at('HC', ownBar, standIn),
  AddEditNotice: at('HICP', '速配会公告', standIn),
  CancelEvent: at('C', '活动取消原因', standIn),
  Event: at('HICP', ownTitle, standIn),
  EventAllIdeas: at('HICP', ownTitle, standIn, 'eventId'),
  EventAllUsers: at('HICP', ownTitle, standIn, 'eventId'),
  EventDetail: at('HICP', '', standIn, 'eventId'),
  Group: at('HC', '速配会', standIn),
  GroupDetail: at('HICP', '', standIn, 'groupId'),
  ImageEvent: at('HIC', '活动详情', standIn, 'eventId'),
  ReviewEvent: at('C', '活动反馈', standIn),
  Scanner: at('C', '二维码', standIn),

  // Profile and verification
  AddEditEdu: at('P', '编辑教育经历', standIn),
  AddEditRole: at('P', '编辑工作经历', standIn),
  AddEntNeed: at('HVP', '', standIn),
  AddTag: at('IP', ownBar, standIn),
  ChooseTag: at('P', ownBar, standIn),
  CurrentProfile: at('P', ownBar, standIn),
  EditBaseInfo: at('P', ownBar, standIn),
  EditSocial: at('P', ownBar, standIn),
  EditTag: at('P', ownBar, standIn),
  FollowerUser: at('P', '谁关注我', standIn),
  FollowingUser: at('P', '我的关注', standIn),
  Profile: at('P', ownBar, () => import('./profile/Profile')),
  RoleList: at('P', '经历列表', standIn),
  VerificationDetail: at('HIVCP', '认证信息', standIn, 'userId'),
  VerificationList: at('HIVCP', ownBar, standIn),
  VerificationName: at('HIVCP', ownBar, standIn),
  VerificationNameIns: at('HIVCP', ownBar, standIn),
  VerificationRole: at('HIVCP', ownBar, standIn),
  VerificationStatus: at('HIVCP', ownBar, standIn),
  VerificationTypes: at('HIVCP', '选择身份', standIn),
  VisitorUser: at('HICP', ownTitle, standIn),

  // Membership, payments, rewards
  BusCheckIn: at('CP', '开通直通车', standIn),
  BusHistory: at('CP', '直通车记录', standIn),
  BusIntroduction: at('P', ownBar, standIn),
  BusTicket: at('HIVCP', '结算台', standIn),
  BusUserList: at('CP', '访客', standIn, 'busId'),
  Calendar: at('CP', '日期选择', standIn),
  Coupon: at('HIVCP', '优惠券', standIn),
  Elite: at('HIVCP', ownBar, standIn),
  EliteHistory: at('HIVCP', '操作记录', standIn),
  Invitation: at('P', ownBar, standIn),
  InvitationHistory: at('P', '邀请记录', standIn),
  InvitationShare: at('P', '邀请好友', standIn),
  Mission: at('P', '会员任务', standIn),
  MissionDetail: at('P', '任务详情', standIn, 'missionId'),
  PaymentResult: at('HIVCP', ownBar, standIn),

  // Quick recruit and opportunities
  ComposeRecruit: at('IP', ownBar, standIn),
  EditRecruit: at('IP', ownBar, standIn, 'recruitId'),
  FunderList: at('HICP', '报名列表', standIn, 'groupId'),
  MyNeedList: at('H', '我的合伙需求', standIn),
  MyRecruit: at('I', '我的招募', standIn),
  NeedList: at('CP', '我的合伙需求', standIn),
  PositionDetail: at('HIVP', '机会详情', standIn, 'id'),
  PositionIndex: at('V', ownBar, standIn),
  PositionSearch: at('V', ownBar, standIn),
  RecruitDetail: at('HICP', ownBar, standIn, 'recruitId'),
  RecruitUserList: at('HIP', '报名列表', standIn, 'recruitId'),
  RichCompose: at('HV', ownBar, standIn),
  VideoUpload: at('HIP', '', standIn),

  // Shared pages
  EventRegister: at('HIVCP', '信息表', () => import('./ui/EventRegister'), 'sourceId'),
  PDFViewer: at('HIVCP', { HV: '', ICP: '商业BP' }, () => import('./ui/PDFViewer'), 'uri'),
  Privacy: at('S', 'Kinmora隐私政策', () => import('./ui/Privacy')),
  WebPage: at('HIVCPS', ownBar, () => import('./ui/WebPage'), 'uri'),
};

/** Fetches the code of the screens before they are asked for, one after the other: the first tab, then the rest. */
export async function preloadScreens(): Promise<void> {
  const { Home, ...others } = routes;
  for (const { screen } of [Home, ...Object.values(others)]) {
    await screen.preload?.();
    await new Promise<void>((done) => setTimeout(done, 20));
  }
}

// For development and tests: all widgets of the kit on one screen, ?open=Gallery
if (settings.openByAddress) {
  Object.assign(routes, { Gallery: at('H', ownBar, () => import('./ui/Gallery')) });
}

function StandIn({ route }: ScreenProps) {
  return (
    <View style={styles.standIn}>
      <Text style={styles.text}>{route.name}</Text>
      <Text style={styles.text}>还没有完成</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  standIn: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  text: { color: palette.inkSoft, fontSize: 15, lineHeight: 22 },
});
