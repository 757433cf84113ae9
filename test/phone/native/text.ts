import type { View } from './views';

/** Returns the text of a view and of all views in it. */
export const wordsOf = ({ props, children }: View): string =>
  typeof props.text === 'string' && !children.length ? props.text : children.map(wordsOf).join('');

/** Estimates the size of a text: Chinese characters are as wide as they are high, others half as wide. */
export function textSize(view: View, width: number) {
  const { fontSize = 14, lineHeight = fontSize * 1.3, numberOfLines } = view.props;
  const lengths = (wordsOf(view) || ' ')
    .split('\n')
    .map((line) => [...line].reduce((sum, sign) => sum + (sign > '\u2000' ? 1 : 0.55), 0) * fontSize);
  const lines = lengths.reduce((sum, length) => sum + Math.max(1, Math.ceil(length / width)), 0);
  return {
    width: Math.min(width, Math.max(...lengths)),
    height: lineHeight * Math.min(lines, numberOfLines || lines),
  };
}
