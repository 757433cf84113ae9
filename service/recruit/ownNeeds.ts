/*
 * Lets members post, change, list and remove their own needs, show interest in a need, and read
 * the interest that theirs received. Both ways of posting fetch an existing need with `ownNeed` or
 * make one with `newNeed` inside `call.once`, then write the form's values onto it. `enquire` adds
 * an interest and marks the need as unseen, and `inquiries` marks it as seen when the owner reads
 * a page.
 */
import type { FormAnswer, FormField } from '../../src/store/records/form';
import type {
  BusinessAssetBody,
  HiringBody,
  InquiryListBody,
  InquiryRecord,
  InterestBody,
  SeekingBody,
} from '../../src/store/records/need';
import type { MyNeedsBody } from '../../src/store/records/profile';
import { content, formNamed } from '../content';
import { notify } from '../notices';
import { projectById } from '../projects/projectPage';
import { type Call, paged, Refusal, type Routes, withBody } from '../route';
import { ago, picture, summary } from '../show';
import { use } from '../uses';
import type { Member } from '../world';
import { assetForm, interestForm, needForm, removalForm } from './forms';
import { fillIn, type Interest, type Need, needById, needRecord, needsOf, ownNeed, QUESTIONS } from './needs';

function newNeed({ world }: Call, owner: Member, type: Need['type']): Need {
  // Runs before the need is made, so if it throws, the table stays as it was.
  use(world, owner, 'needs');
  const need: Need = {
    id: world.newId(),
    owner,
    type,
    tags: [],
    text: '',
    photos: [],
    recruiting: true,
    approved: true,
    madeAt: world.now(),
    interested: [],
    seen: true,
  };
  // New needs go to the front. The search and the member's own list keep this order, which is what
  // puts the newest first.
  needsOf(world).unshift(need);
  return need;
}

const jd_options = content.service.options.need;

/** Refuses projects of others, because a need appears on its project's page. */
function ownProject({ world, member }: Call, id: number): number {
  // A project stores its owner as a slug, while a need holds the member object, so the two checks
  // of ownership compare different things.
  if (projectById(world, id).owner !== member().slug) throw new Refusal(403, { error: '只能选择自己的项目' });
  return id;
}

/**
 * Creates or changes a need. Only members who look for a partner offer a benefit, so that field decides the
 * type of a new need.
 */
function post(call: Call<HiringBody | SeekingBody>) {
  const { role, description: text, jd_id, ...others } = call.body;
  const {
    idea_id,
    can_remote,
    can_pt,
    ...terms
  }: Partial<Omit<HiringBody & SeekingBody, 'role' | 'description' | 'jd_id'>> = others;
  const { exp, benefit, money, time, ...forgotten } = terms;
  // The compiler reports any field of the two forms that isn't listed above.
  forgotten satisfies Record<string, never>;
  // Checked before `newNeed` can run, so an incomplete form neither uses up anything nor adds a
  // need.
  if (!role || !text.trim()) throw new Refusal(422, { error: '请填写角色和说明' });
  // With `jd_id` the need keeps its type, whatever `benefit` says. Without it, `once` returns the
  // need that an earlier attempt from the same open form made, so a changed form updates that need
  // instead of adding another.
  const need = jd_id
    ? ownNeed(call, jd_id)
    : call.once(() => newNeed(call, call.member(), benefit ? 'hiring' : 'seeking'));
  // Undefined values are assigned too, so a form without `money` clears the amount given before.
  // The two switches arrive as text, which is why they are compared with 'true'.
  Object.assign(need, {
    role,
    text,
    exp,
    benefit,
    money,
    time,
    remote: can_remote === 'true',
    part_time: can_pt === 'true',
    project_id: idea_id && ownProject(call, idea_id),
  } satisfies Partial<Need>);
  return { data: needRecord(call, need), jd_options };
}

/** Returns the id of the record that an answer names. Such an answer ends with "^" and the id. */
const idIn = (answers: FormAnswer[]) => {
  // For example, "咖啡店^12" gives 12. The first answer with such an ending counts, and without one
  // the result is undefined.
  const named = answers.map(({ answer }) => /\^(\d+)$/.exec(String(answer))?.[1]).find(Boolean);
  return named ? Number(named) : undefined;
};

/** Creates or changes a need from the answers of any form. */
function postForm(call: Call<BusinessAssetBody>) {
  const { jd_id, asset_type, trade_type, service_type, form_data, ...forgotten } = call.body;
  forgotten satisfies Record<string, never>;
  // `asset_type` wins, then `trade_type` stands for 'trade' and `service_type` for 'service'. If
  // all three are missing, this is the text "undefined", which must pass the check for a form
  // below like any other type.
  const type = String(asset_type ?? (trade_type ? 'trade' : service_type && 'service')) as Need['type'];
  // A type is accepted if a form exists under its plain name or with the prefix "need_". Changes
  // skip the check, because they leave the type of the need alone.
  if (!jd_id && !formNamed(type) && !formNamed(`need_${type}`)) {
    throw new Refusal(422, { error: '不能发布这种需求' });
  }
  const need = jd_id ? ownNeed(call, jd_id) : call.once(() => newNeed(call, call.member(), type));
  fillIn(need, form_data);
  // Uses the stored type rather than `type`, since a request that changes a need may not name one.
  if (need.type === 'hiring' || need.type === 'seeking') {
    for (const { title, answer } of form_data) {
      const field = QUESTIONS[title];
      // Only the boolean true switches these on. The text 'true', which `post` expects, would
      // count as false here.
      if (field === 'remote' || field === 'part_time') need[field] = answer === true;
      else if (field) need[field] = String(answer);
    }
    const named = idIn(form_data);
    // Without a named project, the need keeps the one it had.
    if (named) need.project_id = ownProject(call, named);
  }
  return { data: needRecord(call, need) };
}

function enquire(call: Call<InterestBody>) {
  const { world, body, once } = call;
  const me = call.member();
  const need = needById(call, body.jd_id);
  // When the same form is sent again with other answers, `once` returns the first interest. That
  // skips the `can_enquire` check, which could refuse a member who is already on the list, and it
  // avoids a second notice to the owner. Only the answers are replaced below.
  const interest = once(() => {
    if (!needRecord(call, need).can_enquire) throw new Refusal(422, { info: '你已经表示过兴趣了' });
    const interest: Interest = { member: me, answers: [], at: world.now(), serious: false, finalized: false };
    need.interested.unshift(interest);
    need.seen = false;
    notify(world, me, need.owner, '对你的需求感兴趣', { check_jd: true, jd_id: need.id });
    return interest;
  });
  interest.answers = body.form_data;
  return { data: needRecord(call, need) };
}

/** Returns the short form of a question that lists show. */
function shortOf(answer: FormAnswer | undefined): string {
  const short: Partial<Record<string, string>> = content.service.short_questions;
  return answer ? (short[answer.title] ?? answer.title) : '';
}

function inquiry(call: Call, need: Need, { member, answers, at }: Interest): InquiryRecord {
  const { world } = call;
  const [first, second] = answers;
  const named = idIn(answers);
  // A named project counts in any state, but only if it belongs to the interested member. Without
  // a name, the member's first accepted project is shown, and if there is none, the three project
  // fields stay undefined.
  const project = world.projects.find(
    ({ id, owner, state }) => owner === member.slug && (named ? id === named : state === 'accepted'),
  );
  return {
    ...summary(call, member),
    id: member.id,
    user_id: member.id,
    contact_user_number: member.number,
    short_question_one: shortOf(first),
    short_answer_one: String(first?.answer ?? ''),
    short_question_two: shortOf(second),
    short_answer_two: second && String(second.answer),
    created_at_formatted: ago(world, at),
    is_new: !need.seen,
    idea_id: project?.id,
    title: project?.title,
    cover: project && picture(call, 'covers', project.cover),
  };
}

function inquiries(call: Call): InquiryListBody {
  const need = ownNeed(call, call.query.jd_id);
  const { data, meta } = paged(need.interested, call.query);
  const rows = data.map((interest) => inquiry(call, need, interest));
  // Must come after the rows are built, because `inquiry` derives `is_new` from this flag. Set
  // earlier, it would show no interest as new.
  need.seen = true;
  return { data: rows, meta, form: content.service.forms.moment_talk as FormField[] };
}

function remove(call: Call<{ jd_id: number | string }>) {
  const need = ownNeed(call, call.body.jd_id);
  // The record already carries the text that explains why a need can't be deleted, so the refusal
  // follows the same rule as what the app displays.
  const { alertTextOnCanNotDeleteJD } = needRecord(call, need);
  if (alertTextOnCanNotDeleteJD) throw new Refusal(422, { info: alertTextOnCanNotDeleteJD });
  const needs = needsOf(call.world);
  // Removes the need from the table's own array. Assigning a filtered copy to `needs` would leave
  // the table unchanged.
  needs.splice(needs.indexOf(need), 1);
}

export const ownNeedRoutes: Routes = {
  'GET /users/jd_list': (call): MyNeedsBody => {
    const me = call.member();
    const { data, meta } = paged(
      needsOf(call.world).filter((need) => need.owner === me),
      call.query,
    );
    return { data: data.map((need) => needRecord(call, need)), meta, jd_options };
  },
  'GET /users/jd_inquiries': inquiries,
  'POST /users/post_jd': withBody(needForm, post),
  'POST /users/upload_business_asset': withBody(assetForm, postForm),
  'POST /users/enquire_jd': withBody(interestForm, enquire),
  'DELETE /users/remove_jd': withBody(removalForm, remove),
};
