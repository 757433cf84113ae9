/*
 * Serves the list of venues and lets owners add and change them. The list starts out as one venue
 * for each event, taken from the event's own place and host, and lives in a table of the world
 * that the routes then change. Requests pass through take, which fills in the venue, and record,
 * which shapes the reply.
 */
import type { VenueRecord } from '../../src/store/records/event';
import { type Call, orNotFound, paged, Refusal, type Routes, withBody } from '../route';
import { face, picture } from '../show';
import type { Member, World } from '../world';
import { type VenueBody, venueForm } from './forms';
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

/**
 * Ids follow the position of the event, so the third one gives venue 64003. The spread makes a new
 * object, and take replaces its fields as a whole, so changing a venue leaves the event's place as
 * it was.
 */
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

function take(venue: Venue, body: VenueBody): Venue {
  const { name = venue.name, features = venue.features, photos = venue.photos, ...forgotten } = body;
  forgotten satisfies Record<string, never>;
  return Object.assign(venue, { name, features, photos });
}

export const venueRoutes: Routes = {
  'GET /venues': (call) =>
    paged(
      venues(call.world).map((venue) => record(call, venue)),
      call.query,
    ),
  'GET /venues/:id': (call) => ({ data: record(call, byId(call)) }),
  'POST /venues': withBody(venueForm, (call) => {
    const owner = call.member();
    // The new venue enters the list still empty, at the front, and take fills that same object
    // afterwards. Fields missing from the body therefore stay empty.
    const venue = call.once(() => {
      const venue: Venue = { id: call.world.newId(), owner, name: '', features: [], photos: [] };
      venues(call.world).unshift(venue);
      return venue;
    });
    return { data: record(call, take(venue, call.body)) };
  }),
  'PUT /venues/:id': withBody(venueForm, (call) => {
    const venue = byId(call);
    if (venue.owner !== call.member()) throw new Refusal(403, { error: '只能修改自己的场地' });
    return { data: record(call, take(venue, call.body)) };
  }),
};
