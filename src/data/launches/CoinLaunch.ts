import { type Listed, marketTypeOf } from '@/data/markets';
import { parseDateTime } from '@/lib/dates';
import { flag, lenientList, optional, ReadError, type Reader, record, text } from '@/lib/read';

/** Kept answers have it as milliseconds already. */
const moment: Reader<number> = (value) => {
  const time = typeof value === 'string' ? parseDateTime(value) : value;
  if (typeof time === 'number' && Number.isFinite(time)) return time;
  throw new ReadError('a date and time', value);
};

const readLaunch = record({
  base: optional(text, ''),
  quote: optional(text, ''),
  openTime: moment,
  isLaunched: optional(flag, false),
  newTag: optional(flag, false),
  mainCoin: optional(flag, false),
  type: optional(text, 'SPOT'),
});

/** A coin that the exchange presents: a large one, or one that opens soon or has just opened. */
export type CoinLaunch = ReturnType<typeof readLaunch>;

/** "FUTURES" and "FUTURE" are both written. */
export const listedOf = ({ base, quote, type }: CoinLaunch): Listed => ({
  market: marketTypeOf(/^future$/i.test(type) ? 'FUTURES' : type),
  symbol: (base + quote).toUpperCase(),
});

export const readLaunches: Reader<readonly CoinLaunch[]> = (value) =>
  Array.isArray(value)
    ? lenientList(readLaunch)(value).filter(({ base, quote }) => base && quote)
    : [];
