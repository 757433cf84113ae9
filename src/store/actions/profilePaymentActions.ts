/*
 * Builds the actions for what the member can buy and use: top cards, membership and the
 * through-train, with the payments and coupons around them. A purchase can begin with a price
 * quote and a coupon, then an order is created, and a later request asks whether it is paid.
 * Selecting or removing a coupon changes only the store, whereas everything else here goes through
 * `request`. The paged lists take a `PageQuery`.
 */
import type { UserRecord } from '../records/member';
import type {
  CouponRecord,
  OrderBody,
  OrderState,
  PaymentOrderRecord,
  PriceQuoteRecord,
  ProductsBody,
  PurchaseListBody,
  ThroughTrainApplication,
  ThroughTrainPage,
  ThroughTrainRecord,
  ThroughTrainTicketRecord,
  TopCardStatus,
} from '../records/payment';
import { type ListBody, type PageQuery, type ResponseBody, request, seg } from '../request';
import { profileTypes as types } from '../types/profileTypes';

type Id = number | string;

// Top cards and membership

/** Puts the member's own card at the top of the list of partners. */
export const retopUser = (userId: Id, directContact: boolean) =>
  request<ResponseBody & TopCardStatus>(types.RETOP_USER, 'PUT', `/users/${seg(userId)}/retop`, {
    data: { direct_contact: directContact },
  });

/**
 * Sends no body, as the choice about direct contact is made only when the card is put up. The
 * answer has the same type as that of `retopUser`, so both can be handled alike.
 */
export const untopUser = (userId: Id) =>
  request<ResponseBody & TopCardStatus>(types.UNTOP_USER, 'DELETE', `/users/${seg(userId)}/untop`);

/**
 * `membership_schema` has the literal type 1, so a caller has to pass exactly that value and any
 * other number fails to compile.
 */
export const fetchEliteStatic = (params: { version?: string; pid?: string; membership_schema: 1 }) =>
  request<ProductsBody>(types.FETCH_ELITE_STATIC, 'GET', '/products/vip', { params });

export const fetchElitePayList = (params: PageQuery & { version?: string }) =>
  request<PurchaseListBody>(types.ELITE_PAY_LIST, 'GET', '/micro/payments/vip_purchases', { params });

// Through-train

export const fetchBusStatic = (pid?: string) =>
  request<ThroughTrainPage>(types.FETCH_BUS_STATIC, 'GET', '/products/zuzuduvazu', { params: { pid } });

export const fetchZTCData = () =>
  request<ResponseBody<ThroughTrainTicketRecord>>(types.FETCH_ZTC_DATA, 'GET', '/zuzuduvazus/list_date');

/**
 * No answer type is given, so callers can't read typed fields of the new through-train from here.
 */
export const composeZTC = (data: ThroughTrainApplication) =>
  request(types.COMPOSE_ZUZUDUVAZU, 'POST', '/zuzuduvazus', { data });

/** The members who have opened one of the through-train's cards. */
export const fetchBusUserList = (params: PageQuery, ztcId: Id) =>
  request<ListBody<UserRecord & { last_visited_at?: string }>>(
    types.FETCH_BUS_USER_LIST,
    'GET',
    `/zuzuduvazus/${seg(ztcId)}/list_zuzuduvazu_access_users`,
    { params },
  );

export const fetchZTCUsedList = (params: PageQuery) =>
  request<ListBody<ThroughTrainRecord>>(types.ZUZUDUVAZU_USED_LIST, 'GET', '/users/zuzuduvazus', { params });

/**
 * Shares `PurchaseListBody` with `fetchElitePayList`. The separate action types keep the two
 * purchase lists apart.
 */
export const fetchZTCPayList = (params: PageQuery) =>
  request<PurchaseListBody>(types.ZUZUDUVAZU_PAY_LIST, 'GET', '/micro/payments/zuzuduvazu_tickets', {
    params,
  });

// Payments

export const fetchProductPrice = (params: { product: string; quantity?: number }) =>
  request<ResponseBody<PriceQuoteRecord>>(types.FETCH_PRO_PRICE, 'GET', '/micro/payments/price', { params });

/**
 * Only creates the order; its answer doesn't settle whether the money has arrived. Keep the ticket
 * count for `verifyFuqian`, which passes it on in its payload: a paid order with `count` 3 and
 * `isVIP` false adds 3 tickets, and with `isVIP` true it adds none.
 */
export const fuqianRequest = (data: OrderBody) =>
  request<PaymentOrderRecord>(types.BUSTICKET_FUQIAN, 'POST', '/micro/payments', { data });

/**
 * Asks whether an order is paid. If it is, `count` tickets for the through-train are added, unless something
 * else was bought (`isVIP`).
 */
export const verifyFuqian = (fuNo: string, count: number, isVIP: boolean) =>
  request<ResponseBody<OrderState>>(types.BUSTICKET_FUQIAN_VERIFY, 'GET', `/micro/payments/${seg(fuNo)}`, {
    payload: { count, isVIP },
  });

// Coupons

export const fetchCouponList = (params: { product_name: string; quantity?: number }) =>
  request<ResponseBody<CouponRecord[]>>(types.FETCH_COUPON_LIST, 'GET', 'micro/coupons', { params });

/**
 * The answer is a full `CouponRecord`, the type that `selectCoupon` takes, so a redeemed coupon
 * can be selected without loading the list again.
 */
export const redeemCoupon = (data: { code: string; product_name: string }) =>
  request<ResponseBody<CouponRecord>>(types.REDEEM_COUPON, 'POST', 'micro/coupons/redeem', { data });

/**
 * Stores the record itself and not its id, so the selection doesn't depend on the coupon list
 * staying loaded.
 */
export const selectCoupon = (coupon: CouponRecord) => ({
  type: types.SELETE_COUPON,
  payload: { selectedCoupon: coupon },
});

/**
 * Needs no argument because the payload of `selectCoupon` has room for a single coupon. No request
 * is made, so a redeemed code isn't given back to the service.
 */
export const removeCoupon = () => ({ type: types.REMOVE_COUPON });
