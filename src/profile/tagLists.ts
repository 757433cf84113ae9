import type { TagMode } from '../shell/navigation';
import { useAppSelector, useSend } from '../shell/store';
import {
  addCurrentTag,
  addRequiredTag,
  deleteCurrentTag,
  deleteRequiredTag,
} from '../store/actions/profileActions';
import type { SkillRecord } from '../store/records/common';

/** One of the member's two lists of tags, with the functions to change it. Only "确认发布" sends the changes. */
export function useTagList(mode: TagMode) {
  const send = useSend();
  const current = mode === 'current';
  const tags = useAppSelector(({ Profile }) => (current ? Profile.currentSkills : Profile.requiredSkills));
  return {
    tags,
    /** Ignores a tag that is already in the list. */
    add(tag: SkillRecord) {
      if (tags.some(({ id }) => id === tag.id)) return;
      send(current ? addCurrentTag(tag) : addRequiredTag(tag));
    },
    remove: (tagId: number) => void send(current ? deleteCurrentTag(tagId) : deleteRequiredTag(tagId)),
  };
}

export const tagTitle = (mode: TagMode) => (mode === 'current' ? '提供的技能标签' : '需要的技能标签');
