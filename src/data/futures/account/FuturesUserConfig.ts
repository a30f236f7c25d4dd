import type { MarketSymbol } from '@/data/markets';
import { Decimal } from '@/lib/decimal';
import { maxPositionAt, type NullableDecimal, type Side } from '@/lib/futures';
import {
  decimalText,
  integer,
  integerOrFlag,
  lenientDictionary,
  optional,
  orElse,
  type Reader,
  record,
} from '@/lib/read';
import {
  type MarginMode,
  type PositionSplitMode,
  readMarginMode,
  readSplitMode,
} from './FuturesPosition';

export type PositionMode = 'oneWay' | 'hedge';

/** User's settings for trading one contract. */
export interface FuturesUserConfig {
  readonly marginModel: MarginMode;
  readonly mergeSplitFlag: PositionSplitMode;
  readonly positionModel: PositionMode;
  /**
   * Leverage of long positions (`nowLevel`) and short positions (`sellNowLevel`), and its limits.
   */
  readonly nowLevel: number;
  readonly sellNowLevel: number;
  readonly minLevel: number;
  readonly maxLevel: number;
  /** Maximum number of coins that a side may hold, by leverage. */
  readonly leverCeiling: Readonly<Record<string, string>>;
  /** Number of days after which trigger orders expire. */
  readonly expireTime: number;
}

const integerOr = (fallback: number) => orElse(integer, fallback);

const readFields = record({
  marginModel: (value) => readMarginMode(integer(value)),
  mergeSplitFlag: optional((value) => readSplitMode(integerOrFlag(value)), 'merged'),
  positionModel: integer,
  nowLevel: integer,
  sellNowLevel: integerOr(0),
  minLevel: integerOr(0),
  maxLevel: integerOr(0),
  leverCeiling: orElse(lenientDictionary(decimalText), {}),
  expireTime: integerOr(14),
});

export const positionModeOf = (code: number): PositionMode => (code === 1 ? 'oneWay' : 'hedge');

const clamp = (value: number, min: number, max: number) => Math.max(min, Math.min(value, max));

/** Returns the maximum leverage of a contract: 30 if the exchange doesn't send one. */
export const maxContractLeverage = ({ record }: MarketSymbol<'future'>): number =>
  record.maxLever ?? 30;

/**
 * Returns the reader of a contract's settings. It throws if they can't be read, so that no order is
 * sent with guessed settings.
 */
export const configReader =
  (contract: MarketSymbol<'future'>): Reader<FuturesUserConfig> =>
  (value) => {
    const fields = readFields(value);
    const userMax = fields.maxLevel || maxContractLeverage(contract);
    const maxLevel = Math.min(userMax, contract.record.maxLever ?? userMax);
    const minLevel = fields.minLevel || contract.record.minLever || 1;
    const within = (level: number) => clamp(level, minLevel, maxLevel);
    return {
      ...fields,
      positionModel: positionModeOf(fields.positionModel),
      minLevel,
      maxLevel,
      nowLevel: within(fields.nowLevel),
      // 0 or missing if short positions have the same leverage as long ones.
      sellNowLevel: within(fields.sellNowLevel || fields.nowLevel),
    };
  };

export const leverageOf = (config: FuturesUserConfig, side: Side): number =>
  side === 'long' ? config.nowLevel : config.sellNowLevel;

/**
 * Returns the maximum number of coins that a side may hold at its current leverage. Null if there
 * is no limit.
 */
export function positionLimitOf(config: FuturesUserConfig, side: Side): NullableDecimal {
  const ceilings = Object.entries(config.leverCeiling).map(
    ([level, maxCoins]) => [Number(level), new Decimal(maxCoins)] as const,
  );
  return maxPositionAt(new Map(ceilings), leverageOf(config, side));
}

/** Displayed if there is no limit. */
const NO_LIMIT = new Decimal(999_999_999);

/** Returns the maximum number of coins that a side may hold at any given leverage, for display. */
export const positionLimitAtLeverage = (
  config: FuturesUserConfig,
  side: Side,
  leverage: number,
): Decimal =>
  positionLimitOf({ ...config, nowLevel: leverage, sellNowLevel: leverage }, side) ?? NO_LIMIT;
