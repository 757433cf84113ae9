const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const YEAR = 365 * DAY;

const units: [size: number, name: string][] = [
  [YEAR, '年'],
  [YEAR / 12, '个月'],
  [7 * DAY, '周'],
  [DAY, '天'],
  [HOUR, '小时'],
  [MINUTE, '分钟'],
  [1000, '秒'],
];

/** Returns the time between now and a past or future moment in its largest full unit, such as days. */
export function timeAgo(timestamp: number, now = Date.now()): string {
  const age = Math.abs(now - timestamp);
  const ahead = timestamp > now;
  const unit = units.find(([size]) => age >= size);
  if (age < 10_000 || !unit) return ahead ? '片刻后' : '刚刚';
  const [size, name] = unit;
  return `${Math.floor(age / size)} ${name}${ahead ? '后' : '前'}`;
}
