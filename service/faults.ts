/** A fault that a test asks the service to produce, once or `times` times. */
export interface Fault {
  /** Matched against method and path, such as "GET /users/next_users". */
  on: RegExp;
  times?: number;
  /** Answers with this status and `body` instead of the real ones. */
  status?: number;
  body?: object;
  /** Closes the connection without an answer. */
  drop?: boolean;
  /** Carries out the request, then closes the connection without an answer. */
  loseAnswer?: boolean;
  /** Delays the answer until this resolves. */
  until?: Promise<unknown>;
}

export class Faults {
  private list: Fault[] = [];

  /** Returns a function that ends the fault. */
  add(fault: Fault) {
    this.list.push(fault);
    return () => {
      this.list = this.list.filter((one) => one !== fault);
    };
  }

  clear() {
    this.list = [];
  }

  /** Returns the fault for this request, if any, and counts it as used. */
  take(request: string) {
    const fault = this.list.find((one) => one.on.test(request));
    if (fault?.times !== undefined && --fault.times <= 0)
      this.list = this.list.filter((one) => one !== fault);
    return fault;
  }
}
