/*
 * Keeps the partnership needs of a world in one table and translates them between three forms: the
 * stored Need, the answers of a form, and the record sent to the app. sampleNeeds fills the table,
 * and needsOf, needById and ownNeed give access to the stored objects themselves, so a change to
 * one is seen by later requests. fillIn writes the answers of an asset form into a need, and
 * answersOf turns a need back into answers for editing. Both match questions by their exact
 * titles, so the titles here and in the forms must change together.
 */
import type { FormAnswer, FormField } from '../../src/store/records/form';
import type { JobDescriptionRecord } from '../../src/store/records/need';
import { content, formNamed, type NeedContent } from '../content';
import { type Call, orNotFound, Refusal } from '../route';
import { ago, face, isShown, picture, projectSummary, summary } from '../show';
import { latestFirst, type Member, type World } from '../world';

/** A member's partnership need. The app's opportunities are needs too. */
export interface Need {
  id: number;
  owner: Member;
  type: JobDescriptionRecord['type'];
  /**
   * Asset forms fill the title, while partner forms fill role and the fields after it. A sample
   * opportunity can have both a title and a role.
   */
  title?: string;
  role?: string;
  exp?: string;
  benefit?: string;
  money?: string;
  time?: string;
  remote?: boolean;
  part_time?: boolean;
  /** Facts for which there is no field above. */
  tags: string[];
  text: string;
  /**
   * Names that picture turns into addresses, not addresses themselves.
   */
  photos: string[];
  project_id?: number;
  /** Whether others can show interest. */
  recruiting: boolean;
  approved: boolean;
  madeAt: Date;
  /**
   * A date in the past counts as not topped, so nothing has to clear it.
   */
  toppedUntil?: Date;
  /** A note from a moderator. */
  comment?: string;
  /** The newest first. */
  interested: Interest[];
  /** Whether the owner has looked at everybody who showed interest. */
  seen: boolean;
}

export interface Interest {
  member: Member;
  answers: FormAnswer[];
  at: Date;
  serious: boolean;
  finalized: boolean;
}

/** All needs, newest first. */
export const needsOf = (world: World): Need[] => world.table(sampleNeeds);

/**
 * The id may arrive as text: '70001' finds need 70001. Text that is no number becomes NaN, which
 * equals no id, and ends as not found.
 */
export const needById = ({ world }: Call, id: unknown): Need =>
  orNotFound(
    needsOf(world).find((need) => need.id === Number(id)),
    '需求',
  );

export function ownNeed(call: Call, id: unknown): Need {
  const need = needById(call, id);
  if (need.owner !== call.member()) throw new Refusal(403, { error: '只能查看和修改自己的需求' });
  return need;
}

/**
 * Numbers the needs in the order they are built: opportunities, then members, then projects. The
 * sort by date comes afterwards, so a higher id doesn't mean a newer need.
 */
function sampleNeeds(world: World): Need[] {
  let id = 70001;
  // The dates go back 5, 35, 65 hours and so on, which keeps the newest interest first as Need
  // requires. Slugs in talks or agreed have an effect only if they are among the interested too.
  const interest = (slugs: string[] = [], talks: string[] = [], agreed: string[] = []): Interest[] =>
    slugs.map((slug, index) => ({
      member: world.member(slug),
      answers: [
        { title: '先介绍一下你自己', answer: world.member(slug).bio },
        { title: '你能带来什么', answer: world.member(slug).skills.join('、') },
      ],
      at: world.hoursAgo(5 + index * 30),
      serious: talks.includes(slug),
      finalized: agreed.includes(slug),
    }));
  // A need that somebody is interested in starts unseen, so its owner gets the alert at once. Any
  // kind other than 'seeking' becomes 'hiring'.
  const plain = (owner: Member, need: NeedContent, madeAt: Date, project?: string): Need => ({
    id: id++,
    owner,
    type: need.kind === 'seeking' ? 'seeking' : 'hiring',
    role: need.role,
    exp: need.exp,
    benefit: need.benefit,
    money: need.money,
    time: need.time,
    remote: need.remote,
    part_time: need.part_time,
    tags: [],
    text: need.text,
    photos: [],
    project_id: project ? world.project(project).id : undefined,
    recruiting: true,
    approved: true,
    madeAt,
    interested: interest(need.interested),
    seen: !need.interested?.length,
  });

  // Opportunities start as seen even with interested members, unlike the needs from plain. Their
  // time at the top runs from the start of the world: with top_minutes of 30, it ends half an hour
  // after startedAt.
  return [
    ...world.listings
      .filter((listing) => listing.kind === 'opportunity')
      .map(
        (listing, index): Need => ({
          id: id++,
          owner: world.member(listing.owner),
          type: listing.type as Need['type'],
          title: listing.title,
          role: listing.role,
          tags: listing.tags ?? [],
          text: listing.text ?? '',
          photos: listing.photos,
          project_id: listing.project ? world.project(listing.project).id : undefined,
          recruiting: Boolean(listing.recruiting),
          approved: true,
          madeAt: world.hoursAgo(2 + index * 5),
          toppedUntil: listing.top_minutes
            ? new Date(world.startedAt + listing.top_minutes * 60_000)
            : undefined,
          interested: interest(listing.interested, listing.in_talks, listing.agreed),
          seen: true,
        }),
      ),
    ...world.members.flatMap((member, index) =>
      member.need ? [plain(member, member.need, world.hoursAgo(3 + index * 7), member.need.project)] : [],
    ),
    ...world.projects.flatMap((project) =>
      project.need
        ? [plain(world.member(project.owner), project.need, project.publishedAt, project.slug)]
        : [],
    ),
  ].sort(latestFirst(({ madeAt }) => madeAt));
}

type AssetType = 'asset' | 'trade' | 'service';

/**
 * For each of the three asset forms, the questions whose answers become the title, the tags and the photos of a
 * need. `priceTag` begins the tag with the price.
 */
const FORMS: Record<
  AssetType,
  { title: string; tag?: string; price: string; priceTag: string; photos?: string }
> = {
  asset: { title: '标题', tag: '所在城市', price: '转让价格', priceTag: '转让价格', photos: '照片' },
  trade: { title: '想收购什么', tag: '行业', price: '可投资金额', priceTag: '可投资' },
  service: { title: '能提供什么服务', price: '怎么收费', priceTag: '回报方式', photos: '案例照片' },
};
/**
 * The title of the question for the description, which the three asset forms share.
 */
const TEXT = '详细说明';

/**
 * Narrows the type as well, so that FORMS can be indexed after the check. Partner needs, 'hiring'
 * and 'seeking', have no entry there.
 */
const isAsset = (type: Need['type']): type is AssetType => type in FORMS;

/** The field of a need that each question of the two partner forms fills. */
export const QUESTIONS: Record<
  string,
  'role' | 'exp' | 'benefit' | 'money' | 'time' | 'text' | 'remote' | 'part_time'
> = {
  想找什么角色: 'role',
  可以担任的角色: 'role',
  经验: 'exp',
  回报: 'benefit',
  可投入资金: 'money',
  可投入时间: 'time',
  对他的要求: 'text',
  我的优势: 'text',
  可以异地: 'remote',
  可以兼职: 'part_time',
};

/**
 * An asset need uses the form named like its type; a partner need adds a prefix, so 'hiring' leads
 * to need_hiring.
 */
const formOf = ({ type }: Need): FormField[] => formNamed(isAsset(type) ? type : `need_${type}`) ?? [];

/** Returns the need as answers of its form, so that the member can edit it. */
function answersOf(call: Call, need: Need): FormAnswer[] {
  if (!isAsset(need.type)) {
    const project = call.world.projects.find(({ id }) => id === need.project_id);
    // The question about a project is answered with title and id joined by '^', such as
    // 'Bakery^12'. Questions without a value are left out, but a false stays, because that is an
    // answer to a yes-or-no question.
    return formOf(need).flatMap(({ title, idea }) => {
      const field = QUESTIONS[title];
      const answer = idea ? project && `${project.title}^${project.id}` : field && need[field];
      return answer === undefined ? [] : [{ title, answer }];
    });
  }
  const form = FORMS[need.type];
  // Takes the price back out of its tag: '可投资：50万' gives '50万'. The full-width colon must be the
  // one that fillIn writes.
  const price = need.tags.find((tag) => tag.startsWith(form.priceTag))?.split('：')[1];
  return [
    { title: form.title, answer: need.title ?? '' },
    { title: TEXT, answer: need.text },
    ...(form.tag ? [{ title: form.tag, answer: need.tags[0] ?? '' }] : []),
    { title: form.price, answer: price ?? '' },
    ...(form.photos
      ? [{ title: form.photos, answer: need.photos.map((name) => picture(call, 'photos', name)) }]
      : []),
  ];
}

/** Fills a need from the answers of an asset form. */
export function fillIn(need: Need, answers: FormAnswer[]) {
  // Leaves partner needs untouched, since their answers map to fields through QUESTIONS instead.
  if (!isAsset(need.type)) return;
  const form = FORMS[need.type];
  const answer = (title?: string) => answers.find((one) => one.title === title)?.answer;
  const tag = answer(form.tag);
  // A question missing from the answers keeps the old value, while an empty answer replaces it,
  // because ?? passes over null and undefined alone.
  need.title = String(answer(form.title) ?? need.title ?? '');
  need.text = String(answer(TEXT) ?? need.text);
  const photos = answer(form.photos);
  if (Array.isArray(photos)) need.photos = photos;
  // Replaces the first tag and the price and keeps the others. A trade need tagged '烘焙' and
  // '可投资：50万', answered with '餐饮' and '80万', ends up with '餐饮' and '可投资：80万'. The service form
  // asks for no tag, so nothing is cut from the front.
  need.tags = [
    ...(tag ? [String(tag)] : []),
    ...need.tags.slice(form.tag ? 1 : 0).filter((name) => !name.startsWith(form.priceTag)),
    `${form.priceTag}：${answer(form.price) ?? ''}`,
  ];
}

export function needRecord(call: Call, need: Need): JobDescriptionRecord {
  const { world, me } = call;
  const isOwner = need.owner === me;
  const project = world.projects.find((one) => one.id === need.project_id);
  // Milliseconds left at the top, zero or less when there are none. The countdown rounds up to
  // seconds, so 90,500 becomes 91.
  const left = need.toppedUntil ? need.toppedUntil.getTime() - world.now().getTime() : 0;
  // A stated time takes the place of the part-time tag, and the owner's city appears only when the
  // need has no tags of its own. Empty entries are dropped below.
  const tags = [
    need.time ?? (need.part_time ? '可兼职' : undefined),
    need.tags.length ? undefined : need.owner.city,
    need.remote ? '可远程' : undefined,
    need.exp,
    ...need.tags,
    need.benefit && `回报方式：${need.benefit}`,
    need.money && `可投资：${need.money}`,
  ];
  // The owner's summary is spread first, so that id and title below are those of the need even if
  // the summary has such fields. The edit form, its answers and the moderator's note go to the
  // owner alone, and a linked project is included only if isShown allows it for this call.
  return {
    ...summary(call, need.owner),
    id: need.id,
    type: need.type,
    title: need.title,
    user_id: need.owner.id,
    tags: tags.flatMap((name) => (name ? [{ name }] : [])),
    description: need.text,
    images: need.photos.map((name) => picture(call, 'photos', name)),
    role: need.role,
    exp: need.exp,
    benefit: need.benefit,
    money: need.money,
    time: need.time,
    can_remote: Boolean(need.remote),
    can_pt: Boolean(need.part_time),
    idea: project && isShown(call, project) ? projectSummary(call, project) : undefined,
    inquiries: {
      total: need.interested.length,
      data: need.interested.map(({ member, serious, finalized }) => ({
        user_id: member.id,
        avatar: face(call, member),
        serious,
        finalized,
      })),
    },
    approved: need.approved,
    topped: left > 0,
    countdown: left > 0 ? Math.ceil(left / 1000) : undefined,
    recruiting: need.recruiting,
    alert: isOwner && !need.seen,
    can_enquire: !isOwner && !need.interested.some((interest) => interest.member === me),
    form: content.service.forms.need_interest,
    ...(isOwner
      ? { asset_type: need.type, edit_form: formOf(need), edit_form_data: answersOf(call, need) }
      : undefined),
    admin_comment: isOwner ? need.comment : undefined,
    alertTextOnCanNotDeleteJD:
      isOwner && !need.seen
        ? content.service.prompts.cannot_delete_need.replace('{count}', String(need.interested.length))
        : undefined,
    created_at: ago(world, need.madeAt),
  };
}
