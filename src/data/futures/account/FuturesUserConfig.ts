import type { MarketSymbol } from '@/data/markets';
import { Decimal } from '@/lib/decimal';
import { ceilingAt, type Figure, type Side } from '@/lib/futures';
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

/** How the user trades one contract. */
export interface FuturesUserConfig {
  readonly marginModel: MarginMode;
  readonly mergeSplitFlag: PositionSplitMode;
  readonly positionModel: PositionMode;
  /** Leverage of long and of short positions, and its bounds. */
  readonly nowLevel: number;
  readonly sellNowLevel: number;
  readonly minLevel: number;
  readonly maxLevel: number;
  /** The most coins that a side may hold, by leverage. */
  readonly leverCeiling: Readonly<Record<string, string>>;
  /** After so many days trigger orders expire. */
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

/** Where the exchange names no bound, the usual one. */
export const mostLeverageOf = ({ record }: MarketSymbol<'future'>): number => record.maxLever ?? 30;

/** Settings that can't be read are no settings: no order goes out with guessed ones. */
export const configReader =
  (contract: MarketSymbol<'future'>): Reader<FuturesUserConfig> =>
  (value) => {
    const sent = readFields(value);
    const most = sent.maxLevel || mostLeverageOf(contract);
    const maxLevel = Math.min(most, contract.record.maxLever ?? most);
    const minLevel = sent.minLevel || contract.record.minLever || 1;
    const within = (level: number) => clamp(level, minLevel, maxLevel);
    return {
      ...sent,
      positionModel: positionModeOf(sent.positionModel),
      minLevel,
      maxLevel,
      nowLevel: within(sent.nowLevel),
      // 0 is how the streams say "as the long side".
      sellNowLevel: within(sent.sellNowLevel || sent.nowLevel),
    };
  };

export const leverageOf = (config: FuturesUserConfig, side: Side): number =>
  side === 'long' ? config.nowLevel : config.sellNowLevel;

/** The most coins at a side's leverage; null where the exchange sets no bound. */
export function ceilingOf(config: FuturesUserConfig, side: Side): Figure {
  const ceilings = Object.entries(config.leverCeiling).map(
    ([level, most]) => [Number(level), new Decimal(most)] as const,
  );
  return ceilingAt(new Map(ceilings), leverageOf(config, side));
}

/** How the exchange writes that a side may hold any amount. */
const NO_CEILING = new Decimal(999_999_999);

/** The same for the user's eyes, at any leverage. */
export const ceilingAtLeverage = (
  config: FuturesUserConfig,
  side: Side,
  leverage: number,
): Decimal =>
  ceilingOf({ ...config, nowLevel: leverage, sellNowLevel: leverage }, side) ?? NO_CEILING;
