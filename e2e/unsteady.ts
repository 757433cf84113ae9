import type { Reporter, TestCase } from '@playwright/test/reporter';

/** Lists tests that passed only on a second try, because they need to be fixed first. */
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
