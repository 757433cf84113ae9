import { accountRoutes } from './account';
import { applicantRoutes } from './applicants';
import { articleRoutes } from './articles';
import { attachments } from './attachments';
import { baseInfoRoutes } from './baseInfo';
import { careerRoutes } from './career';
import { chat } from './chat';
import { circleRoutes } from './circle';
import { clubRoutes } from './clubs';
import { composeRoutes } from './compose';
import { connectionRoutes } from './connections';
import { couponRoutes } from './coupons';
import { eventRoutes } from './events';
import { groupRoutes } from './groups';
import { homeRoutes } from './home';
import { investorGroupRoutes } from './investorGroups';
import { listingRoutes } from './listings';
import { memberRoutes } from './members';
import { membershipRoutes } from './membership';
import { missionRoutes } from './missions';
import { momentNotificationRoutes } from './momentNotifications';
import { momentRoutes } from './moments';
import { opportunityRoutes } from './opportunities';
import { outsidePages } from './outsidePages';
import { ownNeedRoutes } from './ownNeeds';
import { ownProjectRoutes } from './ownProjects';
import { pages } from './pages';
import { paymentRoutes } from './payments';
import { profileRoutes } from './profile';
import { projectRoutes } from './projects';
import { publicDetailRoutes } from './publicDetails';
import { referralRoutes } from './referrals';
import type { Routes } from './route';
import { searchRoutes } from './search';
import type { Service } from './server';
import { signInRoutes } from './signIn';
import { skillRoutes } from './skills';
import { throughTrainRoutes } from './throughTrain';
import { uploads } from './uploads';
import { venueRoutes } from './venues';
import { verificationRoutes } from './verification';

/** The requests of every feature. */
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
  circleRoutes,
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
];

/** What needs more than a request and an answer: sockets, uploads, pages. */
export const parts: ((service: Service) => void | Promise<void>)[] = [
  uploads,
  attachments,
  pages,
  outsidePages,
  chat,
];
