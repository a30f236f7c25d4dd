import { toDecimalOrZero } from '@/lib/decimal';
import type { MarketType } from '../MarketType';
import { symbolOfSentName } from '../marketSources';
import type { ContractRecord, SpotRecord } from './records';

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
  /** Decimals of a price; undefined where the exchange names none: prices are shown as they were sent. */
  readonly pricePrecision: number | undefined;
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

const stepsOf = (listed: readonly string[], usual: string) => {
  const steps = listed.filter((step) => Number(step) > 0);
  return steps.length > 0 ? steps : [usual];
};

/** Of a contract about which the exchange says no more than its name and size. */
const USUAL_PLACES = 2;
/** Of a pair that comes without. */
const USUAL_QUANTITY_PLACES = 4;

export const spotSymbol = (pair: SpotRecord, quote: string): MarketSymbol<'spot'> => ({
  market: 'spot',
  symbol: symbolOfSentName(pair.symbol),
  base: pair.name.split('/', 1)[0] ?? '',
  quote,
  pricePrecision: pair.price ?? undefined,
  quantityPrecision: pair.volume ?? USUAL_QUANTITY_PLACES,
  depthSteps: stepsOf(pair.depth.split(','), '0.01'),
  multiplier: '1',
  openTime: pair.openTime,
  isNew: pair.newTag === 1,
  pinnedTag: pair.pinnedTag,
  sort: pair.sort,
  record: pair,
});

export function contractSymbol(contract: ContractRecord): MarketSymbol<'future'> {
  const { symbol, base, quote, sort, coinResultVo: limits } = contract;
  const multiplier = toDecimalOrZero(contract.multiplier).toFixed();
  return {
    market: 'future',
    symbol: symbol.toUpperCase(),
    base,
    // Also the name of the tab that it stands in.
    quote: quote.toUpperCase(),
    pricePrecision: limits ? (limits.symbolPricePrecision ?? undefined) : USUAL_PLACES,
    // A contract can't be split.
    quantityPrecision: multiplier.split('.')[1]?.length ?? 0,
    depthSteps: stepsOf(limits?.depthList ?? [], '1'),
    multiplier,
    openTime: limits?.openTime ?? 0,
    isNew: limits?.newTag === 1,
    pinnedTag: limits?.pinnedTag ?? 0,
    sort,
    record: contract,
  };
}
