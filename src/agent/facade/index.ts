/*
 * Joins the separate groups of operations around one shared core into a single facade.
 */
import type { GroupAgentFacade } from '../types';
import { candidateActions } from './candidates';
import { createCore, type GroupAgentFacadeOptions } from './core';
import { drinks } from './drinks';
import { history } from './history';
import { life } from './life';
import { modes } from './modes';
import { sending } from './sending';
import { visits } from './visits';

/** A member's conversation with the agent while its screen is open. `destroy` ends it. */
export function createGroupAgentFacade(options: GroupAgentFacadeOptions = {}): GroupAgentFacade {
  const core = createCore(options);
  // Set only after the core exists, because the groups take it as argument and reach one another
  // through `core.operations` at call time.
  core.operations = {
    ...life(core),
    ...history(core),
    ...sending(core),
    ...visits(core),
    ...drinks(core),
    ...candidateActions(core),
    ...modes(core),
  };
  return core.operations;
}
