/** The app's colours and font sizes. The drawings in `art/` use the same colours. */
export const themeConstants = {
  MAIN_COLOR: '#4d88ff',
  MAIN_2: '#3377ff',
  TEXT_COLOR: '#1f2126',
  ASSIST_COLOR: '#828699',
  TAG_TEXT_COLOR: '#828a99',
  REMINDER_COLOR: '#eaeaea',
  DISABLE_COLOR: '#c1c1c1',
  LIGHT_COLOR: '#aaaaab',
  RED_COLOR: '#ff4c4c',
  LIGHT_GRAY: '#d3d3d3',
  HINT_TEXT_COLOR: '#999',
  WHITE_COLOR: '#ffffff',
  GRAY_BACK_COLOR: '#f0f2fc',
  BLUE_BACK_COLOR: '#f2f6ff',
  YELLOW_BACK_COLOR: '#d8b077',
  DIVISION_BACK_COLOR: '#f8f9fa',
  BLACK_BACK_COLOR: '#37373c',
  TAG_BACK_COLOR: '#f0f3fa',
  LINE_BORDER_COLOR: '#e1e4eb',
  ORANGE_COLOR: '#ff661a',
  SELECTABLE_BACK_COLOR: '#f4f5f7',
  FREE_RIDE_COLOR: '#2d2b33',
  LARGE_FONT: 32,
  TITLE_FONT: 18,
  SUBTITLE_FONT: 16,
  SMALLTITLE_FONT: 13,
  TEXT_FONT: 15,
  SUNTEXT_FONT: 14,
  MINITEXT_FONT: 12,
} as const;

/** Further colours, for everything that `themeConstants` doesn't cover. */
export const palette = {
  /** For secondary texts. */
  inkSoft: '#5c6173',
  /** For captions and times. */
  caption: '#686d80',
  /** The confirming and the destructive button of a dialog. */
  confirm: '#2f66db',
  destructive: '#d93636',
  /** For texts and icons on gold. */
  onGold: '#3b2a12',
  unread: '#ff4e4e',
  unchosen: '#e9ecf2',
  skeleton: '#eff1f5',
  arrow: '#b4b8c5',
} as const;
