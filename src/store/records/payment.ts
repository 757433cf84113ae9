import type { ListBody, ResponseBody } from '../request';
import type { Redirect } from './common';

// Amounts are in fen (hundredths of a yuan) unless a field says yuan.

/** What a checkout shows before the order. */
export interface PriceQuoteRecord {
  subject: string;
  /** One unit. */
  cost: number;
  unit: string;
  description?: string;
  instructions?: { description: string; link?: { title: string; url: string } }[];
  /** Highest quantity. */
  max: number;
  /** Coupons that the member can use here. */
  coupon_number: number;
  total_cost: number;
  total_saving?: number;
  /** Rows of the settlement detail. */
  lineitems?: { title: string; desc: string }[];
}

export interface OrderBody {
  product: string;
  channel: 'alipay_wap' | 'wx_wap';
  quantity: number;
  coupon_id?: number;
}

/** A new order. */
export interface PaymentOrderRecord extends ResponseBody {
  /** Number of the order. */
  fu_no: string;
  /** Where it is paid: a web page, or a link into the app of the payment service. */
  url: string;
}

export interface OrderState {
  /** Only "accepted" is paid. */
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
  /** Not for this purchase. */
  outprice: boolean;
}

/** A row of the purchase histories. */
export interface PurchaseRecord {
  id: number;
  title: string;
  updated_at: string;
  cost: number;
  /** What is left of it, as a text. */
  balance: string;
}

// Membership and top cards

/** Where the member's card stands among those placed at the top of the partner list. */
export interface TopCardStatus {
  /** Place; empty when the card isn't topped. */
  current_top_pos?: number | null;
  /** Top cards left. */
  remaining_top_cards?: number;
  /** As a text. */
  remaining_top_time?: string | null;
  /** Everybody may see the contacts while the card is topped. */
  user_top_with_direct_contact?: boolean;
}

export interface ProductRecord {
  /** Name under which it is bought. */
  product: string;
  title: string;
  /** In yuan, to be shown as it is. */
  price: number | string;
  hint?: string;
  tip?: string;
  button_text: string;
  /** Can't be bought now. */
  unselectable?: boolean;
}

/** The membership centre, or with version "user_top_card" the top-card centre. */
export interface ProductsBody extends ResponseBody<{ sections?: ProductSection[]; image_url?: string }> {
  products: ProductRecord[];
  /** Takes the place of the sections when its schema is known. */
  membership_page?: MembershipPage;
}

/** One item, or several below each other. */
export interface ProductSection extends Partial<SectionItem> {
  title?: string;
  sub_sections?: (SectionItem & { subtitle?: string })[];
}

export interface SectionItem {
  type: 'paragraph' | 'list' | 'single_image' | 'multiple_images' | 'single_image_button' | 'link';
  /** A text or the address of a picture; several of them for "list" and "multiple_images". */
  description: string | string[];
  redirect?: Redirect;
}

/** A membership page whose every text comes from the server. */
export interface MembershipPage {
  schema_version: number;
  title: string;
  back_label: string;
  history_label: string;
  /** Decides by where the member came from what stands at the top. */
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
  /** By product name; replaces the plan's own texts. */
  product_copy?: Record<string, { hint?: string; tip?: string }>;
  price_prefix: string;
  subscribed_label: string;
  empty_products_label: string;
  retry_label: string;
}

/** What a free member gets of something, and what a paying one. */
export interface MembershipBenefit {
  id: string;
  title: string;
  free: string;
  member: string;
}

export interface MembershipPlan {
  term: string;
  title: string;
  /** Names of the products that it can be bought as. */
  products: string[];
  hint?: string;
  tip?: string;
  button_label: string;
}

// The through-train: a paid place in the partner list, bought by the day

export interface ThroughTrainPage
  extends ResponseBody<{
    banner: string;
    sections: { title?: string; type: 'paragraph' | 'single_image'; description: string }[];
  }> {
  purchase?: { price: string; unit: string; tip?: string };
}

export interface ThroughTrainTicketRecord {
  /** The member's own card as it will be shown. */
  user: {
    avatar: string;
    name: string;
    is_vip: boolean;
    zhima_verified: boolean;
    status_role?: string;
    verified: boolean;
    skills: string[];
    /** The member has published a need, whose text can be taken over. */
    has_jd: boolean;
  };
  /** Days that are paid for and not used yet. */
  tickets: number;
  /** Under which further days are bought. */
  product_name: string;
  hint: string;
  /** First day to choose: "2026-03-07", like all days here. */
  starting_date: string;
  coming_booked_dates: string[];
  /** Who has booked a day, as a picture. */
  coming_booked_dates_with_avatar: Record<string, string>;
}

export interface ThroughTrainApplication {
  /** One to three days. */
  deliver_dates: string[];
  description: string;
  /** Shows this project in place of the member. */
  idea_id?: number;
  video?: string;
}

/** An application with what became of it. */
export interface ThroughTrainRecord {
  id: number;
  description: string;
  submit_at: string;
  /** Its days, as one text. */
  deliver_date: string;
  video?: { url: string; cover?: string };
  status: 'pending' | 'accepted' | 'rejected';
  status_format: string;
  /** Times it was opened. */
  access_number: number;
  failed_reason?: string;
}

export type PurchaseListBody = ListBody<PurchaseRecord>;
