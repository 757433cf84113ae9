/*
 * Holds the editor's look as two CSS strings, which `Surface` puts into `style` elements. The
 * rules in `css` start from `km-` classes, because in the browser they share a document with the
 * rest of the app. The toolbar keeps its height while `.km-scroll` takes what is left and scrolls
 * by itself.
 */
import { themeConstants } from '../../theme';

/**
 * These are pasted into the CSS as text, so each must be a color in CSS notation. In the rules
 * below, a tool button is 44px wide, the 22px icon plus 11px of padding on each side. The
 * placeholder's offset of 15px equals the padding of the text, and it lets clicks through to it.
 * The outline of `.km-text` needs `!important`, since the `:focus-visible` rule is more specific.
 */
const { DIVISION_BACK_COLOR, HINT_TEXT_COLOR, LINE_BORDER_COLOR, MAIN_COLOR, TEXT_COLOR } = themeConstants;

/** CSS for the editor's HTML elements, which React Native's styles don't reach. */
export const css = `
.km-article { display: flex; flex-direction: column; flex: 1; height: 100%; min-width: 0; min-height: 0; color: ${TEXT_COLOR};
  font: 16px/26px "Noto Sans SC", "Noto Sans CJK SC", -apple-system, BlinkMacSystemFont, "Segoe UI", Roboto, sans-serif; }
.km-tools { display: flex; flex: none; overflow-x: auto; padding: 0 9px; background: ${DIVISION_BACK_COLOR}; scrollbar-width: none; }
.km-tools::-webkit-scrollbar { display: none; }
.km-article button { flex: none; border: 0; background: none; cursor: pointer; font: inherit; }
.km-tools button { width: 44px; height: 44px; padding: 11px; border-radius: 5px; }
.km-tools svg { display: block; width: 22px; height: 22px; fill: #312921; }
.km-tools button[aria-pressed=true] svg { fill: #873c1e; }
.km-tools button[aria-pressed=true] { background: #f6ede0; }
.km-article :focus-visible { outline: 2px solid #2f66db; outline-offset: -2px; }
.km-link { display: flex; flex: none; padding: 8px 15px; gap: 10px; border-bottom: 1px solid ${LINE_BORDER_COLOR}; }
.km-link input { font: inherit; border: 0; background: none; }
.km-link input[type=submit] { color: ${MAIN_COLOR}; cursor: pointer; }
.km-link input[inputmode] { flex: 1; min-width: 0; height: 36px; padding: 0 10px; border: 1px solid ${LINE_BORDER_COLOR}; border-radius: 5px; font: inherit; }
.km-scroll { position: relative; flex: 1; min-height: 0; overflow-y: auto; }
.km-placeholder { position: absolute; top: 15px; left: 15px; color: ${HINT_TEXT_COLOR}; pointer-events: none; }
.km-text { box-sizing: border-box; min-height: 100%; padding: 15px 15px 60px; overflow-wrap: anywhere; }
.km-text { outline: 0 !important; }
.km-article .km-text::after { display: none; }
.km-text p { margin: 0 0 8px; }
.km-text ul, .km-text ol { margin: 0 0 8px; padding-left: 26px; }
.km-text blockquote { margin: 0; padding-left: 24px; }
.km-text img { display: block; max-width: 100%; height: auto; margin: 8px auto; border-radius: 5px; }
.km-text a { color: ${MAIN_COLOR}; }
`;

/** On the phone the editor is a web page of its own. */
export const phoneCss = 'body { margin: 0; } .km-article { height: 100dvh; }';
