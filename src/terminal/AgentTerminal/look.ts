import { screenHeight } from '../../shell/commonUtils/metrics';
import { fontScale } from '../../ui/bars/WideRow';

/** On a lower screen, or with enlarged texts, the whole tabletop would leave no room for the host. */
export const LEAST_HEIGHT = 700;
export const isLow = screenHeight / fontScale < LEAST_HEIGHT;

/** The venue's own colours. */
export const look = {
  ACCENT: '#6C20F5',
  ACCENT_DEEP: '#5A17D6',
  LILAC: '#EEE5FF',
  INK: '#1f2126',
  SOFT: '#5f6476',
  CREAM: '#FFFBF4',
  LINE: '#EFE6DA',
  DARK: '#32283F',
} as const;

const DAY = { page: '#FFF8F3', table: '#F5E6D3', edge: '#E6CDAF', panel: '#FFFDF9', off: '#F4F1EE' };
const NIGHT = { page: '#F8F3FF', table: '#EADFF5', edge: '#C9B5E3', panel: '#FDFBFF', off: '#F5F2F9' };

export const colorsOf = (isNight: boolean) => (isNight ? NIGHT : DAY);

export const REPLY_FONTS = {
  standard: { fontSize: 17, lineHeight: 27 },
  large: { fontSize: 22, lineHeight: 34 },
} as const;
