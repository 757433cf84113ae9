import { accountRoutes } from './account';
import { applicantRoutes } from './applicants';
import { baseInfoRoutes } from './baseInfo';
import { clubRoutes } from './clubs';
import { composeRoutes } from './compose';
import { connectionRoutes } from './connections';
import { eventRoutes } from './events';
import { groupRoutes } from './groups';
import { homeRoutes } from './home';
import { investorGroupRoutes } from './investorGroups';
import { listingRoutes } from './listings';
import { memberRoutes } from './members';
import { missionRoutes } from './missions';
import { momentNotificationRoutes } from './momentNotifications';
import { momentRoutes } from './moments';
import { opportunityRoutes } from './opportunities';
import { pages } from './pages';
import { profileRoutes } from './profile';
import { projectRoutes } from './projects';
import { publicDetailRoutes } from './publicDetails';
import { referralRoutes } from './referrals';
import type { Routes } from './route';
import { searchRoutes } from './search';
import type { Service } from './server';
import { signInRoutes } from './signIn';
import { skillRoutes } from './skills';
import { uploads } from './uploads';
import { venueRoutes } from './venues';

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
  missionRoutes,
  referralRoutes,
];

/** What needs more than a request and an answer: sockets, uploads, pages. */
export const parts: ((service: Service) => void | Promise<void>)[] = [uploads, pages];
