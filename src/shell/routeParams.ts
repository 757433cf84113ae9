import type { PickedVideo } from '../platform/types';
import type { SkillRecord } from '../store/records/common';
import type { IntroductionRecord } from '../store/records/connection';
import type { EventRecord, EventReviewRecord } from '../store/records/event';
import type { FormAnswer, FormField } from '../store/records/form';
import type { BusinessPlan } from '../store/records/idea';
import type { ExperienceRecord, MemberRecord, SocialKind, SpeedVerify } from '../store/records/member';
import type { MessageExt } from '../store/records/message';
import type { ReferralRecord } from '../store/records/mission';
import type { Momentable, MomentRecord } from '../store/records/moment';
import type { JobDescriptionRecord, NeedOptions } from '../store/records/need';
import type { ThroughTrainApplication, ThroughTrainRecord } from '../store/records/payment';
import type { HelpQuestion } from '../store/records/profile';
import type { RecruitOptions } from '../store/records/recruit';
import type { QuickCheckBody } from '../store/records/verification';

/** Records give numbers, links from outside texts. */
export type Id = number | string;

/** The page of one member, by id or else by public number. */
interface MemberParams {
  userId?: Id;
  number?: Id;
  /** Colours the page before the member is known. */
  isVip?: boolean;
  /** Called when the member is no longer blocked. */
  afterUnBlock?: (memberId: number) => void;
}

/** A form that the service describes: the keys decide where its answers go. */
export interface EventRegisterParams {
  form?: FormField[];
  /** Answers to begin with. */
  form_data?: FormAnswer[];
  instruction?: string;
  groupId?: Id;
  sourceId?: Id;
  /** Set when signing up for `sourceId` has to be paid. */
  rsvp_url?: string;
  ideaId?: Id;
  fundersGroupId?: Id;
  recruitId?: Id;
  jdId?: Id;
  type?: 'asset' | 'service' | 'trade' | 'moment';
  asset_id?: Id;
  asset_type?: unknown;
  trade_type?: unknown;
  service_type?: unknown;
  /** Deletes the business asset; the given function closes this screen. */
  onDelete?: (close: () => void) => void;
  /** Called when the screen closes, whether anything was sent or not. */
  callBack?: () => void;
}

export interface WebPageParams {
  /** With or without "http"; a link of the server may lack it. */
  uri?: string;
  ztc?: object;
  zhima?: object;
  eventPage?: boolean;
  recruitPage?: boolean;
  /** Called when the page closes. */
  callBack?: () => void;
}

/** Where a comment or an answer to one is written. */
export interface CommentPage {
  placeholderText: string;
  /** What could not be sent before, to try again. */
  unsent?: string;
  /** Receives the text as typed, while the page closes. */
  comment: (text: string) => void;
}

/**
 * The checkout, where every paid product ends. It needs the service's name of the product; the other keys say
 * what is bought, and so what the checkout does by itself once the order is paid. Afterwards the result page
 * leads back to the screen that opened the checkout; with `eventPage` to the one before the form,
 * with `params` to the one before the application.
 */
export interface BusTicketParams {
  product_name: string;
  /** Fixes the quantity; without it the member chooses. */
  quantity?: number;
  /** Called once, as soon as the order is known to be paid. Never for an order that isn't. */
  onPaid?: () => void;
  /** Membership or top cards: loads the own profile anew. */
  vipPage?: boolean;
  /** The membership centre was opened from the own projects. */
  fromMyIdea?: boolean;
  /** A quick check of the real name, which starts as soon as it is paid. */
  zhima?: Omit<QuickCheckBody, 'use_credit'>;
  /** A place in an event or a trade group. */
  eventPage?: boolean;
  /** The top of a quick-recruit listing: loads that listing anew. */
  recruitPage?: boolean;
  recruitId?: Id;
  /** An application for the through-train, sent as soon as its days are paid. */
  params?: ThroughTrainApplication;
}

/** The work or education to change; without one it is added. */
interface ExperienceParams {
  exp?: ExperienceRecord;
}

/** Own skills, or those of the people wanted. */
export type TagMode = 'current' | 'required';

/** Who a member can prove to be. */
export type IdentityType = 'founder' | 'work' | 'investor' | 'edu';

/** What papers prove: a spell of work, one of education, or the real name. */
export type ProofMode = 'role' | 'edu' | 'name';

/** The member's own needs. The flags say what their cards show. */
interface NeedListParams {
  isEditMode?: boolean;
  noBottom?: boolean;
  noButton?: boolean;
  /** A need is chosen for `callBack`. */
  chooseMode?: boolean;
  callBack?: (need: JobDescriptionRecord) => void;
}

/** What the service has forms for. */
export type ComposeFamily = 'idea' | 'moment' | 'groups' | 'jd' | 'trade' | 'service';

/** A project's business plan while its form is open. */
export interface BusinessPlanFile {
  fileName: string;
  permission: BusinessPlan['permission'];
  /** Its address, once it is on the server. */
  fileURL?: string;
  /** Of a file that isn't: where it lies on this device, and how many megabytes it has. */
  filePath?: string;
  fileSize?: number | string;
}

interface RecruitDetailParams {
  recruitId: Id;
  /** Called when the owner has looked at all who applied. */
  callBack?: () => void;
}

/** Those who take part in an event or else belong to a club. */
interface Participants {
  eventId?: Id;
  groupId?: Id;
  title?: string;
  /** Pages through all of them; otherwise the first page is all there is. */
  paginate?: boolean;
  fromUserPage?: boolean;
}

/** Every screen's route, and what it is opened with. `routes.tsx` says what each one shows. */
export interface RouteParams {
  Launch: object;

  // Sign-in and account
  AboutKinmora: object;
  BindEmail: object;
  BindWechat: object;
  CacheManagement: object;
  DetailV2Lab: object;
  Help: object;
  HelpDetail: { item: HelpQuestion };
  Login: object;
  ReminderSetting: object;
  ResetPassword: object;
  ResetPhone: object;
  Setting: object;
  SignupFour: object;
  SignupOne: object;
  SignupThree: object;
  SignupTwo: object;
  SocialBind: object;

  // Finding partners
  Contact: { userId: Id };
  ContactHistory: object;
  FriendDetail: MemberParams;
  Home: {
    /** The start has asked for the list already. */
    fetched?: boolean;
  };
  HomeContactHistory: { list?: IntroductionRecord[] };
  HomeDetail: MemberParams;
  HomeRegisterList: {
    /** The partnership need. */
    jdId: Id;
    /** The need is the member's own. */
    isMain?: boolean;
  };
  HomeReport: { reports: readonly string[]; userId: Id };
  SearchIdea: {
    /** Opens on results in place of the history. */
    hiddenHot?: boolean;
    /** The sub-categories to choose from. */
    filterSub?: string[];
    /** Finds projects of this category only. */
    vertical?: string;
    /** In the field at first. */
    query?: string;
  };
  SearchUser: {
    /** Opens on the list of all members with its filters. */
    filterMode?: boolean;
    /** Takes a member for a form instead of opening the member's page. */
    callBack?: (id: number, name: string) => void;
  };
  SourceList: {
    sourceId: Id;
    title?: string;
    hiddenBottomButton?: boolean;
  };
  SourceType: object;
  ThemedCollection: {
    theme: string;
    /** The title and further lines. */
    description?: string[];
  };

  // Connections and private chat
  AddressBook: object;
  BlockList: object;
  Chat: {
    /** The contact's chat id. */
    contactId: string;
    receiverInfo: Required<Pick<MessageExt, 'receiverId' | 'receiverNickName' | 'receiverAvatar'>>;
    /** Given by whoever lists conversations: this one is then marked as read. */
    conversationId?: string;
    /** Called when the chat closes. */
    fetchUnread?: () => void;
  };
  Connection: object;
  ConnectionSearch: object;
  Conversation: object;
  InteractionMessage: object;
  JournalCompose: {
    /** Whom the member has talked to. */
    friendId: Id;
    placeholderText?: string;
  };
  NewFriend: object;
  Routine: object;
  SystemMessage: object;

  // Agent terminal
  AgentTerminal: object;

  // Projects
  BPUpload: {
    bpFile?: BusinessPlanFile;
    /** Receives the plan when it is on the server, and when others may read it than before. */
    callBack: (plan: BusinessPlanFile) => void;
    deleteCallBack?: () => void;
  };
  ComposeIdea: {
    /** Goes back to the page that needs a project instead of on to the own ones. */
    chooseMode?: boolean;
  };
  EditIdea: { itemId: Id };
  Idea: object;
  IdeaCollection: { collectionId: Id; title: string };
  IdeaComment: CommentPage;
  IdeaDetail: { ideaId: Id };
  IdeaRegisterList: {
    /** The partnership need. */
    jdId: Id;
    /** The project that it belongs to. */
    ideaId?: Id;
    /** The need is the member's own. */
    isMain?: boolean;
  };
  IdeaReport: { reports: readonly string[]; ideaId: Id };
  IdeaSort: object;
  MyIdea: {
    /** To look after the projects; otherwise one of them is chosen. */
    showEdit?: boolean;
    /** Receives the chosen project. Opened listings may call it without one. */
    callBack?: (id?: Id, title?: string) => void;
    /** Asks before the project is handed over. */
    showAlert?: boolean;
    /** Chosen for a day on the through-train. */
    forZTC?: boolean;
  };
  SelectComposeType: {
    /** What kind of thing is to be published. */
    type: ComposeFamily;
    /** Called when the page closes. */
    callBack?: () => void;
  };
  UploadExample: object;

  // Moments
  MomentComment: CommentPage;
  MomentDetail: Partial<MomentRecord> & {
    momentId: Id;
    /** Called when the page closes. */
    callBack?: () => void;
  };
  /** Of a member, of what the moments are about, or both. */
  MomentList: {
    user_id?: Id;
    momentable?: Momentable;
    momentables?: Momentable[];
    /** Called once the first moments are there, or have failed. */
    callBack?: () => void;
  };
  MomentNotificationList: object;
  Moments: object;

  // Events and clubs
  /** Without an id it proposes a new event. */
  AddEditEvent: {
    event_id?: Id;
    /** Receives the saved event; nothing once it was deleted. */
    callBack?: (saved?: EventRecord) => void;
  };
  AddEditNotice: { groupId: Id };
  CancelEvent: { eventId: Id; reasons?: string[]; callBack?: () => void };
  /** The events of one club, or all. */
  Event: { groupId?: Id; title?: string };
  EventAllIdeas: Participants;
  EventAllUsers: Participants;
  EventDetail: {
    eventId: Id;
    /** Receives the event after a change. */
    onUpdate?: (event: EventRecord) => void;
    /** Called once the event was deleted. */
    callBack?: () => void;
    /** Called once the member has checked in. */
    onRegister?: () => void;
  };
  Group: object;
  GroupDetail: {
    groupId: Id;
    /** Members then open above the page that led here. */
    fromUserPage?: boolean;
  };
  ImageEvent: { eventId: Id };
  ReviewEvent: { eventId: Id; reviewId: number; callBack?: (review: EventReviewRecord) => void };
  Scanner: {
    eventId: Id;
    /** Stands under the frame. */
    bottomTitle?: string;
    callBack?: () => void;
  };

  // Profile
  AddEditEdu: ExperienceParams;
  AddEditRole: ExperienceParams;
  AddTag: {
    mode: TagMode;
    /** Receives the tag that was found or made, while the page closes. */
    onItem: (tag: SkillRecord) => void;
  };
  ChooseTag: {
    /** What the tags are for; "verification" lists the areas that an investor may choose. */
    mode: TagMode | 'verification';
    choosedTags?: string[];
    callBack?: (areas: string[]) => void;
  };
  CurrentProfile: { userId?: Id; isVip?: boolean };
  EditBaseInfo: {
    /** The member's own page, as it stands. */
    baseInfo: MemberRecord;
  };
  EditSocial: { type: SocialKind };
  EditTag: object;
  FollowerUser: object;
  FollowingUser: object;
  Profile: object;
  RoleList: {
    /** Chooses the work that the profile shows, instead of what is to be verified. */
    chooseMode?: boolean;
    /** Shown now. */
    roleId?: number;
    type?: IdentityType;
    /** What members call the identity. */
    navigationTitle?: string;
  };
  VisitorUser: {
    adaptor: {
      title: string;
      /** The path of one list of visitors, such as of a business plan, in place of the member's own two. */
      url?: string;
      noMoreTitle?: string;
      /** Each member gets a new page, also one who is open already. */
      isPushTo?: boolean;
    };
  };

  // Verification
  VerificationDetail: { userId: Id };
  VerificationList: object;
  VerificationName: {
    /** Without the offer of a quick check only the review by people is left. */
    speedVerify?: SpeedVerify;
    /** Called when the name has been confirmed. */
    func?: () => void;
    mode?: 'name';
    fromList?: boolean;
  };
  VerificationNameIns: { zhimaParam: Omit<QuickCheckBody, 'use_credit'>; speedVerify: SpeedVerify };
  VerificationRole: {
    mode: ProofMode;
    type?: IdentityType;
    /** The work or education to prove. */
    currentRole?: ExperienceRecord;
    navigationTitle?: string;
    cert_name?: string;
    cert_no?: string;
  };
  VerificationStatus: {
    mode: ProofMode;
    type?: IdentityType;
    currentRole?: ExperienceRecord;
    /** Opened from the overview, not after something was handed in. */
    fromList?: boolean;
    speedVerify?: SpeedVerify;
  };
  VerificationTypes: { chooseMode?: false };

  // Membership, payments, rewards
  BusCheckIn: {
    /** Shows this project of the member's in place of the member. */
    ideaId?: Id;
    /** Of an application that was refused. */
    description?: string;
    video?: ThroughTrainRecord['video'];
  };
  BusHistory: object;
  BusIntroduction: object;
  BusTicket: BusTicketParams;
  BusUserList: {
    /** The application whose visitors are listed. */
    busId: Id;
  };
  Calendar: {
    /** Days such as "2026-03-07", in the order in which they were picked. */
    selectedDates?: readonly string[];
    callBack: (days: readonly string[]) => void;
  };
  Coupon: {
    /** The product that is being bought, and how many of it when that is fixed. */
    productName: string;
    quantity?: number;
  };
  Elite: {
    /** "user_top_card" opens the top-card centre, any other the membership centre. */
    version?: string;
    /** What the member was about to do: the membership centre begins with it. */
    entry?: string;
    /** Opened from the own projects. */
    fromMyIdea?: boolean;
  };
  EliteHistory: {
    /** As for `Elite`. */
    version?: string;
  };
  Invitation: object;
  InvitationHistory: object;
  InvitationShare: {
    /** Loaded by the page when it is missing. */
    flyer?: ReferralRecord['flyer'];
  };
  Mission: object;
  MissionDetail: { missionId: Id };
  PaymentResult: {
    successful?: boolean;
    successText?: string;
    /** What was paid, in yuan. */
    price?: string;
    /** Shown where there is no price. */
    description?: string;
    /** So many pages are left at the end, this one included. */
    n: number;
  };

  // Quick recruit and opportunities
  AddEntNeed: {
    /** "hiring" looks for a partner, anything else offers to be one. */
    mode?: string;
    /** The need to change; without it a new one is made. */
    need?: JobDescriptionRecord;
    /** The first text of a new need. */
    goal?: string;
    jdOptions?: NeedOptions;
    hideDelete?: boolean;
    onDelete?: (id: number) => void;
    /** Called when the page closes, with the need if it was saved. */
    callBack?: (saved?: JobDescriptionRecord) => void;
  };
  ComposeRecruit: {
    /** The choices of the pickers, where the publish menu brings them. */
    options?: RecruitOptions;
    /** Opened from the own listings. */
    isFromList?: boolean;
  };
  EditRecruit: { recruitId: Id; isFromDetail?: boolean };
  FunderList: { groupId: Id; adaptor?: { title?: string } };
  MyNeedList: NeedListParams;
  MyRecruit: Pick<RecruitDetailParams, 'callBack'>;
  NeedList: NeedListParams;
  /** A whole need is shown at once; from an id alone it is read. */
  PositionDetail: Partial<Omit<JobDescriptionRecord, 'id'>> & {
    id: Id;
    /** Called when the page closes. */
    callBack?: () => void;
  };
  PositionIndex: object;
  PositionSearch: {
    /** What is searched: all opportunities unless given. */
    type?: string;
  };
  RecruitDetail: RecruitDetailParams;
  RecruitUserList: RecruitDetailParams & { adaptor?: { title?: string } };
  RichCompose: object;
  VideoUpload: { recruitId: Id; videoDic: Partial<PickedVideo> };

  // Shared pages
  EventRegister: EventRegisterParams;
  PDFViewer: { uri: string };
  Privacy: {
    /** Called when the member agrees. */
    func?: () => void;
  };
  WebPage: WebPageParams;
}

export type RouteName = keyof RouteParams;

/** The branches and tabs that are no screens themselves. */
export type BranchName = 'Tab' | 'Signup' | 'VIPRoom';

/** The tabs whose first page has the same name. */
export type TabName = 'Home' | 'Idea' | 'Connection' | 'Profile';
