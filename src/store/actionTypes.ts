type Types<Name extends string> = { readonly [K in Name]: string };

/**
 * Returns the action types of one slice: each name with the slice's prefix before it. `exceptions` gives some
 * names another text, which their `_SUCCESS` and `_FAIL` types follow.
 */
export function actionTypes<Name extends string>(
  prefix: string,
  names: readonly Name[],
  exceptions: Partial<Record<NoInfer<Name>, string>> = {},
): Types<Name> {
  const table: Record<string, string> = {};
  for (const name of names) {
    const request = name.replace(/_(SUCCESS|FAIL)$/, '') as Name;
    const result = name.slice(request.length);
    const text = exceptions[name] ?? (exceptions[request] && exceptions[request] + result);
    table[name] = text ?? prefix + name;
  }
  return table as Types<Name>;
}

export const success = (type: string) => `${type}_SUCCESS`;
export const fail = (type: string) => `${type}_FAIL`;
