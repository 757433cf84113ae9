import type { FormAnswer } from '../src/store/records/form';

/** The part of JSON Schema that `Shape`s use. */
export interface Schema {
  type?: string;
  enum?: readonly unknown[];
  pattern?: string;
  maxLength?: number;
  minimum?: number;
  maximum?: number;
  items?: Schema;
  maxItems?: number;
  properties?: Record<string, Schema>;
  required?: string[];
  anyOf?: Schema[];
}

/**
 * Describes the values that a request may contain. The service refuses all others before a route sees them. The
 * compiler compares the description with the type of the form.
 */
export interface Shape<Value> {
  readonly schema: Schema;
  /** Whether the field can be missing. */
  readonly isOptional?: boolean;
  /** Never set. It makes the compiler demand exactly this type, neither a wider nor a narrower one. */
  readonly value?: (value: Value) => Value;
}

/** A title, name or label. */
export const line: Shape<string> = { schema: { type: 'string', maxLength: 500 } };
export const text: Shape<string> = { schema: { type: 'string', maxLength: 10_000 } };
/** An article, with its formats. */
export const html: Shape<string> = { schema: { type: 'string', maxLength: 100_000 } };
/** A number that a member has typed. */
export const digits: Shape<string> = { schema: { type: 'string', pattern: '^\\d{1,12}$' } };
export const flag: Shape<boolean> = { schema: { type: 'boolean' } };
/** The limits keep dates and prices within what can be calculated. */
export const number: Shape<number> = { schema: { type: 'number', minimum: -1e12, maximum: 1e12 } };
/** Ids that come from a link are texts. */
export const id: Shape<number | string> = either(number, line);

export const choice = <Value extends string | number | boolean>(...values: Value[]): Shape<Value> => ({
  schema: { enum: values },
});

export const list = <Value>({ schema }: Shape<Value>, most = 100): Shape<Value[]> => ({
  schema: { type: 'array', items: schema, maxItems: most },
});

export function either<First, Second>(first: Shape<First>, second: Shape<Second>): Shape<First | Second> {
  return { schema: { anyOf: [first.schema, second.schema] } };
}

export const orNull = <Value>(shape: Shape<Value>): Shape<Value | null> =>
  either(shape, { schema: { type: 'null' } });

export const optional = <Value>({ schema }: Shape<Value>): Shape<Value | undefined> => ({
  schema,
  isOptional: true,
});

/** Describes a form. A field that the form's type has, but that is missing here, doesn't compile. */
export function form<Form extends object>(fields: { [Key in keyof Form]-?: Shape<Form[Key]> }): Shape<Form> {
  const all = Object.entries<Pick<Shape<unknown>, 'schema' | 'isOptional'>>(fields as never);
  return {
    schema: {
      type: 'object',
      properties: Object.fromEntries(all.map(([name, { schema }]) => [name, schema])),
      required: all.filter(([, { isOptional }]) => !isOptional).map(([name]) => name),
    },
  };
}

/** Uploaded pictures with their places. */
export const photos = list(form({ url: line, position: number }));

/** The answers of a form that the service has defined. */
export const answers: Shape<FormAnswer[]> = list(
  form<FormAnswer>({ title: line, answer: either(text, either(list(text), flag)) }),
);

/** The whole body of a request that only consists of such answers. */
export const answersForm = form({ form_data: answers });
