/*
 * Defines the quick-recruit listings and builds their table from the sample content. `listings`
 * hands the builder to `world.table`, and the two lookups at the end search the result by owner or
 * by id. Owners and applicants are the world's own member objects, not ids or slugs, so code that
 * compares them relies on identity.
 */
import type { RecruitRecord, RecruitStatus } from '../../src/store/records/recruit';
import { content, type ListingContent } from '../content';
import { orNotFound } from '../route';
import type { Member, Stored, World } from '../world';
import type { Applicant } from './applicants';

/** A quick-recruit listing. */
export interface Listing {
  id: number;
  owner: Member;
  title: string;
  slogan: string;
  vertical: string;
  sub_vertical: string;
  partner_geo: string;
  partner_model: string;
  partner_money_min: number;
  partner_money_max: number;
  product: string;
  customer: string;
  /** The number of cities that the business covers. */
  current_scale: number;
  start_year: number;
  hq_city: string;
  initial_period: string;
  highlights: string;
  banner: string;
  licenses: string[];
  onepagers: string[];
  bp?: RecruitRecord['bp'];
  video?: string;
  /** `answer` is the name of a picture. */
  questions: { title: string; answer: string }[];
  press: { title: string }[];
  project_id?: number;
  status: RecruitStatus;
  /** Whether the listing was paid for and published before. */
  paid: boolean;
  liftedAt?: Date;
  toppedUntil?: Date;
  views: number;
  applicants: Applicant[];
  /** Whether the owner has looked at all applicants. */
  seen: boolean;
  /** The reviewers' remarks. */
  note?: string;
}

/**
 * The table belongs to the function that is passed, so this must be the same function each time.
 * An inline arrow function would be a new one on each call.
 */
export const listings = (world: World): Listing[] => world.table(sampleListings);

function sampleListings(world: World): Listing[] {
  return world.listings
    .filter((listing) => listing.kind === 'recruit')
    .map((listing) => {
      const owner = world.member(listing.owner);
      // Needed before the listing is put together, because `seen` depends on it: a listing without
      // applicants starts as seen, one with applicants as unseen.
      const applicants = sampleApplicants(world, listing, owner);
      // Some values are derived. In a world started in 2024, `founded_years_ago` of 3 gives the
      // start year 2021. The second question of a listing with the slug "abc" gets the picture
      // "abc-2". A listing lifted 2 days ago gets 2 * 24 + 1 = 49 hours, so even one lifted 0 days
      // ago lies an hour in the past.
      return {
        id: listing.id,
        owner,
        title: listing.title,
        slogan: listing.slogan ?? '',
        vertical: listing.industry ?? '',
        sub_vertical: listing.sub_industry ?? '',
        partner_geo: listing.partner_geo ?? '',
        partner_model: listing.partner_model ?? '',
        partner_money_min: listing.money_min ?? 0,
        partner_money_max: listing.money_max ?? 0,
        product: listing.product ?? '',
        customer: listing.customer ?? '',
        current_scale: listing.cities_covered ?? 0,
        start_year: new Date(world.startedAt).getFullYear() - (listing.founded_years_ago ?? 0),
        hq_city: listing.hq_city ?? '',
        initial_period: '3个月',
        highlights: listing.highlights ?? '',
        banner: listing.cover ?? '',
        licenses:
          listing.industry === '智能制造' ? ['licence-business', 'licence-copyright'] : ['licence-business'],
        onepagers: listing.photos,
        questions: (listing.questions ?? []).map((title, index) => ({
          title,
          answer: `${listing.slug}-${index + 1}`,
        })),
        press: listing.press ?? [],
        project_id: world.project(listing.project).id,
        status: listing.status as RecruitStatus,
        paid: listing.status === 'active' || listing.status === 'inactive',
        liftedAt: world.hoursAgo((listing.lifted_days_ago ?? 0) * 24 + 1),
        views: listing.views ?? 0,
        note: listing.note,
        applicants,
        seen: !applicants.length,
      };
    });
}

/** Returns the applicants from the content, filled up with other members to the number given there. */
function sampleApplicants(world: World, listing: Stored<ListingContent>, owner: Member): Applicant[] {
  const written = (listing.applicants ?? []).map(({ by, answers }) => ({
    member: world.member(by),
    answers,
  }));
  const accounts = content.service.accounts as { person: string }[];
  // Leaves out the owner and those who already have written answers, so nobody is filled in a
  // second time. The generated answers are the member's role, city and a fixed time.
  const others = world.members
    .filter(
      (member) =>
        member !== owner &&
        !written.some((one) => one.member === member) &&
        // Leaves out the sample accounts, so that they can still apply.
        !accounts.some(({ person }) => person === member.slug),
    )
    .map((member) => ({ member, answers: [member.role_text, member.city, '一个月内'] }));
  // Written applicants come first, so the cut drops filled-up ones before them: with 2 written and
  // a total of 5, 3 others are added. Without a total, the list is empty even if some were
  // written. The times run backwards from 6 hours ago to 23, 40 and so on, which puts the newest
  // first.
  return [...written, ...others]
    .slice(0, listing.applicants_total ?? 0)
    .map((one, index) => ({ ...one, at: world.hoursAgo(6 + index * 17) }));
}

/**
 * Includes listings in every status, so callers that need only public ones must filter the result.
 */
export const listingsOf = (world: World, member: Member) =>
  listings(world).filter((listing) => listing.owner === member);

/**
 * Accepts an id as text too, as it comes from a URL. Text that isn't a number becomes NaN, which
 * equals no id, so it ends in `orNotFound` like an unknown one.
 */
export function listingById(world: World, id: unknown) {
  return orNotFound(
    listings(world).find((listing) => listing.id === Number(id)),
    '招募',
  );
}
