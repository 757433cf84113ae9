import { stringIsEmpty, validateName } from '../shell/commonUtils';
import type { BaseInfoBody } from '../store/records/profile';

/** What a new member fills in. */
export interface BaseProfile {
  name: string;
  /** 1 is a woman. */
  gender: 0 | 1;
  /** Province and city, separated by a space. The same for an industry and its branch. */
  location: string;
  industry: string;
  bio: string;
}

/** Returns the message for the first wrong field. */
export function mistakeInProfile({ name, bio, location, industry }: BaseProfile): string | undefined {
  if (!validateName(name)) return '名字2~15不得包含特殊字符';
  if (stringIsEmpty(bio)) return '介绍不能为空';
  if (bio.length > 50) return '一句话介绍不能超过50字符';
  if (stringIsEmpty(location)) return '城市不能为空';
  if (stringIsEmpty(industry)) return '行业不能为空';
}

/** Builds the request. */
export function bodyFrom(
  { name, gender, location, industry, bio }: BaseProfile,
  avatar?: string,
): BaseInfoBody {
  const [province, city] = location.split(' ');
  return {
    user: avatar ? { avatar, name } : { name },
    profile: { industry, city, province, bio, gender },
  };
}
