import { pickerAreas, stringIsEmpty } from '../../shell/commonUtils';
import type { BusinessPlanFile } from '../../shell/routeParams';
import type { IdeaBody, IdeaRecord } from '../../store/records/idea';
import { listOf } from '../../store/request';
import type { PickerData } from '../../ui/forms/pickerWheels';
import { isLocal } from '../../ui/forms/uploadLocal';

/** A project while it is written: choices as their labels, pictures as addresses on the server or on this device. */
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

/** The service counts partners by their place in this list. */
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

/** What has to be mended first. Only a new project needs its pictures. */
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

/** The form of a published project. */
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
 * What is sent. `uploaded` knows the addresses of the pictures that lay on this device;
 * the service is told of them after those that it has.
 */
export function requestBody(
  form: IdeaForm,
  uploaded: ReadonlyMap<string, string>,
  /** What the service has told of a published project and wants back as it is. */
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
      // A count that no label stands for goes back as it came.
      partners_count: place >= 0 ? place : (partners as unknown as number),
      ...(plan?.fileURL && { bp: { url: plan.fileURL, name: plan.fileName, permission: plan.permission } }),
    },
    // An empty list too: otherwise pictures that were all removed would stay.
    idea_detail: { detail: detail.sort((a, b) => isNew(a) - isNew(b)) },
  };
}
