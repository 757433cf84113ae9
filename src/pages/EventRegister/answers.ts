import type { PickedVideo } from '../../platform/types';
import type { FormAnswer, FormField } from '../../store/records/form';

/** A PDF handed over by another app. Its size is in megabytes. */
export interface PlanFile {
  filePath: string;
  fileName: string;
  fileSize: number | string;
}

/** The value of a field while the form is filled in. Stored files are web addresses. */
export type Answer = FormAnswer['answer'] | PickedVideo | PlanFile;
export type Answers = Readonly<Record<string, Answer | undefined>>;

export type FieldKind =
  'picker' | 'options' | 'video' | 'image' | 'file' | 'idea' | 'user' | 'checkbox' | 'text';

export function kindOf(field: FormField): FieldKind {
  const { options, multi } = field;
  if (field.area || field.industry) return 'picker';
  if (options) return options.length > 2 && !multi ? 'picker' : 'options';
  return (
    (['video', 'image', 'file', 'idea', 'user', 'checkbox'] as const).find((kind) => field[kind]) ?? 'text'
  );
}

/** An answer that consists of files. */
export type MediaAnswer = { title: string } & (
  | { kind: 'video'; value: PickedVideo | string }
  | { kind: 'file'; value: PlanFile | string }
  | { kind: 'image'; value: string[] }
);

/** Files are sent in this order. */
const MEDIA: MediaAnswer['kind'][] = ['video', 'file', 'image'];

/** The result for a form without mistakes. */
export interface SoundForm {
  problem?: undefined;
  answers: FormAnswer[];
  media: MediaAnswer[];
}

/** Stored answers can also be null. */
const isGiven = (answer: Answer | null | undefined) =>
  answer !== undefined && answer !== null && answer !== '' && answer !== false;

/** Returns the first mistake. If there is none, returns the plain answers and the files separately. */
export function checkForm(form: readonly FormField[], given: Answers): SoundForm | { problem: string } {
  const answers: FormAnswer[] = [];
  const media: MediaAnswer[] = [];
  for (const field of form) {
    const { title, required, min } = field;
    const answer = given[title];
    const tooShort = Array.isArray(answer) && answer.length < (min ?? 1);
    if (required && (!isGiven(answer) || tooShort)) {
      return { problem: min ? `${title}：未达最少${min}张` : `${title}：未填写` };
    }
    if (!isGiven(answer)) continue;
    const kind = kindOf(field);
    if (kind === 'video' || kind === 'file' || kind === 'image') {
      media.push({ title, kind, value: answer } as MediaAnswer);
    } else {
      answers.push({ title, answer } as FormAnswer);
    }
  }
  media.sort((a, b) => MEDIA.indexOf(a.kind) - MEDIA.indexOf(b.kind));
  const problem = media.map(sizeProblem).find(Boolean);
  return problem ? { problem } : { answers, media };
}

function sizeProblem({ kind, value }: MediaAnswer): string | undefined {
  if (kind === 'image' || typeof value === 'string') return undefined;
  if (kind === 'file') return Number(value.fileSize) > 10 ? '文件大小不能超过10M' : undefined;
  const { duration = 0, fileSize } = value;
  if (duration > 20) return '视频时长不能超过20秒';
  return fileSize > 30 ? '视频大小不能超过30M' : undefined;
}
