/** Whether white text reads better on this colour. */
export function isDark(color = '#ffffff') {
  const [red = 0, green = 0, blue = 0] = (color.match(/[\da-f]{2}/gi) ?? []).map((part) =>
    Number.parseInt(part, 16),
  );
  return red * 0.3 + green * 0.59 + blue * 0.11 < 150;
}
