import type { ListBody, ResponseBody } from '../request';
import type { Redirect } from './common';

// Amounts are in fen, hundredths of a yuan, unless a comment says yuan.

/** The price of a product, which the checkout shows before the order. */
export interface PriceQuoteRecord {
  subject: string;
  /** The price of one unit. */
  cost: number;
  unit: string;
  description?: string;
  instructions?: { description: string; link?: { title: string; url: string } }[];
  /** The most that can be bought. */
  max: number;
  /** How many of the member's coupons are valid here. */
  coupon_number: number;
  total_cost: number;
  total_saving?: number;
  /** The parts of which the amount consists. */
  lineitems?: { title: string; desc: string }[];
}

export type PaymentChannel = 'alipay_wap' | 'wx_wap';

export interface OrderBody {
  product: string;
  channel: PaymentChannel;
  quantity: number;
  coupon_id?: number;
  /** The amount that the member has seen. If it is no longer right, the service refuses the order. */
  total_cost?: number;
}

/** The answer to a new order. */
export interface PaymentOrderRecord extends ResponseBody {
  /** The order's number. */
  fu_no: string;
  /** The address of the payment page, or a link that opens the payment service's app. */
  url: string;
}

export interface OrderState {
  /** The order is only paid if this is "accepted". */
  aasm_state: 'accepted' | string;
}

export interface CouponRecord {
  id: number;
  /** In yuan. */
  amount: number;
  unit: string;
  title: string;
  expired: boolean;
  expire_at_date?: string;
  used: boolean;
  used_at_date?: string;
  /** Whether it is invalid for this purchase. */
  outprice: boolean;
}

/** An entry in the list of purchases. */
export interface PurchaseRecord {
  id: number;
  title: string;
  updated_at: string;
  cost: number;
  /** What is left of it, as a text such as "有效期至 2026-12-31". */
  balance: string;
}

// Membership and top cards

/** The member's top cards, and the place of the member's card in the list of partners. */
export interface TopCardStatus {
  /** The place among the cards at the top. Empty if no top card is in use. */
  current_top_pos?: number | null;
  /** The number of unused top cards. */
  remaining_top_cards?: number;
  /** As a text, such as "2小时10分钟". */
  remaining_top_time?: string | null;
  /** Whether everybody can see the member's contacts while a top card is in use. */
  user_top_with_direct_contact?: boolean;
}

export interface ProductRecord {
  /** The name with which the product is ordered. */
  product: string;
  title: string;
  /** In yuan, shown unchanged. */
  price: number | string;
  hint?: string;
  tip?: string;
  button_text: string;
  /** Whether it can't be bought now. */
  unselectable?: boolean;
}

/**
 * The products and texts of the membership centre or, with version "user_top_card", of the centre for top
 * cards.
 */
export interface ProductsBody extends ResponseBody<{ sections?: ProductSection[]; image_url?: string }> {
  products: ProductRecord[];
  /** Shown instead of `sections` if the app knows its schema. */
  membership_page?: MembershipPage;
}

/** A section with a single item, or with several items below each other. */
export interface ProductSection extends Partial<SectionItem> {
  title?: string;
  sub_sections?: (SectionItem & { subtitle?: string })[];
}

export interface SectionItem {
  type: 'paragraph' | 'list' | 'single_image' | 'multiple_images' | 'single_image_button' | 'link';
  /** A text or the address of a picture. For "list" and "multiple_images" there are several. */
  description: string | string[];
  redirect?: Redirect;
}

/** A page about the membership whose texts all come from the server. */
export interface MembershipPage {
  schema_version: number;
  title: string;
  back_label: string;
  history_label: string;
  /** The texts at the top of the page. They depend on where the member came from. */
  entries: Record<string, { label: string; headline: string; benefit?: string }>;
  collapse?: {
    preview_rows?: number;
    default_collapsed?: boolean;
    collapse_label?: string;
    expand_label?: string;
  };
  sections: { id: string; title: string; rows: MembershipBenefit[]; note?: string }[];
  free_label: string;
  member_label: string;
  plan_title: string;
  plans: MembershipPlan[];
  /** Texts for single products, by name. They replace those of the plan. */
  product_copy?: Record<string, { hint?: string; tip?: string }>;
  price_prefix: string;
  subscribed_label: string;
  empty_products_label: string;
  retry_label: string;
}

/** What free and paying members get. */
export interface MembershipBenefit {
  id: string;
  title: string;
  free: string;
  member: string;
}

export interface MembershipPlan {
  term: string;
  title: string;
  /** The names of the products that belong to this plan. */
  products: string[];
  hint?: string;
  tip?: string;
  button_label: string;
}

// The through-train: paid days on which a member is promoted in the list of partners

export interface ThroughTrainPage
  extends ResponseBody<{
    banner: string;
    sections: { title?: string; type: 'paragraph' | 'single_image'; description: string }[];
  }> {
  purchase?: { price: string; unit: string; tip?: string };
}

export interface ThroughTrainTicketRecord {
  /** The member's own card, as others will see it. */
  user: {
    avatar: string;
    name: string;
    is_vip: boolean;
    zhima_verified: boolean;
    status_role?: string;
    verified: boolean;
    skills: string[];
    /** Whether the member has published a need, whose text can be used here. */
    has_jd: boolean;
  };
  /** Paid days that the member can still book. */
  tickets: number;
  /** The product to order for further days. */
  product_name: string;
  hint: string;
  /** The first day that can be booked, such as "2026-03-07". All days here have this form. */
  starting_date: string;
  coming_booked_dates: string[];
  /** The pictures of the members who have booked a day. */
  coming_booked_dates_with_avatar: Record<string, string>;
  /** Those of the days above that the member has booked. */
  own_booked_dates?: string[];
}

export interface ThroughTrainApplication {
  /** One to three days. */
  deliver_dates: string[];
  description: string;
  /** The project to promote. Without it, the member is promoted. */
  idea_id?: number;
  video?: string;
}

/** An application with its state. */
export interface ThroughTrainRecord {
  id: number;
  description: string;
  submit_at: string;
  /** The booked days as one text. */
  deliver_date: string;
  video?: { url: string; cover?: string };
  status: 'pending' | 'accepted' | 'rejected';
  status_format: string;
  /** How often the card was opened. */
  access_number: number;
  failed_reason?: string;
}

export type PurchaseListBody = ListBody<PurchaseRecord>;
