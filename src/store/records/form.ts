/**
 * One field of a form that the server describes. The first flag that is set decides its kind,
 * in the order: options, area, industry, video, image, file, idea, user, checkbox; without any it is a text.
 */
export interface FormField {
  /** Label, and key of the answer: unique within a form. */
  title: string;
  required?: boolean;
  options?: string[];
  /** Several options may be ticked; a text field takes several lines. */
  multi?: boolean | number;
  /** A province and its city. */
  area?: boolean;
  /** An industry and its branch. */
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
  /** Fewest pictures or ticked options of a required field. */
  min?: number;
  /** Most pictures. */
  max?: number;
}

/** A project or member is answered as its name and id joined by "^". */
export interface FormAnswer {
  title: string;
  answer: string | string[] | boolean;
}

/** The choices of a form's pickers: one column, or a column of groups with their entries. */
export type PickerData = (string | number | { [group: string]: (string | number)[] })[];
