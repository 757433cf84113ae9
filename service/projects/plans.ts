import { basename } from 'node:path';
import { dayText } from '../../src/shell/commonUtils/dayText';
import type { BusinessPlan } from '../../src/store/records/idea';
import { content } from '../content';
import type { Call } from '../route';
import type { Member, Project, World } from '../world';

function mayRead({ owner, plan, state }: Project, member: Member): boolean {
  if (member.slug === owner) return true;
  const isInvestor = member.kind === 'investor' && member.verified.role === 'approved';
  return state === 'accepted' && (plan?.permission !== 'investor_only' || isInvestor);
}

const fileOf = ({ plan, slug }: Project) => plan && basename(plan.url?.split('?')[0] ?? `${slug}.pdf`);

/** Whether a member may open a stored document. Only business plans can be limited to some members. */
export function mayOpen(world: World, member: Member, path: string): boolean {
  const offers = world.projects.filter((project) => fileOf(project) === basename(path));
  return !offers.length || offers.some((project) => mayRead(project, member));
}

export function planRecord({ me, url }: Call, project: Project): BusinessPlan | undefined {
  const { plan } = project;
  // The public copy of the page has no such plan, because its fields stay when those for the viewer arrive.
  if (!plan || (!me && plan.permission === 'investor_only')) return undefined;
  const closed = me && !mayRead(project, me);
  return {
    url: closed ? '' : (plan.url ?? url(`/plans/${project.slug}.pdf`)),
    name: plan.name,
    permission: plan.permission,
    permission_formatted: content.service.status_texts.plan_permission[plan.permission],
    created_at_formatted: dayText(project.publishedAt),
    total_viewers: plan.viewers,
    ...(closed && {
      alert: {
        title: '仅认证投资人可看',
        description: '完成投资人认证后，就可以打开这份商业计划书。',
        buttons: [{ title: '去认证', redirect: { check_verification: true } }],
      },
    }),
  };
}
