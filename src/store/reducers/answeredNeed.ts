import type { JobDescriptionRecord } from '../records/need';

/** Updates a need in the pages of members or projects after the viewer has shown interest in it. */
export const withAnsweredNeed = <Page extends { job_descriptions?: JobDescriptionRecord[] }>(
  pages: Page[],
  answered?: JobDescriptionRecord,
): Page[] =>
  pages.map((page) =>
    page.job_descriptions?.some(({ id }) => id === answered?.id)
      ? {
          ...page,
          job_descriptions: page.job_descriptions.map((need) =>
            need.id === answered?.id ? { ...need, ...answered } : need,
          ),
        }
      : page,
  );
