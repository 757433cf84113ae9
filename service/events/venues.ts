import type { VenueRecord } from '../../src/store/records/event';
import { type Call, orNotFound, paged, Refusal, type Routes } from '../route';
import { face, picture } from '../show';
import type { Member, World } from '../world';
import { meetups } from './meetups';

/** A place where events can be held. */
interface Venue {
  id: number;
  owner: Member;
  name: string;
  features: string[];
  photos: string[];
}

const venues = (world: World): Venue[] => world.table(sampleVenues);

const sampleVenues = (world: World): Venue[] =>
  meetups(world).map(({ host, venue }, index) => ({ id: 64001 + index, owner: host, ...venue }));

const record = (call: Call, { id, owner, name, features, photos }: Venue): VenueRecord => {
  const images = photos.map((photo) => picture(call, 'photos', photo));
  return {
    id,
    name,
    features,
    images,
    big_images: images,
    user_id: owner.id,
    user_name: owner.name,
    user_avatar: face(call, owner),
  };
};

const byId = ({ world, params }: Call) =>
  orNotFound(
    venues(world).find(({ id }) => id === Number(params.id)),
    '场地',
  );

const take = (venue: Venue, { name, features, photos }: Partial<Record<keyof Venue, unknown>>) =>
  Object.assign(venue, {
    name: String(name ?? venue.name),
    features: texts(features) ?? venue.features,
    photos: texts(photos) ?? venue.photos,
  });

const texts = (list: unknown) => (Array.isArray(list) ? list.map(String) : undefined);

export const venueRoutes: Routes = {
  'GET /venues': (call) =>
    paged(
      venues(call.world).map((venue) => record(call, venue)),
      call.query,
    ),
  'GET /venues/:id': (call) => ({ data: record(call, byId(call)) }),
  'POST /venues': (call) => {
    const owner = call.member();
    const venue = call.once(() => {
      const venue: Venue = { id: call.world.newId(), owner, name: '', features: [], photos: [] };
      venues(call.world).unshift(venue);
      return venue;
    });
    return { data: record(call, take(venue, call.body)) };
  },
  'PUT /venues/:id': (call) => {
    const venue = byId(call);
    if (venue.owner !== call.member()) throw new Refusal(403, { error: '只能修改自己的场地' });
    return { data: record(call, take(venue, call.body)) };
  },
};
