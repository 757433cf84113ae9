/*
 * Turns members, projects, opportunities, groups, articles and events into `Thing`s of one shape,
 * so that a search and its answers can treat them alike. `thingsFor` picks the source of a kind
 * from `SOURCES`, which reads the current records, leaves out those such as archived projects or
 * past events, and converts the rest. It then removes what belongs to the member or to somebody
 * blocked. Prepared texts take precedence over a record's own words, whose first sentence usually
 * fills the gap. Nothing is kept between calls, so each list reflects the world at that moment.
 */
import { DAY } from '../../src/shell/commonUtils/dates';
import { content } from '../content';
import { groups } from '../discovery/groups';
import { meetups } from '../events/meetups';
import { posts } from '../projects/posts';
import { published } from '../projects/projects';
import { needsOf } from '../recruit/needs';
import { listings } from '../recruit/recruits';
import { relations } from '../relations';
import { clock, weekday } from '../show';
import type { Member, World } from '../world';
import type { Field } from './pages';
import { type Fact, type Kind, texts } from './talk/texts';
import { amountIn } from './talk/words';

/** Something that can be found, with the texts about it. */
export interface Thing {
  kind: Kind;
  /**
   * The id of the record in its source. Opportunities and groups each join two sources, so kind
   * and id alone don't tell which one a thing came from.
   */
  id: number;
  name: string;
  /** The member it belongs to. For a person, that person. */
  owner?: Member;
  /**
   * Empty for online groups, whereas clubs keep their own city.
   */
  city: string;
  /**
   * Empty for groups and events. For partner listings, it is their `vertical`.
   */
  industry: string;
  /** All texts of its page, for the search. */
  text: string;
  /** The owner's description. For people, that is in `fact`. */
  story?: string;
  fact?: string;
  need?: string;
  /**
   * Comes only from the prepared texts, and only for people and opportunities. Nothing replaces it
   * if it is missing.
   */
  tip?: string;
  /** What its page says about price, time, place and the like. */
  fields?: Partial<Record<Field, string | undefined>>;
  /** Further values for placeholders: stage, members, day … */
  more: Record<string, string | number | undefined>;
  /** For sorting: higher means newer or more active. */
  fresh: number;
}

/**
 * The first match counts. The empty object lets callers destructure the result and fall back with
 * `??`.
 */
const factOf = (kind: Kind, fits: (fact: Fact) => boolean): Partial<Fact> =>
  texts.facts[kind].find(fits) ?? {};

/** Returns the prepared texts about a sample record. Records that members have made have none. */
const factFor = (kind: Kind, slug?: string) =>
  factOf(kind, (fact) => slug !== undefined && fact.slug === slug);

/** The first sentence, without its full stop. */
const clause = (text: string) => /^[^。！？\n]+/.exec(text.trim())?.[0];

/**
 * Skips missing and empty parts. If none is left, the result is an empty string, for which
 * `clause` returns undefined.
 */
const joined = (...parts: (string | undefined)[]) => parts.filter(Boolean).join(' ');

/**
 * Gives undefined instead of an empty string if there is nobody, so that the value counts as
 * missing.
 */
const namesOf = (members: Member[]) =>
  members
    .slice(0, 3)
    .map(({ name }) => name)
    .join('、') || undefined;

/** What is written about a member, without what they are looking for. */
function pageOf({ skills, need, work, investor, ...member }: Member): string {
  const done = work.flatMap(({ company, title, text }) => [company, title, text]);
  // The split keeps each punctuation mark with the words before it. 我会剪辑，想找一份工作。 becomes two
  // parts, and only 我会剪辑， stays, because the other contains 找. Needs of other kinds add nothing to
  // the page.
  const offered =
    need?.kind === 'seeking' ? need.text.split(/(?<=[。，])/).filter((part) => !/找|希望/.test(part)) : [];
  const { company, position, role_text, industry, sub_industry, bio } = member;
  const about = [company, position, role_text, industry, sub_industry, bio];
  return joined(...about, ...skills, ...done, ...offered, ...(investor?.areas ?? []));
}

/** Returns what is known about a person. The prepared texts are used only while that person's own are unchanged. */
export function aboutPerson(member: Member): Thing {
  const sample = content.people.find(({ slug }) => slug === member.slug);
  // For a member without a sample, the left side is undefined and equals no bio, so
  // `sample.seeking` is read only if there is a sample.
  const isSame = sample?.bio === member.bio && sample.seeking === member.seeking;
  // A change to either text discards all three prepared ones, so that a fact, need or tip can't
  // contradict what the member has written since.
  const { fact, need, tip } = isSame ? factFor('people', member.slug) : {};
  return {
    kind: 'people',
    id: member.id,
    name: member.name,
    owner: member,
    city: member.city,
    industry: member.industry,
    text: pageOf(member),
    fact: fact ?? clause(member.bio) ?? (member.role_text || undefined),
    need: need ?? clause(member.seeking) ?? (member.wanted.join('、') || undefined),
    tip,
    more: {},
    fresh: member.activeAt.getTime(),
  };
}

const projects = (world: World) =>
  published(world)
    .filter(({ archived }) => !archived)
    .map((project): Thing => {
      const { name, fact, need } = factFor('projects', project.slug);
      // Zeros become undefined, so no text speaks of 0 followers or 0 days. A project published 20
      // hours ago has no `days`, and one published 50 hours ago has 2.
      return {
        kind: 'projects',
        id: project.id,
        name: name ?? project.title,
        owner: world.member(project.owner),
        city: project.city,
        industry: project.industry,
        text: joined(project.title, project.pitch, project.text, project.sub_industry, project.need?.text),
        fact: fact ?? clause(project.pitch || project.text),
        story: project.text || project.pitch,
        fields: { place: project.city || undefined },
        need: need ?? project.need?.role,
        more: {
          stage: project.stage,
          followers: project.followers || undefined,
          days: Math.floor(world.hoursSince(project.publishedAt) / 24) || undefined,
          invested: project.invested,
          role: project.need?.role,
          remote: project.need?.remote ? '可以远程' : undefined,
        },
        fresh: project.publishedAt.getTime(),
      };
    });

/**
 * Finds the sample by title and owner. If the title has been changed, no slug is found, and
 * `factFor` returns nothing prepared.
 */
const sampleListing = (world: World, title: string, owner: Member) =>
  factFor(
    'opportunities',
    world.listings.find((one) => one.title === title && one.owner === owner.slug)?.slug,
  );

/** The listings for business partners. */
const recruits = (world: World) =>
  listings(world)
    .filter(({ status }) => status === 'active')
    .map((listing): Thing => {
      const { title, owner, slogan, highlights, partner_geo: area, hq_city: city } = listing;
      const { name, fact, tip } = sampleListing(world, title, owner);
      // Converts to units of 10,000: 50000 and 200000 become 5 and 20, shown as 投入 5 万到 20 万. With
      // a maximum of 0, no price is given.
      const [least, most] = [listing.partner_money_min / 10_000, listing.partner_money_max / 10_000];
      // The fixed words at the end of `text` let a search for 加盟 or 代理 match listings that don't
      // use them. A listing without `liftedAt` gets 0 and so counts as the oldest.
      return {
        kind: 'opportunities',
        id: listing.id,
        name: name ?? title,
        owner,
        city,
        industry: listing.vertical,
        text: joined(title, slogan, listing.product, highlights, area, '加盟 代理 城市合伙人'),
        fact: fact ?? clause(slogan || highlights),
        story: highlights || slogan,
        fields: {
          price: most ? `投入 ${least} 万到 ${most} 万` : undefined,
          place: area || city || undefined,
        },
        tip,
        more: { type: 'recruit', from: least, area },
        fresh: listing.liftedAt?.getTime() ?? 0,
      };
    });

/** The needs that members have published. */
const needs = (world: World) =>
  needsOf(world)
    .filter(({ approved, recruiting, title }) => approved && recruiting && title)
    .map(({ id, owner, text, tags, type, interested, madeAt, ...need }): Thing => {
      // The filter above has ensured that there is a title, but the type doesn't show it.
      const title = need.title!;
      const { name, fact, tip } = sampleListing(world, title, owner);
      // `from` has the same unit as in `recruits`: 二十万 gives 20. A prepared fact is read instead
      // of the text, so an amount that only the text mentions isn't used then.
      return {
        kind: 'opportunities',
        id,
        name: name ?? title,
        owner,
        city: owner.city,
        industry: owner.industry,
        text: joined(title, text, ...tags),
        fact: fact ?? clause(text),
        story: text,
        fields: { place: owner.city || undefined },
        tip,
        more: {
          type,
          from: amountIn(fact ?? text),
          interested: interested.length || undefined,
          remote: tags.some((tag) => tag.includes('远程')) ? '可以远程' : undefined,
        },
        fresh: madeAt.getTime(),
      };
    });

/** Returns the groups, and the clubs that meet in person. */
function communities(world: World): Thing[] {
  // Both halves must have the same fields for the common conversion below. A club's hosts come
  // before its members, so `namesOf` names them first.
  const all = [
    ...groups(world).map(({ members, ...group }) => ({
      ...group,
      city: '',
      type: undefined,
      people: members.map(({ member }) => member),
    })),
    ...world.clubs.map(({ hosts, members, name, ...club }) => ({
      ...club,
      title: name,
      subtitle: '',
      type: 'club',
      people: [...hosts, ...members].map((slug) => world.member(slug)),
    })),
  ];
  return all.map(({ slug, id, title, subtitle, text, city, type, people }) => {
    const { name, fact, words = [] } = factFor('groups', slug);
    const story = joined(subtitle, text);
    // No owner is set, so `thingsFor` neither hides a group because of a block nor treats it as
    // the member's own. `fresh` is the size here, which puts larger groups first.
    return {
      kind: 'groups',
      id,
      name: name ?? title,
      city,
      industry: '',
      text: joined(title, story, ...words),
      fact: fact ?? clause(story),
      story,
      more: { type, members: people.length, names: namesOf(people) },
      fresh: people.length,
    };
  });
}

const articles = (world: World) =>
  posts(world)
    .filter(({ kind }) => kind === 'article')
    .map(({ id, by, text, article, up, at }): Thing => {
      const isSample = world.moments.some((moment) => moment.id === id);
      // Prepared texts for articles are found by author, not by slug. Without the check for a
      // sample, an article that the same author writes later would get them too.
      const { name, fact, words = [] } = isSample ? factOf('articles', (one) => one.by === by.slug) : {};
      // If the text begins with a full stop or is empty, there is no first sentence, and the whole
      // text is used.
      const title = clause(text) ?? text;
      return {
        kind: 'articles',
        id,
        name: name ?? article?.title ?? title,
        owner: by,
        city: by.city,
        industry: by.industry,
        text: joined(text, ...words),
        fact: fact ?? title,
        story: text,
        more: { up: up || undefined },
        fresh: at.getTime(),
      };
    });

/**
 * Copies the date first, because `setHours` changes the object it is called on. The result is a
 * number of milliseconds.
 */
const midnight = (time: Date) => new Date(time).setHours(0, 0, 0, 0);

const events = (world: World) =>
  meetups(world)
    .filter(({ hidden, open, start }) => !hidden && open && start > world.now())
    .map((meetup): Thing => {
      const { id, title, text, city, start, end, price, venue, registrants } = meetup;
      const { name, fact } = factFor('events', world.events.find((one) => one.id === id)?.slug);
      // Counts calendar days, not hours: at 23:00, an event at 8:00 the next morning is 1 day
      // away. Rounding evens out days of 23 or 25 hours when clocks change.
      const days = Math.round((midnight(start) - midnight(world.now())) / DAY);
      // Day counts without a phrase of their own use the entry `n`, whose placeholder is filled in
      // below.
      const [day] = texts.places.day[days] ?? texts.places.day.n!;
      // Stays at 0 if more people have registered than there are places.
      const left = Math.max(0, meetup.maxUsers - registrants.length);
      // Without a price, the event is called free only if its text mentions neither 元 nor 费;
      // otherwise the price stays open. `getDay() % 6` is 0 on Saturday (6) and Sunday (0), so
      // `weekend` is set just on these. `fresh` is the negative start, so the sooner event ranks
      // higher.
      return {
        kind: 'events',
        id,
        name: name ?? title,
        owner: meetup.host,
        city,
        industry: '',
        text: joined(title, text, city),
        fact: fact ?? clause(text),
        story: text,
        fields: {
          price: price ? `一个位子 ${price} 元` : /元|费/.test(text) ? undefined : '报名不用付钱',
          time: `${weekday(start)}，${clock(start)} 到 ${clock(end)}`,
          place: [venue.name, venue.address].filter(Boolean).join('，') || undefined,
          seats: `报了 ${registrants.length} 个人，还剩 ${left} 个位子`,
        },
        more: {
          posters: meetup.posters?.length,
          day: day!.replace('{n}', String(days)),
          weekend: start.getDay() % 6 ? undefined : 1,
          left: left || undefined,
          remote: /线上/.test(joined(title, venue.name, venue.address)) ? '在线上' : undefined,
          members: registrants.length,
          names: namesOf(registrants.map(({ member }) => member)),
        },
        fresh: -start.getTime(),
      };
    });

const SOURCES: Record<Kind, (world: World) => Thing[]> = {
  // Members who haven't completed the profile step can't be found.
  people: (world) => world.members.filter(({ steps }) => steps.profile).map(aboutPerson),
  projects,
  opportunities: (world) => [...recruits(world), ...needs(world)],
  groups: communities,
  articles,
  events,
};

/** Returns everything of a kind that the member may see, without their own. */
export function thingsFor(world: World, kind: Kind, me: Member): Thing[] {
  const { blocks } = relations(world);
  // A block in either direction hides a thing. Owners are compared as objects, so `me` must come
  // from this same `world`, not from a copy.
  return SOURCES[kind](world).filter(
    ({ owner }) => !owner || (owner !== me && !blocks.has(me, owner) && !blocks.has(owner, me)),
  );
}
