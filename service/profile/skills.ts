import type { SkillRecord } from '../../src/store/records/common';
import { content } from '../content';
import { type Call, Refusal, type Routes, withBody } from '../route';
import { allSkills, offeredSkills, skillRecords } from '../show';
import { tagForm, tagsForm } from './forms';

/** Begins with the member's own skills and those of their industry, so that they find themselves at once. */
function choice({ world, me }: Call): SkillRecord[] {
  const byIndustry: Partial<Record<string, string[]>> = content.service.industry_skills;
  const first = [...(me?.skills ?? []), ...(me?.wanted ?? []), ...(byIndustry[me?.industry ?? ''] ?? [])];
  return skillRecords(world, [...new Set([...first, ...offeredSkills])]);
}

/** Routes for the skills that members choose from, and for adding one. */
export const skillRoutes: Routes = {
  'GET /skills': (call) => ({ data: choice(call) }),
  'POST /skills': withBody(tagForm, ({ world, member, body }) => {
    member();
    const name = body.name.trim();
    if (!name) throw new Refusal(422, { error: '标签不能为空' });
    return { data: skillRecords(world, [name])[0] };
  }),
  'POST /skills/tag_user_skills': withBody(tagsForm, ({ world, member, body }) => {
    const me = member();
    const { skill_ids, required_skill_ids, ...forgotten } = body;
    forgotten satisfies Record<string, never>;
    const skills = [...allSkills(world).values()];
    // In the order in which the member chose them.
    const names = (ids: number[]) => ids.flatMap((id) => skills.find((skill) => skill.id === id)?.name ?? []);
    if (skill_ids) {
      me.skills = names(skill_ids);
      me.steps.required_skills = true;
    }
    if (required_skill_ids) {
      me.wanted = names(required_skill_ids);
      me.steps.skills = true;
    }
  }),
};
