import { connections } from './connections';
import { members } from './members';
import type { Routes } from './route';
import type { Service } from './server';
import { signInRoutes } from './signIn';
import { uploads } from './uploads';

/** The requests of every feature. */
export const routes: Routes[] = [signInRoutes, members, connections];

/** What needs more than a request and an answer: sockets, uploads, pages. */
export const parts: ((service: Service) => void | Promise<void>)[] = [uploads];
