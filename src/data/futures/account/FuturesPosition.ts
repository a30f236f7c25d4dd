import { findSymbol, loadedSymbols, type MarketSymbol } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import type { Holding, Side } from '@/lib/futures';
import {
  decimalOrNull,
  decimalZeroIfMissing,
  integerOrNull,
  integerZeroIfMissing,
  oneOf,
  optional,
  type Reader,
  record,
  scalarText,
  textOrEmpty,
} from '@/lib/read';

export type MarginMode = 'cross' | 'isolated';
/** Whether a new order adds to the existing position on its side, or opens a separate one. */
export type PositionSplitMode = 'merged' | 'separate';

/** Open position, with the exchange's field names. Amounts are decimal strings, null if unknown. */
export interface FuturesPosition {
  /** Device time at which the position and its prices were received, in milliseconds. */
  readonly receivedAt: number;
  readonly id: string;
  /** 0 if the contract is unknown. */
  readonly contractId: number;
  /** Contract without a separator: BTCUSDT. */
  readonly symbol: string;
  readonly marginCoin: string;
  /** `BUY` for a long position. */
  readonly orderSide: 'BUY' | 'SELL';
  readonly positionType: MarginMode | null;
  readonly mergeSplitMode: PositionSplitMode;
  readonly leverageLevel: number | null;
  /** In contracts. */
  readonly positionVolume: string | null;
  readonly canCloseVolume: string | null;
  readonly openAvgPrice: string | null;
  /** Mark price at the time when the exchange sent the position. */
  readonly indexPrice: string | null;
  /** Liquidation price. "0" if the position can't be liquidated. */
  readonly reducePrice: string | null;
  /** Margin of the position. */
  readonly openAmount: string | null;
  /** Maintenance margin rate. */
  readonly keepRate: string | null;
  readonly maxFeeRate: string | null;
  readonly unRealizedAmount: string | null;
  /** Unrealised profit as a fraction of the margin. */
  readonly returnRate: string | null;
  /** Profit of the part of the position that was closed, without fees. */
  readonly closeProfit: string | null;
  /** Fees that the user has paid are negative. */
  readonly tradeFee: string | null;
  /** Funding fees. */
  readonly capitalFee: string | null;
  /** Realised profit, including all fees. */
  readonly profitRealizedAmount: string | null;
  /**
   * Rank in the auto-deleveraging queue, from 1 to 5. If other traders can't cover their losses,
   * positions with a high rank are reduced first. 0 if the exchange doesn't send it.
   */
  readonly adlLevel: number | null;
  /**
   * Trigger prices of the nearest take profit or stop loss above the market price
   * (`triggerMinPrice`) and below it (`triggerMaxPrice`).
   */
  readonly triggerMinPrice: string | null;
  readonly triggerMaxPrice: string | null;
}

/** Position with all fields that requests about it must contain. */
export interface CompletePosition extends FuturesPosition {
  readonly positionType: MarginMode;
  readonly leverageLevel: number;
  readonly positionVolume: string;
}

export const isCompletePosition = (position: FuturesPosition): position is CompletePosition =>
  position.contractId !== 0 &&
  position.positionType !== null &&
  position.leverageLevel !== null &&
  position.positionVolume !== null;

/** 1 means cross margin, every other value isolated margin. */
export const readMarginMode: Reader<MarginMode> = (value) =>
  Number(value) === 1 ? 'cross' : 'isolated';
/** Returns the margin mode's code for requests. */
export const marginModeCode = (mode: MarginMode) => (mode === 'cross' ? 1 : 2);
export const readSplitMode: Reader<PositionSplitMode> = (value) =>
  Number(value) === 1 ? 'merged' : 'separate';

/** In orders and records, only 2 means separate. In positions, every value except 1 does. */
export const readOrderSplitMode: Reader<PositionSplitMode> = (value) =>
  Number(value) === 2 ? 'separate' : 'merged';

const readFields = record({
  id: scalarText,
  contractId: integerOrNull,
  contractOtherName: textOrEmpty,
  symbol: textOrEmpty,
  orderSide: oneOf('BUY', 'SELL'),
  positionType: optional(readMarginMode),
  mergeSplitMode: readSplitMode,
  leverageLevel: integerOrNull,
  positionVolume: decimalOrNull,
  canCloseVolume: decimalZeroIfMissing,
  openAvgPrice: decimalOrNull,
  indexPrice: decimalOrNull,
  reducePrice: decimalZeroIfMissing,
  openAmount: decimalOrNull,
  keepRate: decimalOrNull,
  maxFeeRate: decimalOrNull,
  unRealizedAmount: decimalZeroIfMissing,
  returnRate: decimalOrNull,
  closeProfit: decimalZeroIfMissing,
  tradeFee: decimalZeroIfMissing,
  capitalFee: decimalZeroIfMissing,
  profitRealizedAmount: decimalZeroIfMissing,
  adlLevel: integerZeroIfMissing,
  triggerMinPrice: decimalOrNull,
  triggerMaxPrice: decimalOrNull,
});

/**
 * Returns the ID of a contract, for records that contain only its symbol. 0 if the contract isn't
 * known.
 */
export const contractIdOf = (symbol: string): number =>
  findSymbol('future', symbol)?.record.id ?? 0;

export const symbolOfContract = (contractId: number): string =>
  [...loadedSymbols('future').values()].find(({ record }) => record.id === contractId)?.symbol ??
  '';

export const readFuturesPosition: Reader<FuturesPosition> = (value) => {
  const { contractOtherName, symbol: pair, contractId, ...position } = readFields(value);
  const symbol = contractOtherName || pair.replaceAll('-', '');
  return {
    ...position,
    receivedAt: Date.now(),
    contractId: contractId || contractIdOf(symbol),
    symbol,
    marginCoin: pair.split('-').at(-1) ?? '',
  };
};

export const sideOf = ({ orderSide }: Pick<FuturesPosition, 'orderSide'>): Side =>
  orderSide === 'BUY' ? 'long' : 'short';

/**
 * Converts a position for the formulas in `@/lib/futures`. Its quantity is unknown without the
 * contract.
 */
export function holdingOf(
  position: FuturesPosition,
  contract: MarketSymbol<'future'> | undefined,
): Holding {
  return {
    side: sideOf(position),
    quantity: contract
      ? tryParseDecimal(position.positionVolume)?.times(contract.multiplier)
      : null,
    entryPrice: tryParseDecimal(position.openAvgPrice),
    margin: tryParseDecimal(position.openAmount),
    keepRate: tryParseDecimal(position.keepRate),
    maxFeeRate: tryParseDecimal(position.maxFeeRate),
    marginRate: tryParseDecimal(contract?.record.marginRate),
    inverse: contract?.record.contractSide === 0,
  };
}
