import type { Reporter, TestCase } from '@playwright/test/reporter';

/** Names the journeys that passed only when run again: mending them comes first. */
export default class Unsteady implements Reporter {
  private readonly tests = new Map<string, TestCase>();

  onTestEnd(test: TestCase) {
    this.tests.set(test.id, test);
  }

  onEnd() {
    for (const test of this.tests.values()) {
      if (test.outcome() === 'flaky')
        console.log(`UNSTEADY: ${test.titlePath().filter(Boolean).join(' > ')}`);
    }
  }
}
