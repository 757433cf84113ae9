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

/** An id is a number in records, but a string in links from outside. */
export type Id = number | string;

/** Opens a member's page by id, or by the public number. */
interface MemberParams {
  userId?: Id;
  number?: Id;
  /** Sets the colour of the page until the member has loaded. */
  isVip?: boolean;
  /** Called when the member is unblocked. */
  afterUnBlock?: (memberId: number) => void;
}

/** A form defined by the service. The parameters decide where its answers are sent. */
export interface EventRegisterParams {
  form?: FormField[];
  /** The initial answers. */
  form_data?: FormAnswer[];
  instruction?: string;
  groupId?: Id;
  sourceId?: Id;
  /** Set if registering for `sourceId` costs money. */
  rsvp_url?: string;
  ideaId?: Id;
  fundersGroupId?: Id;
  recruitId?: Id;
  jdId?: Id;
  type?: 'asset' | 'service' | 'trade' | 'moment';
  asset_id?: Id;
  asset_type?: string;
  trade_type?: string;
  service_type?: string;
  /** Deletes the business asset. Calling `close` then closes this screen. */
  onDelete?: (close: () => void) => void;
  /** Called when the screen closes, even if nothing was sent. */
  callBack?: () => void;
}

export interface WebPageParams {
  /** The "http" can be missing, as in some links from the server. */
  uri?: string;
  ztc?: object;
  zhima?: object;
  eventPage?: boolean;
  recruitPage?: boolean;
  /** Called when the page closes. */
  callBack?: () => void;
}

/** The page for writing a comment or an answer to one. */
export interface CommentPage {
  placeholderText: string;
  /** The text to continue with: it couldn't be sent, or the page was closed before. */
  unsent?: string;
  /** Called with the unsent text when the page closes. */
  keep?: (text: string) => void;
  /** Called with the text when the member sends it. The page closes then. */
  comment: (text: string) => void;
}

/**
 * The checkout for all products. `product_name` is the service's name of the product. The other parameters say
 * what is being bought, and therefore what the checkout has to do after the payment. The result page then
 * returns to the screen that opened the checkout. With `eventPage` it returns to the page before the form, with
 * `params` to the page before the application.
 */
export interface BusTicketParams {
  product_name: string;
  /** The fixed quantity. Without it, the member chooses. */
  quantity?: number;
  /** Called once, when the service has confirmed that the order is paid. */
  onPaid?: () => void;
  /** For memberships and top cards: loads the member's profile again afterwards. */
  vipPage?: boolean;
  /** Set if the member came to the membership centre from the list of own projects. */
  fromMyIdea?: boolean;
  /** A quick check of the real name, which starts right after the payment. */
  zhima?: Omit<QuickCheckBody, 'use_credit'>;
  /** For a place in an event or a user group. */
  eventPage?: boolean;
  /** For a place at the top of the quick-recruit listings: loads the listing again afterwards. */
  recruitPage?: boolean;
  recruitId?: Id;
  /** An application for the through-train, which is sent right after paying for its days. */
  params?: ThroughTrainApplication;
}

/** The work or education to change. Without it, a new entry is added. */
interface ExperienceParams {
  exp?: ExperienceRecord;
}

/** The member's own skills, or those of the people wanted. */
export type TagMode = 'current' | 'required';

/** The role in which a member can be verified. */
export type IdentityType = 'founder' | 'work' | 'investor' | 'edu';

/** What the documents prove: work, education or the real name. */
export type ProofMode = 'role' | 'edu' | 'name';

/** The member's own needs. The flags decide what their cards show. */
interface NeedListParams {
  isEditMode?: boolean;
  noBottom?: boolean;
  noButton?: boolean;
  /** Lets the member choose a need, which is passed to `callBack`. */
  chooseMode?: boolean;
  callBack?: (need: JobDescriptionRecord) => void;
}

/** The kinds of things that can be published. */
export type ComposeFamily = 'idea' | 'moment' | 'groups' | 'jd' | 'trade' | 'service';

/** A project's business plan in the form. */
export interface BusinessPlanFile {
  fileName: string;
  permission: BusinessPlan['permission'];
  /** Its web address, if it has been uploaded. */
  fileURL?: string;
  /** The path on this device and the size in megabytes, if it hasn't been uploaded. */
  filePath?: string;
  fileSize?: number | string;
}

interface RecruitDetailParams {
  recruitId: Id;
  /** Called when the owner has seen all applicants. */
  callBack?: () => void;
}

/** The participants of an event, or the members of a club. */
interface Participants {
  eventId?: Id;
  groupId?: Id;
  title?: string;
  /** Allows loading further pages. Otherwise the list consists of the first one. */
  paginate?: boolean;
  fromUserPage?: boolean;
}

/** All routes with their parameters. `routes.tsx` contains their screens. */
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
    /** Set if the start of the app has already requested the list. */
    fetched?: boolean;
  };
  HomeContactHistory: { list?: IntroductionRecord[] };
  HomeDetail: MemberParams;
  HomeRegisterList: {
    /** Id of the partnership need. */
    jdId: Id;
    /** Whether the need is the member's own. */
    isMain?: boolean;
  };
  HomeReport: { reports: readonly string[]; userId: Id };
  SearchIdea: {
    /** Shows results at once, instead of the search history. */
    hiddenHot?: boolean;
    /** The categories to choose from. */
    filterSub?: string[];
    /** Only searches projects of this category. */
    vertical?: string;
    /** The initial text of the search field. */
    query?: string;
  };
  SearchUser: {
    /** Shows the list of all members with filters at once. */
    filterMode?: boolean;
    /** Returns the chosen member to a form, instead of opening the member's page. */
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
    /** The title, followed by further lines. */
    description?: string[];
  };

  // Connections and private chat
  AddressBook: object;
  BlockList: object;
  Chat: {
    /** The other member's chat id. */
    contactId: string;
    receiverInfo: Required<Pick<MessageExt, 'receiverId' | 'receiverNickName' | 'receiverAvatar'>>;
    /** Set when the chat is opened from the list of chats. It is then marked as read there. */
    conversationId?: string;
    /** Called when the chat closes. */
    fetchUnread?: () => void;
  };
  Connection: object;
  ConnectionSearch: object;
  Conversation: object;
  InteractionMessage: object;
  JournalCompose: {
    /** The member to whom the moment refers. */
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
    /** Called with the plan after it was uploaded, and after changing who can read it. */
    callBack: (plan: BusinessPlanFile) => void;
    deleteCallBack?: () => void;
  };
  ComposeIdea: {
    /** Returns to the page that needs a project, instead of opening the list of own projects. */
    chooseMode?: boolean;
  };
  EditIdea: { itemId: Id };
  Idea: object;
  IdeaCollection: { collectionId: Id; title: string };
  IdeaComment: CommentPage;
  IdeaDetail: { ideaId: Id };
  IdeaRegisterList: {
    /** Id of the partnership need. */
    jdId: Id;
    /** Id of the project that the need belongs to. */
    ideaId?: Id;
    /** Whether the need is the member's own. */
    isMain?: boolean;
  };
  IdeaReport: { reports: readonly string[]; ideaId: Id };
  IdeaSort: object;
  MyIdea: {
    /** Lets the member manage the projects, instead of choosing one. */
    showEdit?: boolean;
    /** Called with the chosen project. Listings opened from here may call it without one. */
    callBack?: (id?: Id, title?: string) => void;
    /** Asks the member to confirm the choice. */
    showAlert?: boolean;
    /** Set if the project is chosen for the through-train. */
    forZTC?: boolean;
  };
  SelectComposeType: {
    /** The kind of thing to publish. */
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
  /** The moments by a member, about certain records, or both. */
  MomentList: {
    user_id?: Id;
    momentable?: Momentable;
    momentables?: Momentable[];
    /** Called when the first moments have loaded, or when that failed. */
    callBack?: () => void;
  };
  MomentNotificationList: object;
  Moments: object;

  // Events and clubs
  /** Changes the event with this id. Without one, it proposes a new event. */
  AddEditEvent: {
    event_id?: Id;
    /** Called with the saved event, or without one if it was deleted. */
    callBack?: (saved?: EventRecord) => void;
  };
  AddEditNotice: { groupId: Id };
  CancelEvent: { eventId: Id; reasons?: string[]; callBack?: () => void };
  /** Without `groupId`, shows the events of all clubs. */
  Event: { groupId?: Id; title?: string };
  EventAllIdeas: Participants;
  EventAllUsers: Participants;
  EventDetail: {
    eventId: Id;
    /** Called with the event after each change. */
    onUpdate?: (event: EventRecord) => void;
    /** Called when the event was deleted. */
    callBack?: () => void;
    /** Called when the member has checked in. */
    onRegister?: () => void;
  };
  Group: object;
  GroupDetail: {
    groupId: Id;
    /** Set if the club was opened from a member's page. Other members' pages then open above it. */
    fromUserPage?: boolean;
  };
  ImageEvent: { eventId: Id };
  ReviewEvent: { eventId: Id; reviewId: number; callBack?: (review: EventReviewRecord) => void };
  Scanner: {
    eventId: Id;
    /** Shown below the camera's picture. */
    bottomTitle?: string;
    callBack?: () => void;
  };

  // Profile
  AddEditEdu: ExperienceParams;
  AddEditRole: ExperienceParams;
  AddTag: {
    mode: TagMode;
    /** Called with the found or created tag. The page closes then. */
    onItem: (tag: SkillRecord) => void;
  };
  ChooseTag: {
    /** The list for which tags are chosen. "verification" offers the areas for investors. */
    mode: TagMode | 'verification';
    choosedTags?: string[];
    callBack?: (areas: string[]) => void;
  };
  CurrentProfile: { userId?: Id; isVip?: boolean };
  EditBaseInfo: {
    /** The member's own record as the service has sent it. */
    baseInfo: MemberRecord;
  };
  EditSocial: { type: SocialKind };
  EditTag: object;
  FollowerUser: object;
  FollowingUser: object;
  Profile: object;
  RoleList: {
    /** Lets the member choose the work that the profile shows, instead of one to be verified. */
    chooseMode?: boolean;
    /** Id of the work that the profile shows now. */
    roleId?: number;
    type?: IdentityType;
    /** The title of the page, which names the role to be verified. */
    navigationTitle?: string;
  };
  VisitorUser: {
    adaptor: {
      title: string;
      /**
       * The path of a list of visitors, such as those of a business plan. Without it, the page shows the
       * member's own two lists.
       */
      url?: string;
      noMoreTitle?: string;
      /** Opens each member in a new page, even if that member's page is open already. */
      isPushTo?: boolean;
    };
  };

  // Verification
  VerificationDetail: { userId: Id };
  VerificationList: object;
  VerificationName: {
    /** The offer of a quick check. Without it, only a person can verify the name. */
    speedVerify?: SpeedVerify;
    /** Called when the name has been verified. */
    func?: () => void;
    mode?: 'name';
    fromList?: boolean;
  };
  VerificationNameIns: { zhimaParam: Omit<QuickCheckBody, 'use_credit'>; speedVerify: SpeedVerify };
  VerificationRole: {
    mode: ProofMode;
    type?: IdentityType;
    /** The work or education to verify. */
    currentRole?: ExperienceRecord;
    navigationTitle?: string;
    cert_name?: string;
    cert_no?: string;
  };
  VerificationStatus: {
    mode: ProofMode;
    type?: IdentityType;
    currentRole?: ExperienceRecord;
    /** Set if the page was opened from the list of verifications, rather than after sending something. */
    fromList?: boolean;
    speedVerify?: SpeedVerify;
  };
  VerificationTypes: { chooseMode?: false };

  // Membership, payments, rewards
  BusCheckIn: {
    /** Id of the project to promote. Without it, the member is promoted. */
    ideaId?: Id;
    /** The text and video of a refused application. */
    description?: string;
    video?: ThroughTrainRecord['video'];
  };
  BusHistory: object;
  BusIntroduction: object;
  BusTicket: BusTicketParams;
  BusUserList: {
    /** Id of the application whose visitors to list. */
    busId: Id;
  };
  Calendar: {
    /** Dates such as "2026-03-07", in the order in which the member chose them. */
    selectedDates?: readonly string[];
    callBack: (days: readonly string[]) => void;
  };
  Coupon: {
    /** The product that is being bought, and its quantity if that is fixed. */
    productName: string;
    quantity?: number;
  };
  Elite: {
    /** "user_top_card" opens the centre for top cards, everything else the one for memberships. */
    version?: string;
    /** What the member wanted to do. It decides the texts at the top of the membership centre. */
    entry?: string;
    /** Set if the member came from the list of own projects. */
    fromMyIdea?: boolean;
  };
  EliteHistory: {
    /** The same as for `Elite`. */
    version?: string;
  };
  Invitation: object;
  InvitationHistory: object;
  InvitationShare: {
    /** If missing, the page loads it. */
    flyer?: ReferralRecord['flyer'];
  };
  Mission: object;
  MissionDetail: { missionId: Id };
  PaymentResult: {
    successful?: boolean;
    successText?: string;
    /** The price in yuan. */
    price?: string;
    /** Shown if there is no price. */
    description?: string;
    /** How many pages to close in the end, including this one. */
    n: number;
  };

  // Quick recruit and opportunities
  AddEntNeed: {
    /** "hiring" looks for a partner, everything else offers to become one. */
    mode?: string;
    /** The need to change. Without it, a new one is created. */
    need?: JobDescriptionRecord;
    /** The initial text of a new need. */
    goal?: string;
    jdOptions?: NeedOptions;
    hideDelete?: boolean;
    onDelete?: (id: number) => void;
    /** Called when the page closes. Contains the need if it was saved. */
    callBack?: (saved?: JobDescriptionRecord) => void;
  };
  ComposeRecruit: {
    /** The choices of the form, if the publish menu has already loaded them. */
    options?: RecruitOptions;
    /** Set if the page was opened from the list of own listings. */
    isFromList?: boolean;
  };
  EditRecruit: { recruitId: Id; isFromDetail?: boolean };
  FunderList: { groupId: Id; adaptor?: { title?: string } };
  MyNeedList: NeedListParams;
  MyRecruit: Pick<RecruitDetailParams, 'callBack'>;
  NeedList: NeedListParams;
  /** Usually contains the whole need. If there is only an id, the page loads it. */
  PositionDetail: Partial<Omit<JobDescriptionRecord, 'id'>> & {
    id: Id;
    /** Called when the page closes. */
    callBack?: () => void;
  };
  PositionIndex: object;
  PositionSearch: {
    /** Which list to search. By default all opportunities. */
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

/** Branches and tabs that aren't screens themselves. */
export type BranchName = 'Tab' | 'Signup' | 'VIPRoom';

/** The tabs whose first page has the same name. */
export type TabName = 'Home' | 'Idea' | 'Connection' | 'Profile';
