/*
 * Builds the sample work and education of the members from spans given in years back, and hands
 * out one member's lists. `experiences` looks the member up in the map from `sampleExperiences`
 * and puts the lists it returns back into that map, so the caller holds the same arrays as the
 * map.
 */
import type { ExperienceRecord } from '../src/store/records/member';
import type { Member, World } from './world';

/** Work and education of a member as the app reads them, the latest first. */
interface Experiences {
  work: ExperienceRecord[];
  education: ExperienceRecord[];
}

function sampleExperiences(world: World) {
  const year = world.now().getFullYear();
  let id = 45001;
  // `from` and `to` count years back: in 2025, 5 and 2 give 2020 to 2023. A `to` of 0 stays 0 and
  // marks the entry as current. Work and education share the id counter.
  const spell = ({
    from,
    to,
    verified,
  }: Pick<Member['work'][number], 'from' | 'to' | 'verified'>): ExperienceRecord => ({
    id: id++,
    start_year: year - from,
    end_year: to && year - to,
    verified,
    is_current: to === 0,
    verification: verified ? { status: 'approved', status_formatted: '已认证' } : undefined,
  });
  return new Map(
    world.members.map((member): [Member, Experiences] => [
      member,
      {
        work: member.work.map((work) => ({
          ...spell(work),
          company: work.company,
          title: work.title,
          responsibility: work.text,
        })),
        education: member.education.map((education) => ({
          ...spell(education),
          school: education.school,
          major: education.major,
          degree: education.degree,
          description: education.text,
        })),
      },
    ]),
  );
}

export function experiences(world: World, member: Member): Experiences {
  const all = world.table(sampleExperiences);
  const own = all.get(member) ?? { work: [], education: [] };
  all.set(member, own);
  return own;
}
