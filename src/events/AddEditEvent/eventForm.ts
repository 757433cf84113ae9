import { timeOf } from '../../shell/commonUtils/dates';
import { stringIsEmpty } from '../../shell/commonUtils/texts';
import type { EventBody, EventRecord } from '../../store/records/event';

/**
 * An event in the form. Pictures are web addresses or files of this device, in the order in which they show.
 */
export interface EventForm {
  title: string;
  /** Province and city, separated by a space, or only the city, as the server sent it. */
  location?: string;
  max_users?: number | string;
  max_ideas?: number | string;
  /** "YYYY-MM-DD HH:mm" in local time. */
  start_at?: string;
  end_at?: string;
  venue_name: string;
  venue_address: string;
  selectedTags: readonly string[];
  description: string;
  choosedImages: readonly string[];
}

export const newForm: EventForm = {
  title: '',
  venue_name: '',
  venue_address: '',
  selectedTags: [],
  description: '',
  choosedImages: [],
};

export const formOf = (event: EventRecord): EventForm => ({
  title: event.title ?? '',
  location: event.city,
  max_users: event.max_users,
  max_ideas: event.max_ideas,
  start_at: event.start_at_formatted,
  end_at: event.end_at_formatted,
  venue_name: event.venue_name ?? '',
  venue_address: event.address ?? '',
  selectedTags: event.venue?.features ?? [],
  description: event.description ?? '',
  choosedImages: event.venue?.images ?? [],
});

/** Returns the message for the first field to correct. */
export function mistakeIn(form: EventForm, now = Date.now()): string | undefined {
  const { start_at: start, end_at: end } = form;
  if (stringIsEmpty(form.title)) return '活动名称不能为空';
  if (!form.location) return '活动城市不能为空';
  if (!form.max_users) return '活动人数不能为空';
  if (!form.max_ideas) return '项目数量不能我空';
  if (!start) return '开始时间不能为空';
  if (!end) return '结束时间不能为空';
  if (!(timeOf(start) > now)) return '开始时间应晚于当前时间';
  if (!(timeOf(end) > timeOf(start))) return '结束时间应晚于开始时间';
  if (stringIsEmpty(form.venue_name)) return '场地名称不能为空';
  if (stringIsEmpty(form.venue_address)) return '场地具体地址不能为空';
  if (!form.selectedTags.length) return '场地标签不能为空';
  if (form.description.trim().length < 50) return '活动介绍50~150字';
  if (form.choosedImages.length < 3) return '场地图片不能少于3张';
  return undefined;
}

/** Builds the request. `uploaded` maps pictures of this device to their new web addresses. */
export function requestBody(form: EventForm, uploaded: ReadonlyMap<string, string>): EventBody {
  const [first = '', city, ...more] = (form.location ?? '').split(' ');
  return {
    title: form.title.trim(),
    city: city && !more.length ? city : first,
    max_ideas: form.max_ideas ?? '',
    max_users: form.max_users ?? '',
    start_at: form.start_at ?? '',
    end_at: form.end_at ?? '',
    description: form.description.trim(),
    venue_features: [...form.selectedTags],
    venue_name: form.venue_name.trim(),
    venue_address: form.venue_address.trim(),
    venue_detail: form.choosedImages.map((picture, position) => ({
      url: uploaded.get(picture) ?? picture,
      position,
    })),
  };
}
