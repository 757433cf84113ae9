import { replaceSpaceBeginEnd, stringIsEmpty, validateName } from '../../shell/commonUtils';
import type { MemberRecord } from '../../store/records/member';
import type { BaseInfoBody } from '../../store/records/profile';

export const BIO_LENGTH = 50;

/** Returns the message for the first wrong field. */
export function mistakeIn({ name, bio = '', experience }: MemberRecord): string | undefined {
  if (!validateName(name)) return '姓名应为2~15中英字符';
  if (stringIsEmpty(bio)) return '一句话介绍不能为空';
  if (bio.length > BIO_LENGTH) return '一句话介绍不能超过50字符';
  if (!experience) return '行业经验不能为空';
}

/** Builds the request. `shownWork` is the id of the work that the profile shows as the member's role. */
export function requestBody(member: MemberRecord, shownWork?: number): BaseInfoBody {
  const { avatar, name, location, industry, bio, experience, gender } = member;
  const [province, city] = location ? location.split(' ') : [];
  return {
    user: { avatar, name },
    profile: {
      province,
      industry,
      city,
      bio: replaceSpaceBeginEnd(bio),
      experience,
      gender,
      professional_experience_id: shownWork,
    },
  };
}
