/*
 * Keeps what the member has paid for: the top card's status inside `profile`, the number of
 * through-train tickets, and the state of the checkout. The ticket count is loaded by one request,
 * lowered by a booking and raised by a confirmed payment, the last two through `withTickets`.
 * Orders, their checks and a new checkout share `fuqianLoading`.
 */
import type { ThroughTrainApplication, TopCardStatus } from '../records/payment';
import type { HttpRequest } from '../request';
import { answerOf, busyRequest, type Handler, sentWith, sets } from '../slice';
import { profileTypes as types } from '../types/profileTypes';
import type { ProfileState } from './profileState';

/** Reads fields that the answer contains next to `data`, not in it. */
const takeTopCard =
  (...fields: (keyof TopCardStatus)[]): Handler<ProfileState> =>
  (state, action) => {
    // A named field that the answer lacks still overwrites the profile's value, with undefined. So
    // each use names only the fields its answer carries: taking a card down doesn't name
    // `remaining_top_cards`, and that count survives.
    const body = answerOf(action);
    const status = Object.fromEntries(fields.map((field) => [field, body[field]]));
    return { ...state, profile: { ...state.profile, ...status } };
  };

/**
 * `more` may be negative. The count never drops below zero: 1 ticket and -2 gives 0. A count that
 * was never loaded stays null, because a sum without a known start would be wrong.
 */
const withTickets = (state: ProfileState, more: number): Partial<ProfileState> => ({
  ZTCCardDateTicket: state.ZTCCardDateTicket && {
    ...state.ZTCCardDateTicket,
    tickets: Math.max(state.ZTCCardDateTicket.tickets + more, 0),
  },
});

/** Handlers for top cards, the through-train, payments and coupons. */
export const paymentHandlers: Record<string, Handler<ProfileState>> = {
  [types.RETOP_USER_SUCCESS]: takeTopCard(
    'current_top_pos',
    'remaining_top_cards',
    'remaining_top_time',
    'user_top_with_direct_contact',
  ),
  [types.UNTOP_USER_SUCCESS]: takeTopCard('current_top_pos', 'remaining_top_time'),

  ...busyRequest<ProfileState>(
    types.FETCH_ZTC_DATA,
    { loading: 'ZTCCardDateTicketLoading', error: 'ZTCCardDateTicketError' },
    (_state, action) => ({ ZTCCardDateTicket: answerOf(action).data }),
  ),
  // Booking uses one ticket for each day.
  ...busyRequest<ProfileState>(
    types.COMPOSE_ZUZUDUVAZU,
    { loading: 'composingZTC', error: 'composingError' },
    (state, action) => {
      // The days are counted in the request that was sent, since the answer isn't needed for it.
      // Two dates take 3 tickets down to 1.
      const { data } = sentWith(action).request as HttpRequest;
      return withTickets(state, -(data as ThroughTrainApplication).deliver_dates.length);
    },
  ),

  ...busyRequest<ProfileState>(types.BUSTICKET_FUQIAN, { loading: 'fuqianLoading' }),
  ...busyRequest<ProfileState>(
    types.BUSTICKET_FUQIAN_VERIFY,
    { loading: 'fuqianLoading' },
    (state, action) => {
      // What was bought is known from the request, and whether it was paid from the answer. An
      // answer without `data` counts as unpaid. The empty object changes no tickets, as for a
      // membership, and `Number` makes sure that the count is added and not joined as text.
      const { isVIP, count } = sentWith(action);
      const paid = answerOf(action).data?.aasm_state === 'accepted';
      return paid && !isVIP ? withTickets(state, Number(count)) : {};
    },
  ),
  // A new checkout starts with this request, so the flag of an earlier one is cleared.
  [types.FETCH_PRO_PRICE]: sets({ fuqianLoading: false }),

  [types.SELETE_COUPON]: (state, { payload }) => ({ ...state, selectedCoupon: payload.selectedCoupon }),
  [types.REMOVE_COUPON]: sets({ selectedCoupon: null }),
  ...busyRequest<ProfileState>(types.REDEEM_COUPON, { loading: 'redeemLoading' }),
};
