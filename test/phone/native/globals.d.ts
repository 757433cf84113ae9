import type { Yoga } from 'yoga-layout/load';
import type { Device } from './device';
import type { createViews } from './views';

declare global {
  /** Modules that run outside of the phone's environment. */
  var outside: {
    yoga: Yoga;
    /** Loads a module of the local service by its path in `service/`. */
    // biome-ignore lint/suspicious/noExplicitAny: the caller casts it
    service(part: string): any;
    /** Runs a file that isn't a module. */
    run(file: string): void;
  };
  var phone: {
    device: Device;
    views: ReturnType<typeof createViews>;
    /** Calls a function that the app's JavaScript offers to native code. */
    call(module: string, operation: string, ...values: unknown[]): void;
  };
}
