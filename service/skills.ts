import { Refusal, type Routes } from './route';
import { allSkills, skillRecords } from './show';

/** The tags from which members choose; whoever lacks one adds it for all. */
export const skillRoutes: Routes = {
  'GET /skills': ({ world }) => ({ data: [...allSkills(world).values()] }),
  'POST /skills': ({ world, member, body }) => {
    member();
    const name = String(body.name ?? '').trim();
    if (!name) throw new Refusal(422, { error: '标签不能为空' });
    return { data: skillRecords(world, [name])[0] };
  },
};
