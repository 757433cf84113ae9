import { content } from './content';
import { latestFirst, type Member, type World } from './world';

/** Pairs of members in which one did something to the other, such as following. The newest comes first. */
class Pairs {
  private list: { by: Member; to: Member; at: Date }[] = [];

  /** A repetition moves the pair to the front. */
  add(by: Member, to: Member, at: Date) {
    this.remove(by, to);
    this.list.push({ by, to, at });
    this.list.sort(latestFirst(({ at }) => at));
  }

  remove(by: Member, to: Member) {
    this.list = this.list.filter((pair) => pair.by !== by || pair.to !== to);
  }

  has(by: Member, to: Member) {
    return this.list.some((pair) => pair.by === by && pair.to === to);
  }

  /** Returns the members to whom this one did it. */
  from(by: Member) {
    return this.list.filter((pair) => pair.by === by).map(({ to, at }) => ({ member: to, at }));
  }

  /** Returns the members who did it to this one. */
  to(to: Member) {
    return this.list.filter((pair) => pair.to === to).map(({ by, at }) => ({ member: by, at }));
  }
}

interface FriendRequest {
  by: Member;
  to: Member;
  state: 'pending' | 'rejected' | 'friended';
  /** True if the receiver had blocked the sender. Only the sender sees the request then. */
  lost?: boolean;
}

interface RelationsContent {
  friends: string[];
  requests_received: { by: string; state: FriendRequest['state'] }[];
  requests_sent: string[];
  following: string[];
  followers: string[];
  visitors: string[];
  blocked: string[];
}

class Relations {
  /** Each friendship is one pair in each direction. */
  private readonly friends = new Pairs();
  readonly follows = new Pairs();
  readonly visits = new Pairs();
  readonly blocks = new Pairs();
  readonly reports = new Pairs();
  /** The newest first. */
  requests: FriendRequest[] = [];

  constructor(private readonly world: World) {
    const samples = content.service.relations as Record<string, RelationsContent>;
    for (const [slug, relations] of Object.entries(samples)) {
      const member = world.member(slug);
      // Adds the members of a list, the newest first, some hours apart.
      const each = (slugs: string[], add: (other: Member, at: Date) => void) =>
        slugs.forEach((other, index) => {
          add(world.member(other), world.hoursAgo(5 + index * 19));
        });
      each(relations.friends, (other, at) => this.befriend(member, other, at));
      each(relations.following, (other, at) => this.follows.add(member, other, at));
      each(relations.followers, (other, at) => this.follows.add(other, member, at));
      each(relations.visitors, (other, at) => this.visits.add(other, member, at));
      each(relations.blocked, (other, at) => this.blocks.add(member, other, at));
      for (const { by, state } of relations.requests_received) {
        this.requests.push({ by: world.member(by), to: member, state });
      }
      for (const to of relations.requests_sent) {
        this.requests.push({ by: member, to: world.member(to), state: 'pending' });
      }
    }
  }

  friendsOf(member: Member) {
    return this.friends.from(member).map((friend) => friend.member);
  }

  areFriends(a: Member, b: Member) {
    return this.friends.has(a, b);
  }

  /** Makes two members friends, and accepts the request between them if there is one. */
  befriend(a: Member, b: Member, at = this.world.now()) {
    this.friends.add(a, b, at);
    this.friends.add(b, a, at);
    for (const request of this.requests) {
      const between = (request.by === a && request.to === b) || (request.by === b && request.to === a);
      if (between) request.state = 'friended';
    }
  }

  unfriend(a: Member, b: Member) {
    this.friends.remove(a, b);
    this.friends.remove(b, a);
  }

  request(by: Member, to: Member) {
    return this.requests.find((request) => request.by === by && request.to === to);
  }

  requestsTo(member: Member) {
    return this.requests.filter(({ to, lost }) => to === member && !lost);
  }

  ask(by: Member, to: Member) {
    this.requests = this.requests.filter((request) => request.by !== by || request.to !== to);
    this.requests.unshift({ by, to, state: 'pending', lost: this.blocks.has(to, by) });
  }

  /** Returns how the viewer is related to a member, in the words of `friend_status`. */
  status(viewer: Member, member: Member) {
    if (viewer === member) return 'self';
    if (this.areFriends(viewer, member)) return 'friended';
    const received = this.requestsTo(viewer).find(({ by }) => by === member);
    if (received?.state === 'pending') return 'pending';
    // A refused request looks the same to its sender as an open one.
    const asked = this.request(viewer, member);
    if (asked && asked.state !== 'friended') return 'waiting';
    return 'none';
  }
}

const makeRelations = (world: World) => new Relations(world);

/** Friends, requests, follows, visits and blocks between members. */
export const relations = (world: World) => world.table(makeRelations);
