import { accountRoutes } from './account/account';
import { signInRoutes } from './account/signIn';
import { cardRoutes } from './agent/cards';
import { conversationRoutes } from './agent/conversationRoutes';
import { cupRoutes } from './agent/cups';
import { driver } from './agent/driver';
import { entryRoutes } from './agent/entry';
import { referralTestRoutes } from './agent/referralTests';
import { assistantRoutes } from './assistant/routes';
import { attachments } from './attachments';
import { chat } from './chat/chat';
import { connectionRoutes } from './discovery/connections';
import { groupRoutes } from './discovery/groups';
import { homeRoutes } from './discovery/home';
import { memberRoutes } from './discovery/members';
import { peopleListRoutes } from './discovery/peopleLists';
import { publicDetailRoutes } from './discovery/publicDetails';
import { searchRoutes } from './discovery/search';
import { clubRoutes } from './events/clubs';
import { eventRoutes } from './events/events';
import { venueRoutes } from './events/venues';
import { couponRoutes } from './membership/coupons';
import { membershipRoutes } from './membership/membership';
import { missionRoutes } from './membership/missions';
import { paymentRoutes } from './membership/payments';
import { referralRoutes } from './membership/referrals';
import { throughTrainRoutes } from './membership/throughTrain';
import { outsidePages } from './outsidePages';
import { pages } from './pages';
import { baseInfoRoutes } from './profile/baseInfo';
import { careerRoutes } from './profile/career';
import { profileRoutes } from './profile/profile';
import { skillRoutes } from './profile/skills';
import { verificationRoutes } from './profile/verification';
import { articleRoutes } from './projects/articles';
import { investorGroupRoutes } from './projects/investorGroups';
import { momentNotificationRoutes } from './projects/momentNotifications';
import { momentRoutes } from './projects/moments';
import { ownProjectRoutes } from './projects/ownProjects';
import { projectRoutes } from './projects/projects';
import { applicantRoutes } from './recruit/applicants';
import { composeRoutes } from './recruit/compose';
import { listingRoutes } from './recruit/listings';
import { opportunityRoutes } from './recruit/opportunities';
import { ownNeedRoutes } from './recruit/ownNeeds';
import type { Routes } from './route';
import type { Service } from './server';
import { uploads } from './uploads';

/** The routes of all features. */
export const routes: Routes[] = [
  signInRoutes,
  homeRoutes,
  searchRoutes,
  memberRoutes,
  connectionRoutes,
  composeRoutes,
  opportunityRoutes,
  skillRoutes,
  projectRoutes,
  investorGroupRoutes,
  listingRoutes,
  eventRoutes,
  venueRoutes,
  clubRoutes,
  groupRoutes,
  momentRoutes,
  momentNotificationRoutes,
  publicDetailRoutes,
  applicantRoutes,
  profileRoutes,
  baseInfoRoutes,
  accountRoutes,
  peopleListRoutes,
  careerRoutes,
  verificationRoutes,
  ownProjectRoutes,
  ownNeedRoutes,
  membershipRoutes,
  throughTrainRoutes,
  paymentRoutes,
  couponRoutes,
  missionRoutes,
  referralRoutes,
  articleRoutes,
  entryRoutes,
  conversationRoutes,
  cupRoutes,
  cardRoutes,
  referralTestRoutes,
  assistantRoutes,
];

/** The features that need more than routes, such as sockets, uploads and web pages. */
export const parts: ((service: Service) => void | Promise<void>)[] = [
  uploads,
  attachments,
  pages,
  outsidePages,
  chat,
  driver,
];
