import { NativeModules } from 'react-native';

/**
 * The maker's native module of that name, where one is linked into the build, else our own implementation.
 * Its operations are looked up one by one: what the linked module lacks stays ours.
 */
export function handOver<Module extends object>(name: string, own: Module): Module {
  const linked = NativeModules[name] as Partial<Record<string, unknown>> | undefined;
  if (!linked) return own;
  const operations = Object.entries(own).map(([operation, ours]) => [
    operation,
    typeof linked[operation] === 'function'
      ? (...values: unknown[]) => (linked[operation] as (...values: unknown[]) => unknown)(...values)
      : ours,
  ]);
  return Object.fromEntries(operations) as Module;
}
