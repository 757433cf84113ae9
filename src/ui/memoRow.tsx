import { type ComponentType, memo, useRef } from 'react';

type Call = (...args: never[]) => unknown;

/**
 * Creates a row that only renders again when one of its values changes. New functions don't count: the row gets
 * permanent ones that call the latest.
 */
export function memoRow<Props extends object>(Row: ComponentType<Props>): ComponentType<Props> {
  const Still = memo(Row) as unknown as ComponentType<Props>;
  return function MemoRow(props: Props) {
    const latest = useRef(props);
    latest.current = props;
    const kept = useRef<Record<string, Call>>({}).current;
    const given = { ...props } as Record<string, unknown>;
    for (const [name, value] of Object.entries(props)) {
      if (typeof value !== 'function') continue;
      kept[name] ??= (...args) => (latest.current as Record<string, Call | undefined>)[name]?.(...args);
      given[name] = kept[name];
    }
    return <Still {...(given as Props)} />;
  };
}
