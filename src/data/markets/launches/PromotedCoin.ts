import type { SymbolRef } from '@/data/markets';
import { readDateTime } from '@/lib/dates';
import { flagOrFalse, lenientList, orElse, type Reader, record, textOrEmpty } from '@/lib/read';

const readNames = record({
  base: textOrEmpty,
  quote: textOrEmpty,
  symbol: textOrEmpty,
  contractName: textOrEmpty,
});

/**
 * Returns the symbol, such as "BTCUSDT", from the two coins in the record, or else from its name,
 * such as "BTC/USDT" or "E-BTC-USDT".
 */
const symbolIn: Reader<string> = (value) => {
  const { base, quote, symbol, contractName } = readNames(value);
  const name = base && quote ? base + quote : symbol || contractName;
  return name.toUpperCase().replace(/^E[_-]|[/_-]/g, '');
};

const readFields = record({
  /** 0 if unknown. */
  openTime: orElse(readDateTime, 0),
  isLaunched: flagOrFalse,
  newTag: flagOrFalse,
  mainCoin: flagOrFalse,
  type: (value) => textOrEmpty(value) || 'SPOT',
});

const readPromotedCoin = (value: unknown) => ({ symbol: symbolIn(value), ...readFields(value) });

/**
 * Coin that the exchange promotes: a major one, or one that opens soon or has just opened for
 * trading.
 */
export type PromotedCoin = ReturnType<typeof readPromotedCoin>;

/** Everything but "SPOT" is a contract, for which the exchange uses several types. */
export const symbolRefOf = ({ symbol, type }: PromotedCoin): SymbolRef => ({
  market: /^spot$/i.test(type) ? 'spot' : 'future',
  symbol,
});

export const readPromotedCoins: Reader<readonly PromotedCoin[]> = (value) =>
  lenientList(readPromotedCoin)(value).filter(({ symbol }) => symbol);
