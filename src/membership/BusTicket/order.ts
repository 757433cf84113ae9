/** How far the one order of a checkout has come. */
export type Stage =
  | 'choosing'
  /** An earlier checkout was left with an order out, which may have been paid since. */
  | 'checkingEarlier'
  /** The service is making the order. */
  | 'ordering'
  /** Its payment page has been opened. Whether it was paid is not known. */
  | 'open'
  /** The earlier order wasn't paid when the service was asked, so the service is making another one. */
  | 'orderingAgain'
  /** The member is back, and the service is asked whether the order is paid. */
  | 'checking'
  /** Another return came in the meantime: only a "yes" can be trusted now. */
  | 'checkingTwice'
  /** The member wants to pay again. The open order may be paid all the same. */
  | 'checkingFirst'
  /** Some payment has ended in another window, perhaps this one. */
  | 'checkingNews'
  /** Paid: what was bought is on its way. */
  | 'delivering'
  /** Paid, but a later step has failed. That step can be repeated, the payment can't. */
  | 'undelivered'
  | 'delivered'
  | 'refused';

/** What the member does, and how a task has ended. */
export type Signal = 'earlier' | 'pay' | 'return' | 'news' | 'done' | 'failed' | 'paid' | 'unpaid';

/** What has to be done on the way. */
export type Task = 'order' | 'openPage' | 'check' | 'deliver' | 'tellPaid' | 'showRefusal';

type Step = readonly [next: Stage, task?: Task];

/** The whole way. A signal without a step here comes late or twice, and changes nothing. */
const steps: Record<Stage, Partial<Record<Signal, Step>>> = {
  choosing: { pay: ['ordering', 'order'], earlier: ['checkingEarlier', 'check'] },
  // Whoever hears that it is paid may still want another one.
  checkingEarlier: { paid: ['choosing', 'tellPaid'], unpaid: ['open'], failed: ['open'] },
  ordering: { done: ['open', 'openPage'], failed: ['choosing'] },
  // The earlier order is still out, and may be paid at any moment.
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

/** Stages in which nothing can be pressed or changed. */
export const isBusy = (stage: Stage) => 'failed' in steps[stage];

/** Once paid, an order can't be changed or paid again. */
export const isPaid = (stage: Stage) =>
  stage === 'delivering' || stage === 'undelivered' || stage === 'delivered';

const tellsOfPayment = (signal: Signal) => signal === 'return' || signal === 'news';

/** Takes an order along its way. Each task resolves with the signal that it ends in, or with none. */
export function createOrder(
  tasks: Record<Task, () => Promise<Signal | undefined>>,
  onStage: (stage: Stage) => void,
) {
  let stage: Stage = 'choosing';
  /** Some payment has ended while a task was running. The service is asked about it after that task. */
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
