/** The stages of a checkout's order. */
export type Stage =
  | 'choosing'
  /**
   * An earlier checkout has left an unpaid order, which may have been paid since. The service is being asked.
   */
  | 'checkingEarlier'
  /** The service is creating the order. */
  | 'ordering'
  /** The payment page was opened. Whether the order is paid isn't known. */
  | 'open'
  /** The open order wasn't paid when the service was asked, so the service is creating another one. */
  | 'orderingAgain'
  /** The member has returned from the payment page, and the service is asked whether the order is paid. */
  | 'checking'
  /** The member has returned once more during that check. Unless it says "paid", it is repeated. */
  | 'checkingTwice'
  /** The member wants to pay again. First the service is asked whether the open order is paid. */
  | 'checkingFirst'
  /** A payment has ended in another window, perhaps that of this order. */
  | 'checkingNews'
  /** The order is paid, and what was bought is being delivered. */
  | 'delivering'
  /** The order is paid, but the delivery failed. Only the delivery can be repeated. */
  | 'undelivered'
  | 'delivered'
  | 'refused';

/** What can happen: an action of the member, or the result of a task. */
export type Signal = 'earlier' | 'pay' | 'return' | 'news' | 'done' | 'failed' | 'paid' | 'unpaid';

/** What the order does on entering a stage. */
export type Task = 'order' | 'openPage' | 'check' | 'deliver' | 'tellPaid' | 'showRefusal';

type Step = readonly [next: Stage, task?: Task];

/**
 * For each stage, the signals that change it, with the next stage and its task. All other signals are late or
 * repeated, and are ignored.
 */
const steps: Record<Stage, Partial<Record<Signal, Step>>> = {
  choosing: { pay: ['ordering', 'order'], earlier: ['checkingEarlier', 'check'] },
  // The earlier order is reported as paid, but the member may still want to buy another one.
  checkingEarlier: { paid: ['choosing', 'tellPaid'], unpaid: ['open'], failed: ['open'] },
  ordering: { done: ['open', 'openPage'], failed: ['choosing'] },
  // The earlier order can still be paid, so the stage is "open" again even if no other order was created.
  orderingAgain: { done: ['open', 'openPage'], failed: ['open'] },
  open: {
    return: ['checking', 'check'],
    pay: ['checkingFirst', 'check'],
    news: ['checkingNews', 'check'],
  },
  checking: {
    paid: ['delivering', 'deliver'],
    unpaid: ['refused', 'showRefusal'],
    failed: ['open'],
    return: ['checkingTwice'],
  },
  checkingTwice: {
    paid: ['delivering', 'deliver'],
    unpaid: ['checking', 'check'],
    failed: ['checking', 'check'],
  },
  checkingFirst: {
    paid: ['delivering', 'deliver'],
    unpaid: ['orderingAgain', 'order'],
    failed: ['open'],
    return: ['checkingTwice'],
  },
  checkingNews: {
    paid: ['delivering', 'deliver'],
    unpaid: ['open'],
    failed: ['open'],
    return: ['checkingTwice'],
  },
  delivering: { done: ['delivered'], failed: ['undelivered'] },
  undelivered: { pay: ['delivering', 'deliver'] },
  delivered: {},
  refused: {},
};

const step = (stage: Stage, signal: Signal): Step => steps[stage][signal] ?? [stage];

/** Whether a task is running, so that the member can't press or change anything. */
export const isBusy = (stage: Stage) => 'failed' in steps[stage];

/** Whether the order is paid, so that it can't be changed or paid again. */
export const isPaid = (stage: Stage) =>
  stage === 'delivering' || stage === 'undelivered' || stage === 'delivered';

const tellsOfPayment = (signal: Signal) => signal === 'return' || signal === 'news';

/**
 * Creates the state machine of an order. Each task resolves with the signal for its result, or with nothing.
 */
export function createOrder(
  tasks: Record<Task, () => Promise<Signal | undefined>>,
  onStage: (stage: Stage) => void,
) {
  let stage: Stage = 'choosing';
  /** A payment ended in some window while a task was running. The service is asked about it afterwards. */
  let missed = false;
  return async function signal(given: Signal) {
    let next: Signal | undefined = given;
    while (next) {
      if (isBusy(stage) && tellsOfPayment(next) && !steps[stage][next]) missed = true;
      const [after, task] = step(stage, next);
      if (after !== stage) onStage(after);
      stage = after;
      next = task && (await tasks[task]());
      if (!next && missed && stage === 'open') {
        missed = false;
        next = 'news';
      }
    }
  };
}
