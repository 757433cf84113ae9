import { applicantRoutes } from './applicants';
import { composeRoutes } from './compose';
import { connectionRoutes } from './connections';
import { homeRoutes } from './home';
import { investorGroupRoutes } from './investorGroups';
import { listingRoutes } from './listings';
import { memberRoutes } from './members';
import { opportunityRoutes } from './opportunities';
import { projectRoutes } from './projects';
import type { Routes } from './route';
import { searchRoutes } from './search';
import type { Service } from './server';
import { signInRoutes } from './signIn';
import { uploads } from './uploads';

/** The requests of every feature. */
export const routes: Routes[] = [
  signInRoutes,
  homeRoutes,
  searchRoutes,
  memberRoutes,
  connectionRoutes,
  composeRoutes,
  opportunityRoutes,
  projectRoutes,
  investorGroupRoutes,
  listingRoutes,
  applicantRoutes,
];

/** What needs more than a request and an answer: sockets, uploads, pages. */
export const parts: ((service: Service) => void | Promise<void>)[] = [uploads];
