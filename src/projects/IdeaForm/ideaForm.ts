import { pickerAreas, stringIsEmpty } from '../../shell/commonUtils';
import type { BusinessPlanFile } from '../../shell/routeParams';
import type { IdeaBody, IdeaRecord } from '../../store/records/idea';
import { listOf } from '../../store/request';
import type { PickerData } from '../../ui/forms/pickerWheels';
import { isLocal } from '../../ui/forms/uploadLocal';

/**
 * A project in the form: choices are kept as their labels, pictures as web addresses or as files of this
 * device.
 */
export interface IdeaForm {
  title: string;
  investment?: string;
  city?: string;
  team_members?: string;
  partners_count?: string;
  description: string;
  cover?: string;
  pictures: string[];
  plan?: BusinessPlanFile;
}

export type Choice = 'investment' | 'city' | 'team_members' | 'partners_count';

/** The service stores the number of partners as an index into this list. */
const PARTNERS = ['单干', '1人', '2人', '3人', '4人', '5人及以上'];

export const CHOICES: Record<Choice, { title: string; pickerTitle: string; options: PickerData }> = {
  investment: {
    title: '已投资金',
    pickerTitle: '请选择项目阶段',
    options: ['10万以下', '10万-50万', '50-100万', '100-300万', '300-500万', '500万以上'],
  },
  city: { title: '所在城市', pickerTitle: '请选项目所在地', options: pickerAreas },
  team_members: {
    title: '团队人数',
    pickerTitle: '请选择团队人数',
    options: ['1-3人', '3-10人', '10-20人', '20-50人', '50以上'],
  },
  partners_count: { title: '合伙人数', pickerTitle: '请选择合伙人数', options: PARTNERS },
};

const SHORTEST = 50;

/** Returns the message for the first field to correct. Only a new project must have pictures. */
export function mistakeIn(form: IdeaForm, isNew: boolean): string | undefined {
  if (stringIsEmpty(form.title)) return '项目名称不能为空';
  if (!form.team_members) return '团队人数不能为空';
  if (!form.city) return '项目所在地不能为空';
  if (!form.investment) return '项目已投入资金不能为空';
  if (!form.partners_count) return '合伙人数不能为空';
  if (!form.description) return '项目描述不能为空';
  if (form.description.length < SHORTEST) return '项目描述不能少于50字';
  if (isNew && !form.cover) return '封面不能为空';
  if (isNew && !form.pictures.length) return '产品图片不能为空';
  return undefined;
}

/** Fills the form from a published project. */
export const formOf = ({ bp, ...idea }: IdeaRecord): IdeaForm => ({
  title: idea.title ?? '',
  investment: idea.investment,
  city: idea.city,
  team_members: idea.team_members,
  partners_count: PARTNERS[idea.partners_count] ?? String(idea.partners_count ?? ''),
  description: idea.description ?? '',
  cover: idea.cover,
  pictures: listOf(idea.images).filter(Boolean),
  plan: bp && { fileName: bp.name, fileURL: bp.url, permission: bp.permission },
});

/**
 * Builds the request. `uploaded` maps pictures of this device to their new web addresses; new pictures are
 * listed after those that the service already has.
 */
export function requestBody(
  form: IdeaForm,
  uploaded: ReadonlyMap<string, string>,
  /** Fields of the published project that the form doesn't show and the service expects back unchanged. */
  asLoaded: object = { recruit: false },
): IdeaBody {
  const { pictures, plan, partners_count: partners = '', cover = '', ...texts } = form;
  const addressOf = (picture: string) => uploaded.get(picture) ?? picture;
  const place = PARTNERS.indexOf(partners);
  const detail = pictures.map((picture, position) => ({ url: addressOf(picture), position }));
  const isNew = ({ position }: { position: number }) => Number(isLocal(pictures[position] ?? ''));
  return {
    idea: {
      ...(asLoaded as { recruit: boolean }),
      ...(texts as Required<typeof texts>),
      cover: addressOf(cover),
      // A number without a label is sent back unchanged.
      partners_count: place >= 0 ? place : (partners as unknown as number),
      ...(plan?.fileURL && { bp: { url: plan.fileURL, name: plan.fileName, permission: plan.permission } }),
    },
    // Sent even when empty: otherwise the service would keep pictures that were all removed.
    idea_detail: { detail: detail.sort((a, b) => isNew(a) - isNew(b)) },
  };
}
