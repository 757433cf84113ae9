import { circles } from './circles';
import { conversation } from './conversation';
import { type AssistantOptions, createCore } from './core';
import { tasks } from './tasks';

export type { AssistantResult, AssistantState, AssistantTask } from './core';
export type { AssistantMessage } from './messages';
export { readCursor } from './messages';
export { isAnswering, isRunning, newestTasks } from './tasks';
export { assistantText, errorText } from './texts';
export type { AssistantCircle, AssistantInvitation, AssistantSidebar } from './views';
export { circlesOf } from './views';

/** The assistant's state and operations, independent of any screen. */
export function createAssistantFacade(options?: AssistantOptions) {
  const core = createCore(options);
  const talk = conversation(core);
  return {
    getState: () => core.state,
    /** Calls the listener after every change until the returned function is called. */
    subscribe: core.subscribe,
    clearError: () => core.patch({ error: null }),
    ...talk,
    ...circles(core, talk),
    ...tasks(core, talk),
  };
}

export type AssistantFacade = ReturnType<typeof createAssistantFacade>;

/** The instance that the app uses. It keeps its state while no screen shows it. */
export const assistantRuntime = createAssistantFacade();
