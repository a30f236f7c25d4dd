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

const usuallyInteger = (fallback: number) => orElse(integer, fallback);

const readFields = record({
  marginModel: (value) => readMarginMode(integer(value)),
  mergeSplitFlag: optional((value) => readSplitMode(integerOrFlag(value)), 'merged'),
  positionModel: integer,
  nowLevel: integer,
  sellNowLevel: usuallyInteger(0),
  minLevel: usuallyInteger(0),
  maxLevel: usuallyInteger(0),
  leverCeiling: orElse(lenientDictionary(decimalText), {}),
  expireTime: usuallyInteger(14),
});

export const positionModeOf = (code: number): PositionMode => (code === 1 ? 'oneWay' : 'hedge');

const clamp = (value: number, least: number, most: number) =>
  Math.max(least, Math.min(value, most));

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
    const sent = readFields(value);
    const most = sent.maxLevel || maxContractLeverage(contract);
    const maxLevel = Math.min(most, contract.record.maxLever ?? most);
    const minLevel = sent.minLevel || contract.record.minLever || 1;
    const within = (level: number) => clamp(level, minLevel, maxLevel);
    return {
      ...sent,
      positionModel: positionModeOf(sent.positionModel),
      minLevel,
      maxLevel,
      nowLevel: within(sent.nowLevel),
      // 0 or missing if short positions have the same leverage as long ones.
      sellNowLevel: within(sent.sellNowLevel || sent.nowLevel),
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
    ([level, most]) => [Number(level), new Decimal(most)] as const,
  );
  return maxPositionAt(new Map(ceilings), leverageOf(config, side));
}

/** Displayed if there is no limit. */
const NO_CEILING = new Decimal(999_999_999);

/** Returns the maximum number of coins that a side may hold at any given leverage, for display. */
export const positionLimitAtLeverage = (
  config: FuturesUserConfig,
  side: Side,
  leverage: number,
): Decimal =>
  positionLimitOf({ ...config, nowLevel: leverage, sellNowLevel: leverage }, side) ?? NO_CEILING;
