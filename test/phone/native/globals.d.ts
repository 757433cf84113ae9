import type { Yoga } from 'yoga-layout/load';
import type { createService } from '../../../service/server';
import type { Device } from './device';
import type { createViews } from './views';

declare global {
  /** What `environment.js` has loaded outside the simulated phone. */
  var outside: { yoga: Yoga; createService: typeof createService };
  var phone: {
    device: Device;
    views: ReturnType<typeof createViews>;
    /** Calls a function that the app's JavaScript offers to native code. */
    call(module: string, operation: string, ...values: unknown[]): void;
  };
}
