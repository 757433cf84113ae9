import { applicantRoutes } from './applicants';
import { connectionRoutes } from './connections';
import { investorGroupRoutes } from './investorGroups';
import { listingRoutes } from './listings';
import { memberRoutes } from './members';
import { projectRoutes } from './projects';
import type { Routes } from './route';
import type { Service } from './server';
import { signInRoutes } from './signIn';
import { uploads } from './uploads';

/** The requests of every feature. */
export const routes: Routes[] = [
  signInRoutes,
  memberRoutes,
  connectionRoutes,
  projectRoutes,
  investorGroupRoutes,
  listingRoutes,
  applicantRoutes,
];

/** What needs more than a request and an answer: sockets, uploads, pages. */
export const parts: ((service: Service) => void | Promise<void>)[] = [uploads];
