import { toDecimalOrZero } from '@/lib/decimal';
import type { MarketType } from '../MarketType';
import { parseExchangeSymbol } from '../marketSources';
import type { ContractRecord, SpotRecord } from './symbolRecords';

interface Records {
  spot: SpotRecord;
  future: ContractRecord;
}

/** Spot pair or futures contract: the fields that both have, and the exchange's own record. */
export interface MarketSymbol<Market extends MarketType = MarketType> {
  readonly market: Market;
  /** In capitals and without a separator: "BTCUSDT". */
  readonly symbol: string;
  readonly base: string;
  readonly quote: string;
  /**
   * Number of decimals of a price. Undefined if the exchange specifies none: prices are then
   * displayed as sent.
   */
  readonly pricePrecision: number | undefined;
  /** Number of decimals of a quantity in coins. */
  readonly quantityPrecision: number;
  /** Price steps to which the order book can be merged. */
  readonly depthSteps: readonly string[];
  /** Number of coins per unit of volume: the contract size, or 1 for a spot pair. */
  readonly multiplier: string;
  /**
   * Time at which trading starts, in milliseconds. 0 if the exchange sends none: the symbol then
   * counts as open.
   */
  readonly openTime: number;
  readonly isNew: boolean;
  /** Symbols with a higher number are listed first. */
  readonly pinnedTag: number;
  readonly sort: number;
  readonly record: Records[Market];
}

const stepsOf = (listed: readonly string[], defaultStep: string) => {
  const steps = listed.filter((step) => Number(step) > 0);
  return steps.length > 0 ? steps : [defaultStep];
};

/** Price decimals of a contract for which the exchange sends only its name and size. */
const DEFAULT_PRICE_DECIMALS = 2;
/** Quantity decimals of a pair for which the exchange specifies none. */
const DEFAULT_QUANTITY_DECIMALS = 4;

export const toSpotSymbol = (pair: SpotRecord, quote: string): MarketSymbol<'spot'> => ({
  market: 'spot',
  symbol: parseExchangeSymbol(pair.symbol),
  base: pair.name.split('/', 1)[0] ?? '',
  quote,
  pricePrecision: pair.price ?? undefined,
  quantityPrecision: pair.volume ?? DEFAULT_QUANTITY_DECIMALS,
  depthSteps: stepsOf(pair.depth.split(','), '0.01'),
  multiplier: '1',
  openTime: pair.openTime,
  isNew: pair.newTag === 1,
  pinnedTag: pair.pinnedTag,
  sort: pair.sort,
  record: pair,
});

export function toContractSymbol(contract: ContractRecord): MarketSymbol<'future'> {
  const { symbol, base, quote, sort, coinResultVo: limits } = contract;
  const multiplier = toDecimalOrZero(contract.multiplier).toFixed();
  return {
    market: 'future',
    symbol: symbol.toUpperCase(),
    base,
    // Must equal the name of the market tab, which is in capitals.
    quote: quote.toUpperCase(),
    pricePrecision: limits ? (limits.symbolPricePrecision ?? undefined) : DEFAULT_PRICE_DECIMALS,
    // Contracts can't be split, so a quantity has the decimals of one contract.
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
