import { stringIsEmpty, validateName } from '../shell/commonUtils';
import type { BaseInfoBody } from '../store/records/profile';

/** What a new member writes about themselves. */
export interface BaseProfile {
  name: string;
  /** 1 = a woman. */
  gender: 0 | 1;
  /** Province and city, joined by a blank; the industry and its branch likewise. */
  location: string;
  industry: string;
  bio: string;
}

/** What is wrong with the first answer that can't be sent. */
export function mistakeInProfile({ name, bio, location, industry }: BaseProfile): string | undefined {
  if (!validateName(name)) return '名字2~15不得包含特殊字符';
  if (stringIsEmpty(bio)) return '介绍不能为空';
  if (bio.length > 50) return '一句话介绍不能超过50字符';
  if (stringIsEmpty(location)) return '城市不能为空';
  if (stringIsEmpty(industry)) return '行业不能为空';
}

/** The answers as the server takes them. */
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
