import { NativeModules } from 'react-native';

/**
 * Returns the company's native module with this name if it is part of the build, otherwise `own`. If the native
 * module lacks a function, the one of `own` is used.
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
