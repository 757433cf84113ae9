import { storage } from '../../platform/storage';
import { DAY } from '../../shell/commonUtils/dates';

/** An order whose payment page was opened. It can still be paid at any moment. */
export interface OpenOrder {
  number: string;
  page: string;
  quantity: number;
  /** In fen, hundredths of a yuan. */
  amount: number;
  /** Time of the order in milliseconds. */
  at: number;
}

const keyOf = (product: string) => `kinmora_open_orders_${product}`;

/**
 * The unpaid orders of a product, stored on the device: a phone may end the app while the member pays in
 * another one.
 */
export const openOrders = {
  /** Leaves out orders older than a day, because nobody returns to their payment pages. */
  async read(product: string): Promise<OpenOrder[]> {
    try {
      const kept: OpenOrder[] = JSON.parse((await storage.get(keyOf(product))) ?? '[]');
      return kept.filter(({ at }) => Date.now() - at < DAY);
    } catch (error) {
      console.warn(error);
      return [];
    }
  },

  write(product: string, orders: OpenOrder[]) {
    const key = keyOf(product);
    const kept = orders.length ? storage.set(key, JSON.stringify(orders)) : storage.remove(key);
    kept.catch(console.warn);
  },
};
