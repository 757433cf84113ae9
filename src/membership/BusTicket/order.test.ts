import { createOrder, type Signal, type Stage, type Task } from './order';

/** What the member does, in order. A list happens at once: the later ones come while the first is being dealt with. */
type Acts = (Signal | Signal[])[];

/** Runs an order whose tasks answer these, one after another, and "done" or nothing after that. */
async function run(acts: Acts, answers: Partial<Record<Task, Signal[]>>) {
  const done: Task[] = [];
  let stage: Stage = 'choosing';
  const task = (name: Task) => async () => {
    done.push(name);
    // Long enough for whatever happens at once.
    await new Promise((resolve) => setTimeout(resolve));
    const usual = name === 'order' || name === 'deliver' ? 'done' : undefined;
    return answers[name]?.shift() ?? usual;
  };
  const signal = createOrder(
    {
      order: task('order'),
      openPage: task('openPage'),
      check: task('check'),
      deliver: task('deliver'),
      showRefusal: task('showRefusal'),
    },
    (next) => {
      stage = next;
    },
  );
  for (const act of acts) await Promise.all([act].flat().map(signal));
  return { done: done.join(' '), stage };
}

const ORDERED = 'order openPage';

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
    'a later step fails: the button repeats that step, a return does not',
    ['pay', 'return', 'return', 'pay', 'pay'],
    { check: ['paid'], deliver: ['failed', 'failed', 'done'] },
    `${ORDERED} check deliver deliver deliver`,
    'delivered',
  ],
])('%s', async (_name, acts, answers, done, stage) => {
  expect(await run(acts, answers)).toEqual({ done, stage });
});
