import type { Yoga } from 'yoga-layout/load';
import type { createService } from '../../../service/server';
import type { Device } from './device';
import type { createViews } from './views';

declare global {
  /** What runs beside the phone. */
  var outside: { yoga: Yoga; createService: typeof createService };
  var phone: {
    device: Device;
    views: ReturnType<typeof createViews>;
    /** Calls an operation that the app's script offers to the native side. */
    call(module: string, operation: string, ...values: unknown[]): void;
  };
}
