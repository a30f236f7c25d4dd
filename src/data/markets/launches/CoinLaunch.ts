import { type Listed, marketTypeOf } from '@/data/markets';
import { readMoment } from '@/lib/dates';
import { flag, lenientList, optional, type Reader, record, text } from '@/lib/read';

const readLaunch = record({
  base: optional(text, ''),
  quote: optional(text, ''),
  openTime: readMoment,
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
