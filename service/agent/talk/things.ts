/*
 * Turns the records of the world into one common shape, so that people, projects, opportunities,
 * groups, articles and events can be searched and talked about alike. The kind selects a builder,
 * which drops the records that can't be shown and maps the others; the entry point then removes
 * what belongs to the member or to somebody with a block in either direction. Prepared texts take
 * precedence over sentences cut from the record itself. A value that isn't known is mostly left
 * undefined, so that fallbacks with `??` work. Each call builds its things afresh from the world
 * it is given.
 */
import { content } from '../../content';
import { groups } from '../../discovery/groups';
import { meetups } from '../../events/meetups';
import { posts } from '../../projects/posts';
import { published } from '../../projects/projects';
import { needsOf } from '../../recruit/needs';
import { type Listing, listings } from '../../recruit/recruits';
import { relations } from '../../relations';
import { clock, weekday } from '../../show';
import type { Member, World } from '../../world';
import type { Field } from './fields';
import { type Fact, type Kind, texts } from './texts';
import { amountIn } from './words';

/** Something that can be found, with the texts about it. */
export interface Thing {
  kind: Kind;
  /**
   * The id of the source record. Groups come from two sources, and there `more.type` is 'club' for
   * a club and undefined otherwise.
   */
  id: number;
  name: string;
  /** The member it belongs to. For a person, that person. */
  owner?: Member;
  /**
   * Empty for the groups that aren't clubs.
   */
  city: string;
  industry: string;
  /** All texts of its page, for the search. */
  text: string;
  /** The owner's description. For people, that is in `fact`. */
  story?: string;
  fact?: string;
  /**
   * Set only for people and projects.
   */
  need?: string;
  tip?: string;
  /** What its page says about price, time, place and the like. */
  fields?: Partial<Record<Field, string | undefined>>;
  /** Further values for placeholders: stage, members, day … */
  more: Record<string, string | number | undefined>;
  /** For sorting: higher means newer or more active. */
  fresh: number;
}

/**
 * The first match wins. Without one, the empty object lets callers destructure and fall back with
 * `??`.
 */
const factOf = (kind: Kind, fits: (fact: Fact) => boolean): Partial<Fact> =>
  texts.facts[kind].find(fits) ?? {};

/** The first sentence, without its full stop. */
const clause = (text: string) => /^[^。！？\n]+/.exec(text.trim())?.[0];

/**
 * `concat` takes single strings and lists alike, so each skill ends up as a word of its own in the
 * joined text.
 */
const wordsOf = (member: Member) =>
  [member.company, member.position, member.role_text, member.industry, member.sub_industry, member.bio]
    .concat(member.seeking, member.skills, member.need?.text ?? '')
    .join(' ');

/** The prepared texts about a sample person are used only while that person's own texts are unchanged. */
function person(member: Member): Thing {
  const sample = content.people.find(({ slug }) => slug === member.slug);
  // Without a sample the left side is undefined, which equals no bio, so `sample.seeking` isn't
  // read. Only these two texts count: a changed city keeps the prepared ones.
  const same = sample?.bio === member.bio && sample.seeking === member.seeking;
  const { fact, need, tip } = same ? factOf('people', ({ slug }) => slug === member.slug) : {};
  // `clause` gives undefined for an empty text, so `??` moves on to the role or the wanted tags.
  // Those can be empty strings, which `??` would keep, hence `|| undefined`. Activity is negated
  // for sorting: 2 hours ago gives -2, which is above -48.
  return {
    kind: 'people',
    id: member.id,
    name: member.name,
    owner: member,
    city: member.city,
    industry: member.industry,
    text: wordsOf(member),
    fact: fact ?? clause(member.bio) ?? (member.role_text || undefined),
    need: need ?? clause(member.seeking) ?? (member.wanted.join('、') || undefined),
    tip,
    more: {},
    fresh: -member.active_hours,
  };
}

/**
 * Members who haven't done the profile step can't be found by a search, but `aboutPerson` still
 * describes them.
 */
const people = (world: World) => world.members.filter(({ steps }) => steps.profile).map(person);

const projects = (world: World) =>
  published(world)
    .filter(({ archived }) => !archived)
    .map((project): Thing => {
      const { name, fact, need } = factOf('projects', ({ slug }) => slug === project.slug);
      // `||` skips an empty pitch or text, where `??` would keep it. A project from today has 0
      // days, which becomes undefined in `more`, while `fresh` still ranks it first.
      return {
        kind: 'projects',
        id: project.id,
        name: name ?? project.title,
        owner: world.member(project.owner),
        city: project.city,
        industry: project.industry,
        text: [project.title, project.pitch, project.text, project.sub_industry, project.need?.text].join(
          ' ',
        ),
        fact: fact ?? clause(project.pitch || project.text),
        story: project.text || project.pitch,
        fields: { place: project.city || undefined },
        need: need ?? project.need?.role,
        more: {
          stage: project.stage,
          followers: project.followers || undefined,
          days: project.days_ago || undefined,
          invested: project.invested,
          role: project.need?.role,
        },
        fresh: -project.days_ago,
      };
    });

/**
 * Amounts are divided into units of 万: 50000 and 200000 give “投入 5 万到 20 万”. Without an upper
 * bound there is no price at all, even if a lower one is set.
 */
const investmentOf = ({ partner_money_min: least, partner_money_max: most }: Listing) =>
  most ? `投入 ${least / 10_000} 万到 ${most / 10_000} 万` : undefined;

/** Returns the quick recruits, and the needs that members have published. */
function opportunities(world: World): Thing[] {
  const factFor = (title: string, owner: Member) => {
    // The title and the owner together identify a sample, so a listing with a new title falls back
    // to its own texts.
    const sample = world.listings.find((one) => one.title === title && one.owner === owner.slug);
    // Facts may lack a slug too. Without the check for undefined, a listing that has no sample
    // would match the first such fact.
    return factOf('opportunities', ({ slug }) => slug !== undefined && slug === sample?.slug);
  };
  const recruits = listings(world)
    .filter(({ status }) => status === 'active')
    .map((listing): Thing => {
      const { name, fact, tip } = factFor(listing.title, listing.owner);
      // The fixed words at the end of `text` let a search for 加盟 or 代理 find each recruit, whatever
      // its owner wrote. A listing without `liftedAt` gets 0 and sorts last.
      return {
        kind: 'opportunities',
        id: listing.id,
        name: name ?? listing.title,
        owner: listing.owner,
        city: listing.hq_city,
        industry: listing.vertical,
        text: `${listing.title} ${listing.slogan} ${listing.product} ${listing.highlights} ${listing.partner_geo} ${listing.partner_model} 加盟 代理 城市合伙人`,
        fact: fact ?? clause(listing.slogan || listing.highlights),
        story: listing.highlights || listing.slogan,
        fields: { price: investmentOf(listing), place: listing.partner_geo || listing.hq_city || undefined },
        tip,
        more: { type: 'recruit', from: listing.partner_money_min / 10_000, area: listing.partner_geo },
        fresh: listing.liftedAt?.getTime() ?? 0,
      };
    });
  const needs = needsOf(world)
    .filter(({ approved, recruiting, title }) => approved && recruiting && title)
    .map((need): Thing => {
      // The filter above has dropped needs without a title, so the assertion holds.
      const title = need.title!;
      const { name, fact, tip } = factFor(title, need.owner);
      // The amount is read from the prepared fact if there is one, so that it agrees with the
      // sentence that is told. `fresh` is in milliseconds, as for the recruits, so both sources
      // can be sorted together.
      return {
        kind: 'opportunities',
        id: need.id,
        name: name ?? title,
        owner: need.owner,
        city: need.owner.city,
        industry: need.owner.industry,
        text: [title, need.text, ...need.tags].join(' '),
        fact: fact ?? clause(need.text),
        story: need.text,
        fields: { place: need.owner.city || undefined },
        tip,
        more: {
          type: need.type,
          from: amountIn(fact ?? need.text),
          interested: need.interested.length || undefined,
          remote: need.tags.some((tag) => tag.includes('远程')) ? '可以远程' : undefined,
        },
        fresh: need.madeAt.getTime(),
      };
    });
  return [...recruits, ...needs];
}

/** Returns the groups, and the clubs that meet in person. */
function communities(world: World): Thing[] {
  // Builds both sorts of group. No owner is set, so the checks for blocks and for the member's own
  // things never remove one.
  const group = (
    slug: string | undefined,
    id: number,
    title: string,
    city: string,
    text: string,
    members: Member[],
    type?: 'club',
  ): Thing => {
    const { name, fact, words = [] } = factOf('groups', (one) => slug !== undefined && one.slug === slug);
    // `words` adds terms to the search text only, not to the story. Larger groups count as
    // fresher.
    return {
      kind: 'groups',
      id,
      name: name ?? title,
      city,
      industry: '',
      text: [title, text, ...words].join(' '),
      fact: fact ?? clause(text),
      story: text,
      more: {
        type,
        members: members.length,
        names: members
          .slice(0, 3)
          .map(({ name }) => name)
          .join('、'),
      },
      fresh: members.length,
    };
  };
  return [
    ...groups(world).map(({ slug, id, title, subtitle, text, members }) =>
      group(
        slug,
        id,
        title,
        '',
        `${subtitle} ${text}`,
        members.map(({ member }) => member),
      ),
    ),
    ...world.clubs.map((club) => {
      // Hosts come first, so they are the first to appear among the three names that are
      // mentioned.
      const members = [...club.hosts, ...club.members].map((slug) => world.member(slug));
      return group(club.slug, club.id, club.name, club.city, club.text, members, 'club');
    }),
  ];
}

const articles = (world: World) =>
  posts(world)
    .filter(({ kind }) => kind === 'article')
    .map((post): Thing => {
      // Prepared texts are looked up by author, not by post. Without this check, a new article by
      // the author of a sample would be given the sample's name and fact.
      const sample = world.moments.some(({ id }) => id === post.id);
      const { name, fact, words = [] } = sample ? factOf('articles', ({ by }) => by === post.by.slug) : {};
      // `clause` finds nothing if the text is empty or starts with a full stop, so the whole text
      // stands in.
      const title = clause(post.text) ?? post.text;
      return {
        kind: 'articles',
        id: post.id,
        name: name ?? post.article?.title ?? title,
        owner: post.by,
        city: post.by.city,
        industry: post.by.industry,
        text: [post.text, ...words].join(' '),
        fact: fact ?? title,
        story: post.text,
        more: { up: post.up || undefined },
        fresh: post.at.getTime(),
      };
    });

/**
 * `setHours` changes its date in place, so it works on a copy. It returns milliseconds in local
 * time.
 */
const midnight = (time: Date) => new Date(time).setHours(0, 0, 0, 0);

function events(world: World): Thing[] {
  const now = world.now().getTime();
  // A meetup drops out as soon as it starts, not when it ends.
  return meetups(world)
    .filter(({ hidden, open, start }) => !hidden && open && start.getTime() > now)
    .map((meetup): Thing => {
      const sample = world.events.find(({ id }) => id === meetup.id);
      const { name, fact } = factOf('events', ({ slug }) => slug !== undefined && slug === sample?.slug);
      // Counts calendar days, not spans of 24 hours: from Monday 23:00 to Tuesday 09:00 is 1.
      // Rounding absorbs a change of the clocks, as 23 / 24 still gives 1.
      const days = Math.round((midnight(meetup.start) - midnight(world.now())) / 86_400_000);
      // Days without wording of their own use the entry `n`, whose {n} is replaced by the number
      // below.
      const day = texts.places.day[days] ?? texts.places.day.n!;
      // Never negative: 12 registrants for 10 seats leave 0.
      const left = Math.max(0, meetup.maxUsers - meetup.registrants.length);
      const names = meetup.registrants.slice(0, 3).map(({ member }) => member.name);
      // `getDay()` is 0 on Sunday and 6 on Saturday, so the remainder by 6 is 0 just at the
      // weekend. With no seats left, `more.left` is undefined, but the sentence in `seats` still
      // says 0. The start is negated, so the soonest meetup ranks highest.
      return {
        kind: 'events',
        id: meetup.id,
        name: name ?? meetup.title,
        owner: meetup.host,
        city: meetup.city,
        industry: '',
        text: [meetup.title, meetup.text, meetup.city].join(' '),
        fact: fact ?? clause(meetup.text),
        story: meetup.text,
        fields: {
          price: meetup.price ? `一个位子 ${meetup.price} 元` : undefined,
          time: `${weekday(meetup.start)}，${clock(meetup.start)} 到 ${clock(meetup.end)}`,
          place: [meetup.venue.name, meetup.venue.address].filter(Boolean).join('，') || undefined,
          seats: `报了 ${meetup.registrants.length} 个人，还剩 ${left} 个位子`,
        },
        more: {
          posters: meetup.posters?.length,
          day: day[0]!.replace('{n}', String(days)),
          weekend: meetup.start.getDay() % 6 ? undefined : 1,
          left: left || undefined,
          members: meetup.registrants.length,
          names: names.join('、') || undefined,
        },
        fresh: -meetup.start.getTime(),
      };
    });
}

/**
 * The `Record` type makes a new kind fail to compile until it has a builder here.
 */
const SOURCES: Record<Kind, (world: World) => Thing[]> = {
  people,
  projects,
  opportunities,
  groups: communities,
  articles,
  events,
};

/** Returns everything of a kind that the member may see, without their own. */
export function thingsFor(world: World, kind: Kind, me: Member): Thing[] {
  const { blocks } = relations(world);
  // Owners are compared by identity, so `me` must be the same object that the world hands out.
  return SOURCES[kind](world).filter(
    ({ owner }) => !owner || (owner !== me && !blocks.has(me, owner) && !blocks.has(owner, me)),
  );
}

/** Returns what is known about a person. */
export const aboutPerson = (member: Member): Thing => person(member);
