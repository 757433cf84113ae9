/*
 * Defines the drinks served by day and by night and looks up the chosen one. Each drink refers to
 * an entry of a shared table of glasses, so the place of the liquid and the garnish is set once
 * per glass. `menuOf` picks the menu, and `drinkOf` searches just that one, so the result depends
 * on the time of day as well as on the key.
 */
import type { DrinkAppearance } from '../../agent/chatAccess';
import limeRim from '../../image/garnish_lime.png';
import orangeRim from '../../image/garnish_orange.png';
import coupe from '../../image/vessel_coupe.png';
import mug from '../../image/vessel_mug.png';
import short from '../../image/vessel_short.png';
import tall from '../../image/vessel_tall.png';

/** The glasses: picture, room inside and place of a garnish on the rim, in points of the picture (72 x 72). */
const VESSELS = {
  tall: { picture: tall, inside: { left: 22, top: 6, width: 28, height: 56 }, round: 2, rim: [38, -4] },
  mug: { picture: mug, inside: { left: 13, top: 20, width: 38, height: 44 }, round: 12, rim: [0, 0] },
  short: { picture: short, inside: { left: 15, top: 26, width: 42, height: 34 }, round: 2, rim: [44, 16] },
  coupe: { picture: coupe, inside: { left: 11, top: 10, width: 50, height: 25 }, round: 25, rim: [48, -4] },
} as const;

export interface Drink {
  key: DrinkAppearance;
  icon: string;
  name: string;
  flavour: string;
  /**
   * The type is taken from the table, so a new glass there is accepted here without further
   * changes.
   */
  vessel: (typeof VESSELS)[keyof typeof VESSELS];
  liquid: string;
  /** A drink without one has foam on top. */
  garnish?: number;
}

/**
 * The order matters: the first entry is the fallback of `drinkOf` and the drink a new screen
 * starts with.
 */
const DAY_MENU: readonly Drink[] = [
  {
    key: 'orange-cold-brew',
    icon: '☕\uFE0F',
    name: '橙香冷萃',
    flavour: '柑橘 · 黑巧',
    vessel: VESSELS.tall,
    liquid: '#9C593A',
    garnish: orangeRim,
  },
  {
    key: 'dirty',
    icon: '🥛',
    name: '云顶 Dirty',
    flavour: '浓郁 · 顺滑',
    vessel: VESSELS.mug,
    liquid: '#DBB48A',
  },
  {
    key: 'tonic-americano',
    icon: '🫧',
    name: '青柠气泡美式',
    flavour: '明亮 · 清爽',
    vessel: VESSELS.tall,
    liquid: '#BE9550',
    garnish: limeRim,
  },
];
/**
 * Shares no key with the day menu, so a choice made by day isn't found here.
 */
const NIGHT_MENU: readonly Drink[] = [
  {
    key: 'founder-highball',
    icon: '🍹',
    name: '创业者 Highball',
    flavour: '清冽 · 柑橘',
    vessel: VESSELS.tall,
    liquid: '#D6AC61',
    garnish: limeRim,
  },
  {
    key: 'purple-negroni',
    icon: '🥃',
    name: '紫夜 Negroni',
    flavour: '微苦 · 回甘',
    vessel: VESSELS.short,
    liquid: '#C55A47',
    garnish: orangeRim,
  },
  {
    key: 'lime-zero-proof',
    icon: '🍸',
    name: '青柠零度特调',
    flavour: '草本 · 无酒精',
    vessel: VESSELS.coupe,
    liquid: '#AFBD69',
    garnish: limeRim,
  },
];

export const menuOf = (isNight: boolean) => (isNight ? NIGHT_MENU : DAY_MENU);

/** The chosen drink, or the menu's first one if it isn't served now. */
export function drinkOf(isNight: boolean, key: string): Drink {
  const menu = menuOf(isNight);
  // For example, 'dirty' at night finds nothing and gives 'founder-highball'. The `!` holds as
  // long as neither menu is empty.
  return menu.find((drink) => drink.key === key) ?? menu[0]!;
}
