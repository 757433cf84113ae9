/*
 * Describes the bodies that the event and venue routes accept. The routes pass a form to withBody
 * together with the handler that reads the body, so a field added here also needs handling there.
 */
import type { EventBody } from '../../src/store/records/event';
import type { FormAnswer } from '../../src/store/records/form';
import {
  answers,
  digits,
  either,
  flag,
  form,
  id,
  line,
  list,
  number,
  optional,
  photos,
  text,
} from '../shapes';

/**
 * The two limits may arrive as a number or as digits, and takeMeetup turns both into numbers: "30"
 * becomes 30.
 */
export const eventForm = form<EventBody>({
  title: line,
  city: line,
  max_ideas: either(number, digits),
  max_users: either(number, digits),
  start_at: line,
  end_at: line,
  description: text,
  venue_features: list(line),
  venue_name: line,
  venue_address: line,
  venue_detail: photos,
});

/** A member registers alone, with a project, or through the event's form. */
export interface Registration {
  idea_id?: number | string;
  form_data?: FormAnswer[];
}

export const registrationForm = form<Registration>({ idea_id: optional(id), form_data: optional(answers) });

export const checkInForm = form({ code: text });
export const verdictForm = form({ event_good: flag, venue_good: flag, tags: list(line) });
/** `review_id` belongs to the member's verdict, which comes first. */
export interface ReviewBody {
  review_id: number;
  comment: string;
  detail?: { url: string; position: number }[];
}

export const reviewForm = form<ReviewBody>({ review_id: number, comment: text, detail: optional(photos) });
export const noticeForm = form({ message: text });

/**
 * A field that is left out keeps the venue's present value, whereas an empty list replaces it and
 * so clears the features or photos.
 */
export interface VenueBody {
  name?: string;
  features?: string[];
  photos?: string[];
}

export const venueForm = form<VenueBody>({
  name: optional(line),
  features: optional(list(line)),
  photos: optional(list(line)),
});
