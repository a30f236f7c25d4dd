import type { MarketType } from '../MarketType';
import type { ContractRecord } from './ContractRecord';
import type { SpotRecord } from './SpotRecord';

interface Records {
  spot: SpotRecord;
  future: ContractRecord;
}

/** A spot pair or a futures contract: what is the same for both, and its own record. */
export interface MarketSymbol<Market extends MarketType = MarketType> {
  readonly market: Market;
  /** Upper case without a separator: BTCUSDT. */
  readonly symbol: string;
  readonly base: string;
  readonly quote: string;
  readonly pricePrecision: number;
  /** Decimals of a quantity in coins. */
  readonly quantityPrecision: number;
  /** The steps by which the order book can be merged. */
  readonly depthSteps: readonly string[];
  /** Coins in one unit of volume: 1 for a spot pair. */
  readonly multiplier: string;
  /** Trading begins here, in milliseconds; 0 for one that has always been open. */
  readonly openTime: number;
  readonly isNew: boolean;
  /** Above the others in every list, the larger the higher. */
  readonly pinnedTag: number;
  readonly sort: number;
  readonly record: Records[Market];
}

export const DEFAULT_PRICE_PRECISION = 2;
const DEFAULT_STEPS = ['0.01'];

const stepsOf = (listed: readonly string[] = []) => {
  const steps = listed.filter(Boolean);
  return steps.length > 0 ? steps : DEFAULT_STEPS;
};

export const spotSymbol = (record: SpotRecord, quote: string): MarketSymbol<'spot'> => ({
  market: 'spot',
  symbol: record.symbol.toUpperCase(),
  base: record.name.split('/', 1)[0] ?? '',
  quote,
  pricePrecision: record.price,
  quantityPrecision: record.volume,
  depthSteps: stepsOf(record.depth.split(',')),
  multiplier: '1',
  openTime: record.openTime,
  isNew: record.newTag === 1,
  pinnedTag: record.pinnedTag,
  sort: record.sort,
  record,
});

export function contractSymbol(record: ContractRecord): MarketSymbol<'future'> {
  const { symbol, base, quote, multiplier, sort, coinResultVo: limits } = record;
  return {
    market: 'future',
    symbol: symbol.toUpperCase(),
    base,
    quote,
    pricePrecision: limits?.symbolPricePrecision ?? DEFAULT_PRICE_PRECISION,
    // A contract can't be split.
    quantityPrecision: multiplier.split('.')[1]?.length ?? 0,
    depthSteps: stepsOf(limits?.depthList),
    multiplier,
    openTime: limits ? Date.parse(limits.openTime) : 0,
    isNew: limits?.newTag === 1,
    pinnedTag: limits?.pinnedTag ?? 0,
    sort,
    record,
  };
}
