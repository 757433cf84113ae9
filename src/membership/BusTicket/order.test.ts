/*
 * Tests the order's state machine without a service or a screen. `run` gives `createOrder` fake
 * tasks with scripted answers, sends it signals and returns the names of the started tasks with
 * the last stage. The first table compares whole runs. The second brings an order to a resting
 * state, repeats that way with one more signal and compares only the tasks that were added. As the
 * tasks are compared in order, a skipped, repeated or misplaced one fails the test.
 */
import { createOrder, type Signal, type Stage, type Task } from './order';

/** The signals to send, in order. Those of an inner list are sent at the same time. */
type Acts = (Signal | Signal[])[];

/**
 * Runs an order whose tasks end with the given signals, one after another. Further checks end with `otherwise`.
 */
async function run(acts: Acts, answers: Partial<Record<Task, Signal[]>>, otherwise?: Signal) {
  // The log of started tasks, which also serves to count how often each one has run.
  const done: Task[] = [];
  // Has to equal the machine's own first stage, because `onStage` reports only changes. A run in
  // which nothing happens ends with this value.
  let stage: Stage = 'choosing';
  const task = (name: Task) => async () => {
    done.push(name);
    // Lets all signals that are sent at the same time arrive first.
    await new Promise((resolve) => setTimeout(resolve));
    // What a task without a scripted answer gives. In the first table `otherwise` is missing, so a
    // check without an answer would end with nothing and leave the machine in its checking stage.
    const usual = name === 'order' || name === 'deliver' ? 'done' : name === 'check' ? otherwise : undefined;
    // The log already contains the current call, hence the -1. With `check: ['unpaid', 'paid']`,
    // the second check counts 2 entries and takes index 1, `paid`. Calls beyond the end of the
    // list get the usual answer.
    return answers[name]?.[done.filter((one) => one === name).length - 1] ?? usual;
  };
  const signal = createOrder(
    {
      order: task('order'),
      openPage: task('openPage'),
      check: task('check'),
      deliver: task('deliver'),
      tellPaid: task('tellPaid'),
      showRefusal: task('showRefusal'),
    },
    (next) => {
      stage = next;
    },
  );
  // `flat` turns a single `pay` into a list of one and leaves an inner list as it is. The signals
  // of one act start without waiting for each other; the next act waits until all of them, with
  // the tasks they set off, are finished.
  for (const act of acts) await Promise.all([act].flat().map(signal));
  return { done: done.join(' '), stage };
}

const ORDERED = 'order openPage';

// Each row holds a name, the signals, the answers, the expected tasks and the last stage. In the
// row about the lost connection, `failed` puts the order back to `open`, `pay` then starts a check
// instead of a new order, and `paid` leads to the delivery.
test.each<[string, Acts, Partial<Record<Task, Signal[]>>, string, Stage]>([
  ['paid', ['pay', 'return'], { check: ['paid'] }, `${ORDERED} check deliver`, 'delivered'],
  ['not paid', ['pay', 'return'], { check: ['unpaid'] }, `${ORDERED} check showRefusal`, 'refused'],
  ['a return without an order', ['return', 'return'], {}, '', 'choosing'],
  ['a double tap makes one order', [['pay', 'pay']], {}, ORDERED, 'open'],
  [
    'no order was made; the next try makes one',
    ['pay', 'pay'],
    { order: ['failed'] },
    `order ${ORDERED}`,
    'open',
  ],
  [
    'both return signals at once',
    ['pay', ['return', 'return']],
    { check: ['paid'] },
    `${ORDERED} check deliver`,
    'delivered',
  ],
  [
    'a return, another while it is delivered, and one long after',
    ['pay', ['return', 'return', 'return'], 'return', 'pay'],
    { check: ['paid'] },
    `${ORDERED} check deliver`,
    'delivered',
  ],
  [
    'paid in another window, which tells all checkouts of it',
    ['pay', ['news', 'return']],
    { check: ['paid'] },
    `${ORDERED} check deliver`,
    'delivered',
  ],
  [
    'another window has paid something else: this order still waits',
    ['news', 'pay', 'news', 'return'],
    { check: ['unpaid', 'paid'] },
    `${ORDERED} check check deliver`,
    'delivered',
  ],
  [
    'the payment arrives between the first return and the second',
    ['pay', ['return', 'return']],
    { check: ['unpaid', 'paid'] },
    `${ORDERED} check check deliver`,
    'delivered',
  ],
  [
    'the connection is lost: the button asks again and pays nothing',
    ['pay', 'return', 'pay'],
    { check: ['failed', 'paid'] },
    `${ORDERED} check check deliver`,
    'delivered',
  ],
  [
    'the payment page was closed: only an unpaid order is replaced by a new one',
    ['pay', 'pay', 'return'],
    { check: ['unpaid', 'paid'] },
    `${ORDERED} check ${ORDERED} check deliver`,
    'delivered',
  ],
  [
    'the second order fails: the first is still asked about before another is made',
    ['pay', 'pay', 'pay'],
    { order: ['done', 'failed'], check: ['unpaid', 'paid'] },
    `${ORDERED} check order check deliver`,
    'delivered',
  ],
  [
    'the first order is paid in another window while a second one is made',
    ['pay', ['pay', 'news']],
    { check: ['unpaid', 'paid'] },
    `${ORDERED} check ${ORDERED} check deliver`,
    'delivered',
  ],
  [
    'a later step fails: the button repeats that step, a return does not',
    ['pay', 'return', 'return', 'pay', 'pay'],
    { check: ['paid'], deliver: ['failed', 'failed', 'done'] },
    `${ORDERED} check deliver deliver deliver`,
    'delivered',
  ],
])('%s', async (_name, acts, answers, done, stage) => {
  expect(await run(acts, answers)).toEqual({ done, stage });
});

/**
 * How to reach each state in which a checkout can rest, and which tasks follow there on each signal while the
 * order is unpaid.
 */
test.each<
  [state: string, way: Acts, answers: Partial<Record<Task, Signal[]>>, follows: Record<string, string>]
>([
  ['nothing ordered', [], {}, { pay: ORDERED, return: '', news: '' }],
  ['no order could be made', ['pay'], { order: ['failed'] }, { pay: ORDERED, return: '', news: '' }],
  ['ordered', ['pay'], {}, { pay: `check ${ORDERED}`, return: 'check showRefusal', news: 'check' }],
  [
    'ordered, and a second order has failed',
    ['pay', 'pay'],
    { order: ['done', 'failed'] },
    { pay: `check ${ORDERED}`, return: 'check showRefusal', news: 'check' },
  ],
  [
    'ordered at an earlier checkout',
    ['earlier'],
    {},
    { pay: `check ${ORDERED}`, return: 'check showRefusal', news: 'check' },
  ],
  [
    'ordered at an earlier checkout, and paid since',
    ['earlier'],
    { check: ['paid'] },
    { pay: ORDERED, return: '', news: '' },
  ],
  [
    'ordered, and the service could not be asked',
    ['pay', 'return'],
    { check: ['failed'] },
    { pay: `check ${ORDERED}`, return: 'check showRefusal', news: 'check' },
  ],
  [
    'paid, but not delivered',
    ['pay', 'return'],
    { check: ['paid'], deliver: ['failed'] },
    { pay: 'deliver', return: '', news: '' },
  ],
  ['delivered', ['pay', 'return'], { check: ['paid'] }, { pay: '', return: '', news: '' }],
  ['refused', ['pay', 'return'], {}, { pay: '', return: '', news: '' }],
])('%s', async (_state, way, answers, follows) => {
  // The way alone, to learn which tasks belong to it. Each run creates a new order, so the signals
  // tried below don't influence each other.
  const before = (await run(way, answers, 'unpaid')).done;
  for (const [signal, follow] of Object.entries(follows)) {
    // The cast is needed because `Object.entries` gives its keys as plain strings.
    const { done } = await run([...way, signal as Signal], answers, 'unpaid');
    // The signal stands on both sides so that a failure shows which one it was. For `ordered`,
    // `before` is `order openPage` with 14 characters; what follows it after a return is ` check
    // showRefusal`, and `trim` removes the leading space.
    expect([signal, done.slice(before.length).trim()]).toEqual([signal, follow]);
  }
});
