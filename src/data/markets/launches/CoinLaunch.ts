import type { Listed } from '@/data/markets';
import { readMoment } from '@/lib/dates';
import { flagOrFalse, lenientList, orElse, type Reader, record, textOrEmpty } from '@/lib/read';

const readNames = record({
  base: textOrEmpty,
  quote: textOrEmpty,
  symbol: textOrEmpty,
  contractName: textOrEmpty,
});

/** By its two coins, or else by the one name that it has: "BTC/USDT", "E-BTC-USDT". */
const symbolIn: Reader<string> = (value) => {
  const { base, quote, symbol, contractName } = readNames(value);
  const name = base && quote ? base + quote : symbol || contractName;
  return name.toUpperCase().replace(/^E[_-]|[/_-]/g, '');
};

const readFields = record({
  /** 0 where nobody says. */
  openTime: orElse(readMoment, 0),
  isLaunched: flagOrFalse,
  newTag: flagOrFalse,
  mainCoin: flagOrFalse,
  type: (value) => textOrEmpty(value) || 'SPOT',
});

const readLaunch = (value: unknown) => ({ symbol: symbolIn(value), ...readFields(value) });

/** A coin that the exchange presents: a large one, or one that opens soon or has just opened. */
export type CoinLaunch = ReturnType<typeof readLaunch>;

/** Contracts go by several names. */
export const listedOf = ({ symbol, type }: CoinLaunch): Listed => ({
  market: /^spot$/i.test(type) ? 'spot' : 'future',
  symbol,
});

export const readLaunches: Reader<readonly CoinLaunch[]> = (value) =>
  lenientList(readLaunch)(value).filter(({ symbol }) => symbol);
