/*
 * Serves a member's work and education entries, and keeps the line and badge of the profile in
 * step with the current work. One factory builds the same four routes for both kinds; a form and a
 * reading function make the difference. A write first reduces the body to the permitted fields,
 * then changes the caller's own entries, and finally `showRole` copies the result to the member,
 * so it has to run after the entry has changed.
 */
import type { ExperienceRecord } from '../../src/store/records/member';
import type { EducationBody, WorkBody } from '../../src/store/records/verification';
import { content } from '../content';
import { type Call, orNotFound, Refusal, type Routes, withBody } from '../route';
import type { Shape } from '../shapes';
import type { Member } from '../world';
import { type Experiences, experiences, ownExperience } from './experiences';
import { educationForm, workForm } from './forms';

function readWork(body: WorkBody) {
  const { company, title, start_year, end_year, responsibility, ...forgotten } = body;
  // Fails to compile when the body's type gains a field that isn't picked above. At run time, such
  // a field is simply left out.
  forgotten satisfies Record<string, never>;
  if (!company || !title) throw new Refusal(422, { error: '请填写公司和职位' });
  return { company, title, start_year, end_year, responsibility };
}

function readEducation(body: EducationBody) {
  const { school, major, degree, start_year, end_year, description, ...forgotten } = body;
  forgotten satisfies Record<string, never>;
  if (!school || !major) throw new Refusal(422, { error: '请填写学校和专业' });
  return { school, major, degree, start_year, end_year, description };
}

/**
 * Returns the four routes for work or education. `read` picks the fields from a body that a member may write.
 */
function experienceRoutes<Body extends object>(
  path: `/${string}`,
  kind: keyof Experiences,
  shape: Shape<Body>,
  read: (body: Body) => Partial<ExperienceRecord> & Pick<ExperienceRecord, 'start_year' | 'end_year'>,
): Routes {
  const entries = ({ world, member }: Call) => experiences(world, member())[kind];
  // Searches only the caller's own entries, so the id of somebody else's entry is answered as not
  // found. So is an id that isn't a number, because `NaN` equals nothing.
  const entry = (call: Call) =>
    orNotFound(
      entries(call).find(({ id }) => id === Number(call.params.id)),
      '经历',
    );
  return {
    [`GET ${path}`]: (call: Call) => ({ data: entries(call).map(ownExperience) }),
    [`POST ${path}`]: withBody(shape, (call) => {
      // `read` runs before anything is created, so a refused body leaves no entry behind.
      const written = read(call.body);
      const experience = call.once(() => {
        // The first work becomes the current one, and later ones don't replace it. Education is
        // never current.
        const is_current = kind === 'work' && !entries(call).some((other) => other.is_current);
        const experience: ExperienceRecord = { id: call.world.newId(), ...written, is_current };
        entries(call).unshift(experience);
        return experience;
      });
      // Repeats the fields outside the callback, so the answer carries this body's values even if
      // `once` returns an entry made earlier.
      Object.assign(experience, written);
      showRole(call.member(), entries(call), kind);
      return { data: ownExperience(experience) };
    }),
    [`PUT ${path}/:id`]: withBody(shape, (call) => {
      const experience = entry(call);
      // A changed entry loses its verification, since that applied to the old text. For the
      // current work, `showRole` then sets the badge to `none`.
      Object.assign(experience, read(call.body), { verified: false, verification: undefined });
      showRole(call.member(), entries(call), kind);
      return { data: ownExperience(experience) };
    }),
    [`DELETE ${path}/:id`]: (call: Call) => {
      const experience = entry(call);
      const { can_delete, alert_before_delete } = ownExperience(experience);
      if (!can_delete) throw new Refusal(422, { info: alert_before_delete });
      entries(call).splice(entries(call).indexOf(experience), 1);
      // `showRole` can't do this, as it leaves the member alone when no work is current. No other
      // work moves up in its place.
      if (kind === 'work' && experience.is_current) {
        const me = call.member();
        me.role_text = '';
        me.verified.role = 'none';
      }
    },
  };
}

/** Updates the line under the member's name and the badge beside it to the work that the profile shows. */
export function showRole(member: Member, work: ExperienceRecord[], kind: keyof Experiences = 'work') {
  if (kind !== 'work') return;
  const shown = work.find(({ is_current }) => is_current);
  if (!shown) return;
  member.role_text = `${shown.company} · ${shown.title}`;
  // A verified work gives `approved` whatever its verification says. Otherwise the status of the
  // verification counts, or `none` without one.
  member.verified.role = shown.verified ? 'approved' : (shown.verification?.status ?? 'none');
}

export const careerRoutes: Routes = {
  ...experienceRoutes('/professional_experiences', 'work', workForm, readWork),
  ...experienceRoutes('/educational_experiences', 'education', educationForm, readEducation),

  'GET /verifications/investment_areas': () => ({ data: content.service.investment_areas }),
};
