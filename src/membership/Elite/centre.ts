import type { ProductRecord } from '../../store/records/payment';

/** Data and actions that both layouts of the centre need. */
export interface Centre {
  products: readonly ProductRecord[];
  selected?: ProductRecord;
  /** Receives the product's name. */
  onSelect: (product: string) => void;
  /** Opens the checkout for the selected product if it can be bought. */
  onBuy: () => void;
  onBack: () => void;
  onHistory: () => void;
}

/** The colours of a dark page, from the darkest background to the brightest text. */
export const night = {
  page: '#2a2a2e',
  chosen: '#4a433a',
  mark: 'rgba(216, 176, 119, 0.16)',
  title: '#f6ede0',
  accent: '#e8c58f',
  plain: '#c9c6c1',
} as const;
