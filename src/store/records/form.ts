/**
 * A field of a form that the server defines. The first of these that is set decides the kind of field: options,
 * area, industry, video, image, file, idea, user, checkbox. Without any it is a text field.
 */
export interface FormField {
  /** The label, which is also the key of the answer and therefore unique within a form. */
  title: string;
  required?: boolean;
  options?: string[];
  /** Allows several options, or several lines in a text field. */
  multi?: boolean | number;
  /** A province with a city. */
  area?: boolean;
  /** An industry with a branch. */
  industry?: boolean;
  video?: boolean;
  image?: boolean;
  /** A PDF. */
  file?: boolean;
  /** One of the member's own projects. */
  idea?: boolean;
  /** A member of the service. */
  user?: boolean;
  checkbox?: boolean;
  /** The fewest pictures or options that a required field needs. */
  min?: number;
  /** The most pictures. */
  max?: number;
}

/** For a project or member, the answer consists of its name, "^" and its id. */
export interface FormAnswer {
  title: string;
  answer: string | string[] | boolean;
}

/** The choices of a picker: either a single column, or groups with their entries. */
export type PickerData = (string | number | { [group: string]: (string | number)[] })[];
