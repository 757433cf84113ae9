/*
 * Turns three kinds of promoted record into one shape, so that a card can be drawn without knowing
 * the record's own fields. `promotionOf` tells the kinds apart by `idea_id` first and the caller's
 * flag second, and takes what is left as a member.
 */
import { phrase } from '../../shell/commonUtils/texts';
import type { PromotedListing, Promotion } from '../../store/records/home';

export interface PromotionView {
  kind: 'project' | 'listing' | 'member';
  picture?: string;
  title?: string;
  facts: string;
  tags: readonly (string | { name: string })[];
  description?: string;
}

/**
 * Drops empty parts before joining, so no separator is left over: 苏州, undefined and 4人 give "苏州 |
 * 4人".
 */
const facts = (...parts: unknown[]) => parts.filter(Boolean).join(' | ');

/** Returns the industry and its branch as one text. */
export const tradeOf = (record: { vertical?: string; sub_vertical?: string }) =>
  [record.vertical, record.sub_vertical].filter(Boolean).join('·') || '·';

/** Returns the content of a paid promotion's card: a project, a quick-recruit listing or a member. */
export function promotionOf(record: Promotion | PromotedListing, isProject?: boolean): PromotionView {
  // This comes before the flag, so a record with an `idea_id` is a project even if `isProject` is
  // true.
  if ('idea_id' in record && record.idea_id) {
    return {
      kind: 'project',
      picture: record.cover,
      title: record.title,
      facts: facts(record.city, record.investment, record.team_members),
      tags: [tradeOf(record), `${record.comments_count ?? 0}条评论`, `${record.followers_count ?? 0}人关注`],
      description: record.description,
    };
  }
  // Only the caller's flag marks a listing. The cast below checks nothing, so a wrong flag would
  // give a card with missing texts.
  if (isProject) {
    const listing = record as PromotedListing;
    return {
      kind: 'listing',
      picture: listing.avatar,
      title: listing.title,
      facts: facts(tradeOf(listing), listing.partner_model, listing.partner_geo),
      tags: [phrase`${listing.total_views}人浏览`, phrase`${listing.total_applys}人已经报名`].filter(Boolean),
      description: listing.highlights,
    };
  }
  // A member's skills are passed on as objects with a `name`, whereas the other kinds have plain
  // strings as tags.
  const member = record as Promotion;
  return {
    kind: 'member',
    picture: member.avatar,
    title: member.name,
    facts: member.status_role ?? '',
    tags: member.skills ?? [],
    description: member.description,
  };
}
