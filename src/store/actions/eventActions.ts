/*
 * Builds the store actions for events, venues and clubs. Most creators pass an action type, an
 * HTTP method, a path and options to `request`. In the options, `params` holds query values,
 * `data` holds the body, and `payload` holds ids that travel with the action. The four creators
 * typed as `PlainAction` return plain objects and only carry local changes. Registration uses one
 * path for three different bodies, and a review takes two calls in a fixed order.
 */
import type {
  ClubListBody,
  ClubRecord,
  EventBody,
  EventListBody,
  EventRecord,
  EventReviewRecord,
  ImageEventRecord,
  RegisteredIdea,
  RegisteredUser,
  VenueRecord,
} from '../records/event';
import type { FormAnswer } from '../records/form';
import type { IdeaListRecord } from '../records/idea';
import type { UserRecord } from '../records/member';
import { type ListBody, type PageQuery, type PlainAction, type ResponseBody, request, seg } from '../request';
import { eventTypes as types } from '../types/eventTypes';

/**
 * The number 7 and the string '7' both fit, but they are not equal under `===`. Code that compares
 * an id from a payload with the id of a record must allow for both.
 */
type Id = number | string;

/** Without `clubId`, the events of all clubs. */
export const fetchEventList = (params: PageQuery, clubId?: Id) =>
  request<EventListBody>(types.FETCH_EVENT_LIST, 'GET', clubId ? `/clubs/${seg(clubId)}/events` : '/events', {
    params,
  });

/**
 * Uses the same path as `fetchImageEventDetail`, which adds `new_version: true` and has its own
 * type. The type therefore tells which of the two record shapes has arrived.
 */
export const fetchEventDetail = (eventId: Id, pid?: string) =>
  request<ResponseBody<EventRecord>>(types.FETCH_EVENT_DETAIL, 'GET', `/events/${seg(eventId)}`, {
    params: { pid },
  });

/** For events that consist of pictures. */
export const fetchImageEventDetail = (eventId: Id, pid?: string) =>
  request<ResponseBody<ImageEventRecord>>(types.FETCH_IMAGE_EVENT_DETAIL, 'GET', `/events/${seg(eventId)}`, {
    params: { pid, new_version: true },
    payload: { eventId },
  });

/**
 * Passes no `eventId` as payload, so a handler has to know from the answer or from its own state
 * which event the comments belong to.
 */
export const fetchCommentList = (params: PageQuery, eventId: Id) =>
  request<ListBody<EventReviewRecord>>(
    types.FETCH_EVENTCOM_LIST,
    'GET',
    `/events/${seg(eventId)}/next_reviews`,
    { params },
  );

/**
 * Any truthy `isEvent` selects events, so callers may pass a raw value. For id 7, `true` gives
 * `/events/7`, while `undefined`, 0 and '' give `/clubs/7`. The string 'false' is truthy and gives
 * `/events/7`.
 */
const eventOrClub = (isEvent: unknown, id: Id) => `/${isEvent ? 'events' : 'clubs'}/${seg(id)}`;

/**
 * Events and clubs share this action type, so the type alone doesn't tell which of them the users
 * belong to.
 */
export const fetchAllUsersList = (isEvent: unknown, id: Id, params: PageQuery) =>
  request<ListBody<UserRecord>>(types.FETCH_EVENT_ALL_USERS, 'GET', `${eventOrClub(isEvent, id)}/users`, {
    params,
  });

/**
 * The type's name ends in `ALL_EVENTS`, but the rows are ideas. `fetchAllUsersList` has a separate
 * type, which keeps the two lists apart.
 */
export const fetchAllIdeasList = (isEvent: unknown, id: Id, params: PageQuery) =>
  request<ListBody<IdeaListRecord>>(
    types.FETCH_EVENT_ALL_EVENTS,
    'GET',
    `${eventOrClub(isEvent, id)}/ideas`,
    {
      params,
    },
  );

// Taking part

const registerUrl = (eventId: Id) => `/events/${seg(eventId)}/register`;

/**
 * Sends no body, and this is what sets it apart on the shared register path: `registerEventIdea`
 * sends `idea_id` there and `uploadEventForm` sends `form_data`.
 */
export const registerEventUser = (eventId: Id) =>
  request<ResponseBody<RegisteredUser>>(types.EVENT_REGISTER_USER, 'PUT', registerUrl(eventId), {
    payload: { eventId },
  });

/**
 * The project goes in the body because the path only names the event. The separate type matters,
 * since the answer is a `RegisteredIdea` and not a `RegisteredUser`.
 */
export const registerEventIdea = (eventId: Id, ideaId: Id) =>
  request<ResponseBody<RegisteredIdea>>(types.EVENT_REGISTER_IDEA, 'PUT', registerUrl(eventId), {
    data: { idea_id: ideaId },
    payload: { eventId },
  });

/**
 * The array must be wrapped in `form_data`. This call only sends the answers. `addEventAnswers` is
 * the one that hands them to the store.
 */
export const uploadEventForm = (eventId: Id, formData: FormAnswer[]) =>
  request(types.UPLOAD_EVENT_FORM_DATA, 'PUT', registerUrl(eventId), { data: { form_data: formData } });

/** The answer contains the id of who has left: `user_id` for a member, or `idea_id` for a project. */
export const quitEventRegistion = (eventId: Id) =>
  request<ResponseBody<Partial<RegisteredUser & RegisteredIdea>>>(
    types.EVENT_REGISTER_QUIT,
    'DELETE',
    `/events/${seg(eventId)}/quit`,
    { payload: { eventId } },
  );

/** `code` is the scanned text, unchanged. */
export const eventCheckIn = (eventId: Id, code: string) =>
  request(types.EVENT_CHECK_IN, 'PUT', `/events/${seg(eventId)}/checkin`, {
    data: { code },
    payload: { eventId },
  });

/**
 * The first step of a review. Its answer contains the `review_id` that `composeEventReview`
 * requires, so this call has to succeed before a comment can be sent.
 */
export const eventVenueReview = (
  eventId: Id,
  body: { event_good: boolean; venue_good: boolean; tags: string[] },
) =>
  request<ResponseBody<{ review_id: number }>>(
    types.EVENT_VENUE_REVIEW,
    'PUT',
    `/events/${seg(eventId)}/post_review`,
    { data: body },
  );

/**
 * `review_id` is the number that `eventVenueReview` returned. `detail` can be left out. Otherwise
 * each entry pairs a url with its position.
 */
export const composeEventReview = (
  eventId: Id,
  body: { review_id: number; comment: string; detail?: { url: string; position: number }[] },
) =>
  request<ResponseBody<EventReviewRecord>>(
    types.COMPOSE_EVENT_REVIEW,
    'PUT',
    `/events/${seg(eventId)}/post_comment`,
    { data: body, payload: { eventId } },
  );

/** Marks the open picture event as registered for, or as paid. */
export const changeEventStatus = (eventId: Id): PlainAction => ({
  type: types.AFTER_PAY_EVENT,
  payload: { eventId },
});

/**
 * Makes no request. Answers passed only to this action don't reach the server.
 */
export const addEventAnswers = (eventId: Id, answers: FormAnswer[]): PlainAction => ({
  type: types.ADD_ANSWERS_EVENT,
  payload: { eventId, answers },
});

// Organising

export const composeEvent = (body: EventBody) =>
  request<ResponseBody<EventRecord>>(types.COMPOSE_EVENT, 'POST', '/events', { data: body });

/**
 * Takes the same `EventBody` as `composeEvent`. The PUT method and the id in the path make it an
 * update.
 */
export const updateEvent = (eventId: Id, body: EventBody) =>
  request<ResponseBody<EventRecord>>(types.UPDATE_EVENT, 'PUT', `/events/${seg(eventId)}`, {
    data: body,
    payload: { eventId },
  });

/**
 * No body type is declared for the answer, so the `eventId` in the payload tells a handler which
 * event was removed.
 */
export const removeEvent = (eventId: Id) =>
  request(types.REMOVE_EVENT, 'DELETE', `/events/${seg(eventId)}`, { payload: { eventId } });

/**
 * Both fields are optional but the object isn't, so a caller without a reason passes `{}`. Unlike
 * `removeEvent`, this passes no `eventId` as payload.
 */
export const cancelEvent = (eventId: Id, body: { reason?: string; extra?: string }) =>
  request(types.CANCEL_EVENT, 'DELETE', `/events/${seg(eventId)}/cancel`, { data: body });

export const fetchVenueList = (params: PageQuery) =>
  request<ListBody<VenueRecord>>(types.FETCH_VENUE_LIST, 'GET', '/venues', { params });

export const fetchVenueDetail = (venueId: Id) =>
  request<ResponseBody<VenueRecord>>(types.FETCH_VENUE_DETAIL, 'GET', `/venues/${seg(venueId)}`);

/**
 * The compiler accepts any object here and in `updateVenue`, so the field names are up to the
 * caller.
 */
export const composeVenue = (body: object) =>
  request<ResponseBody<VenueRecord>>(types.COMPOSE_VENUE, 'POST', '/venues', { data: body });

export const updateVenue = (venueId: Id, body: object) =>
  request<ResponseBody<VenueRecord>>(types.UPDATE_VENUE, 'PUT', `/venues/${seg(venueId)}`, { data: body });

// Clubs

export const fetchGroupList = (params: PageQuery) =>
  request<ClubListBody>(types.FETCH_GROUP_LIST, 'GET', '/clubs', { params });

/**
 * The answer is typed as the bare `ClubRecord`, whereas the details of events and venues are
 * wrapped in `ResponseBody`.
 */
export const fetchGroupDetail = (clubId: Id, pid?: string) =>
  request<ClubRecord>(types.FETCH_GROUP_DETAIL, 'GET', `/clubs/${seg(clubId)}`, {
    params: { pid },
    payload: { clubId },
  });

/** Leaves the club if `isMember` is true, otherwise joins it. */
export const joinLeaveGroup = (isMember: boolean, clubId: Id) =>
  request(types.JOIN_LEAVE_GROUP, 'PUT', `/clubs/${seg(clubId)}/${isMember ? 'leave' : 'join'}`, {
    payload: { clubId, isMember },
  });

/** Sends a notice to all members of the club. */
export const composeGroupNotice = (clubId: Id, message: string) =>
  request<ClubRecord>(types.GROUP_COMPOSE_NOTICE, 'POST', `/clubs/${seg(clubId)}/broadcast`, {
    data: { message },
    payload: { clubId },
  });

/**
 * Uses the same `form_data` wrapper as `uploadEventForm`, but also passes the club's id as
 * payload.
 */
export const applyGroupHost = (clubId: Id, formData: FormAnswer[]) =>
  request(types.APPLY_GROUP_HOST, 'POST', `/clubs/${seg(clubId)}/apply_host`, {
    data: { form_data: formData },
    payload: { clubId },
  });

/**
 * The payload key is `group`, although the argument is called `club`. Reducers have to read
 * `payload.group`.
 */
export const updateGroupDetail = (club: ClubRecord): PlainAction => ({
  type: types.UPDATE_GROUP_DETAIL,
  payload: { group: club },
});

/**
 * Names no club, so it can only apply to the detail that the store holds at that moment.
 */
export const deleteGroupDetail = (): PlainAction => ({ type: types.REMOVE_GROUP_DETAIL });
