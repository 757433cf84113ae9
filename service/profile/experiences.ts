import type { ExperienceRecord, ExperienceVerification } from '../../src/store/records/member';
import { content } from '../content';
import { getOrMake, type Member, type World } from '../world';

/** A member's work and education in the form that the app reads, the latest first. */
export interface Experiences {
  work: ExperienceRecord[];
  education: ExperienceRecord[];
}

export const verificationStatus = (status: ExperienceVerification['status']) => ({
  status,
  status_formatted: content.service.status_texts.verification[status] as string,
});

/**
 * In the sample, a pending or refused verification belongs to the latest work or, without any, to the latest
 * education.
 */
function openProof({ verified, work, education }: Member, spell: object): ExperienceVerification | undefined {
  if (spell !== (work[0] ?? education[0])) return undefined;
  if (verified.role !== 'pending' && verified.role !== 'rejected') return undefined;
  return { ...verificationStatus(verified.role), failed_reason: verified.reason };
}

function sampleExperiences(world: World) {
  const year = world.now().getFullYear();
  let id = 45001;
  const spell = (
    member: Member,
    sample: Pick<Member['work'][number], 'from' | 'to' | 'verified'>,
  ): ExperienceRecord => ({
    id: id++,
    start_year: year - sample.from,
    end_year: sample.to && year - sample.to,
    verified: sample.verified,
    is_current: sample.to === 0,
    verification: sample.verified ? verificationStatus('approved') : openProof(member, sample),
  });
  return new Map(
    world.members.map((member): [Member, Experiences] => [
      member,
      {
        work: member.work.map((work) => ({
          ...spell(member, work),
          company: work.company,
          title: work.title,
          responsibility: work.text,
        })),
        education: member.education.map((education) => ({
          ...spell(member, education),
          school: education.school,
          major: education.major,
          degree: education.degree,
          description: education.text,
        })),
      },
    ]),
  );
}

export const experiences = (world: World, member: Member): Experiences =>
  getOrMake(world.table(sampleExperiences), member, () => ({ work: [], education: [] }));

/** Returns what others may read: without the documents of the verification. */
export const publicExperience = ({ verification: _, ...experience }: ExperienceRecord): ExperienceRecord =>
  experience;

/** Returns what the member reads: verified work that the profile shows can't be deleted. */
export const ownExperience = (experience: ExperienceRecord): ExperienceRecord => {
  const shown = Boolean(experience.verified && experience.is_current);
  return {
    ...experience,
    can_delete: !shown,
    alert_before_delete: shown ? '这段经历已经认证，正在主页上展示，不能删除' : undefined,
  };
};
