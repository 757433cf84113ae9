import { stringIsEmpty, tidyBlanks } from '../../shell/commonUtils';
import type { RecruitBody, RecruitRecord } from '../../store/records/recruit';
import { listOf } from '../../store/request';

export type Answer = keyof Omit<RecruitBody, 'sub_vertical' | 'licenses' | 'onepagers' | 'bp'>;

/** The 招商手册, a PDF: stored by the service already, or a file handed over by another app. */
export type Plan =
  NonNullable<RecruitBody['bp']> | { filePath: string; fileName: string; fileSize: number | string };

/** A listing in the form. Pictures are web addresses or files of this device. */
export interface ListingForm {
  answers: Partial<Record<Answer, string>>;
  licenses: string[];
  onepagers: string[];
  plan?: Plan;
}

/** Decides which additional rows the form has. */
export interface Occasion {
  /** The listing doesn't exist yet. */
  isNew: boolean;
  /** Its first period in the showcase has not begun. */
  isInitial: boolean;
}

export interface Row {
  key: Answer;
  title: string;
  missing: string;
  /** Title of the wheel that offers the choices. Without it the row is a text field. */
  picker?: string;
  placeholder?: string;
  /** The most characters that the text field takes. */
  max?: number;
  /** Makes the row a text field for a number, followed by this unit. */
  unit?: string;
  /** The unit to show once the listing exists. */
  laterUnit?: string;
  only?: keyof Occasion;
}

const text = (key: Answer, title: string, max: number, missing = `${title}不能为空`): Row => ({
  key,
  title,
  max,
  missing,
});
const number = (key: Answer, title: string, unit: string, placeholder?: string): Row => ({
  ...text(key, title, 6),
  unit,
  placeholder,
});
const choice = (key: Answer, title: string, picker: string, missing = `${title}不能为空`): Row => ({
  key,
  title,
  picker,
  missing,
});

const rows: Row[] = [
  text('title', '项目名称', 20),
  text('slogan', '项目口号', 25),
  choice('vertical', '项目行业', '请选择项目行业'),
  { ...choice('my_role', '我的角色', '请选择我的角色'), only: 'isNew' },
  choice('partner_geo', '合伙城市', '请选择合伙城市'),
  choice('partner_model', '合伙方式', '请选择合伙模式'),
  number('partner_money_min', '最小投入', '元'),
  number('partner_money_max', '最高投入', '元'),
  text('product', '主营产品', 25, '主营产品地不能为空'),
  text('customer', '面向人群', 25),
  { ...number('current_scale', '当前规模', '个城市', '请填写覆盖城市个数'), laterUnit: '(座)城市' },
  choice('start_year', '成立时间', '请选择成立时间', '开始时间不能为空'),
  choice('hq_city', '总部城市', '请选择总部城市'),
  {
    ...choice('initial_period', '上架时长', '请选择入驻时长', '入驻时长不能为空'),
    placeholder: '首次上架招募时长',
    only: 'isInitial',
  },
];

export const rowsFor = (occasion: Occasion) => rows.filter(({ only }) => !only || occasion[only]);

const MOST_MEGABYTES = 10;

/** Returns the message for the first field to correct. */
export function mistakeIn({ answers, ...form }: ListingForm, occasion: Occasion): string | undefined {
  for (const { key, missing } of rowsFor(occasion)) {
    if (stringIsEmpty(answers[key])) return missing;
    if (key === 'partner_money_max' && Number(answers.partner_money_min) > Number(answers[key])) {
      return '最高投入不能小于最小投入';
    }
  }
  if (stringIsEmpty(answers.highlights)) return '项目核心和亮点不能为空';
  if (!form.licenses.length) return '行业相关资质不能为空';
  if (!form.onepagers.length) return '图文详情不能为空';
  const { plan } = form;
  if (plan && 'fileSize' in plan && Number(plan.fileSize) > MOST_MEGABYTES) return '文件大小不能超过10M';
  return undefined;
}

const LEVELS = '·';

/** Fills the form from a published listing. */
export function formOf(listing: RecruitRecord): ListingForm {
  const keys: Answer[] = ['highlights', ...rows.map(({ key }) => key)];
  const values = listing as Partial<Record<Answer, string | number>>;
  const answers = keys.flatMap((key) => (values[key] === undefined ? [] : [[key, String(values[key])]]));
  return {
    answers: {
      ...Object.fromEntries(answers),
      vertical: [listing.vertical, listing.sub_vertical].filter(Boolean).join(LEVELS),
    },
    licenses: listOf(listing.licenses).filter(Boolean),
    onepagers: listOf(listing.onepagers).filter(Boolean),
    plan: listing.bp,
  };
}

/**
 * Returns the value of a row from the chosen items of its wheels: the industry with its branch, but the city
 * without its province.
 */
export const answerFrom = (key: Answer, wheels: readonly (string | number)[]) =>
  key === 'vertical' ? wheels.join(LEVELS) : String(wheels.at(-1) ?? '');

/** Returns the items that the industry's wheels start with. */
export const levelsOf = (vertical = '') => vertical.split(LEVELS);

/** Builds the request. `uploaded` maps pictures of this device to their new web addresses. */
export function requestBody(
  { answers, licenses, onepagers }: ListingForm,
  uploaded: ReadonlyMap<string, string>,
  bp: RecruitBody['bp'],
): RecruitBody {
  const [vertical, sub_vertical] = levelsOf(answers.vertical);
  const addressOf = (picture: string) => uploaded.get(picture) ?? picture;
  return {
    ...(answers as Required<typeof answers>),
    vertical: vertical ?? '',
    sub_vertical,
    start_year: Number(answers.start_year),
    highlights: tidyBlanks(answers.highlights),
    licenses: licenses.map(addressOf),
    onepagers: onepagers.map(addressOf),
    bp,
  };
}
