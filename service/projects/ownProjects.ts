/*
 * Serves a member's lists of own and followed projects and lets them edit, archive or refresh what
 * they own. The three routes that change a project first go through ownProject, which refuses
 * anyone but the owner. An edit is applied by takeProject, and reviewProject follows only if that
 * reports new content; archiving and refreshing write to the project directly.
 */
import type { MyIdeaRecord } from '../../src/store/records/idea';
import type { MyIdeasBody } from '../../src/store/records/recruit';
import { content } from '../content';
import { myListingRow } from '../recruit/listings';
import { listingsOf } from '../recruit/recruits';
import { type Call, paged, Refusal, type Routes, withBody } from '../route';
import { allowed, use } from '../uses';
import { latestFirst, type Project } from '../world';
import { projectForm } from './forms';
import { projectById, projectsOf, readers, reviewProject, takeProject, whyNoProject } from './projectPage';
import { projectRow, published } from './projects';

/**
 * A state without an entry here, such as rejected, makes myRow show the project's reject reason as
 * the hint.
 */
const HINTS: Partial<Record<Project['state'], Pick<MyIdeaRecord, 'hint' | 'redirect'>>> = {
  pending: { hint: '正在审核，通过后大家就能看到' },
  accepted: { hint: '让首页的人都看到', redirect: { check_zuzuduvazu_purchase: true } },
};

const myRow = (call: Call, project: Project): MyIdeaRecord => ({
  ...projectRow(call, project),
  project: undefined,
  skills: [project.industry, project.sub_industry, project.stage].filter(Boolean),
  status: project.state,
  status_formatted: content.service.status_texts.project[project.state],
  retoppable: project.state === 'accepted' && allowed(call.world, call.member(), 'refreshes', project.id),
  ...(HINTS[project.state] ?? { hint: project.reject_reason }),
});

function myProjects(call: Call): MyIdeasBody {
  const { world, query } = call;
  const me = call.member();
  // Sorting in place is fine because projectsOf filters into a new array, so the order of
  // world.projects stays as it was.
  const projects = projectsOf(world, me)
    .sort(latestFirst(({ publishedAt }) => publishedAt))
    .map((project) => myRow(call, project));
  const listings = listingsOf(world, me).map((listing) => myListingRow(call, listing));
  return { ...paged([...projects, ...listings], query), alertTextOnNewIdea: whyNoProject(world, me) };
}

function ownProject({ world, member, params }: Call): Project {
  const project = projectById(world, params.id);
  if (project.owner !== member().slug) throw new Refusal(403, { error: '只能修改自己的项目' });
  return project;
}

export const ownProjectRoutes: Routes = {
  'GET /ideas/my_ideas': myProjects,
  'GET /ideas/my_followed_ideas': (call) => {
    const followed = [...readers(call.world).followed(call.member())].reverse();
    // Ids stay in the followed set when a project leaves the accepted state, so those without a
    // published project are dropped from the rows here.
    const rows = followed.flatMap((id) => published(call.world).find((project) => project.id === id) ?? []);
    return paged(
      rows.map((project) => projectRow(call, project)),
      call.query,
    );
  },
  'PUT /ideas/:id': withBody(projectForm, (call) => {
    const project = ownProject(call);
    if (takeProject(project, call.body)) reviewProject(call.world, project);
    return { data: myRow(call, project) };
  }),
  'DELETE /ideas/:id/archive': (call) => {
    const project = ownProject(call);
    if (project.investor_group?.progress) {
      throw new Refusal(422, { info: content.service.prompts.cannot_delete_project });
    }
    // Both fields are needed: published tests only the state, while projectById and projectsOf
    // test only archived.
    Object.assign(project, { archived: true, state: 'rejected' });
  },
  'PUT /ideas/:id/retop': (call) => {
    const { world } = call;
    const project = ownProject(call);
    if (project.state !== 'accepted') throw new Refusal(422, { info: '审核通过后才能刷新' });
    // The use is recorded before the date moves, so if this call throws, the project keeps its
    // place in the lists.
    use(world, call.member(), 'refreshes', project.id);
    project.publishedAt = world.now();
  },
};
