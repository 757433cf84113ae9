/** What a test can ask the service to do wrong, so many times. */
export interface Fault {
  /** Matched against method and path, such as "GET /users/next_users". */
  on: RegExp;
  times?: number;
  /** Answer this instead of the real thing. */
  status?: number;
  body?: object;
  /** Break the connection without an answer. */
  drop?: boolean;
  /** Do what was asked, and only then break the connection. */
  loseAnswer?: boolean;
  /** Hold the answer back until this resolves. */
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

  /** The fault that this request meets; counts it as used. */
  take(request: string) {
    const fault = this.list.find((one) => one.on.test(request));
    if (fault?.times !== undefined && --fault.times <= 0)
      this.list = this.list.filter((one) => one !== fault);
    return fault;
  }
}
