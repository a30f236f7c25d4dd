import { findSymbol, knownSymbols, type MarketSymbol } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import type { Holding, Side } from '@/lib/futures';
import {
  decimalOrNull,
  decimalOrZero,
  integerOrNull,
  integerOrZero,
  oneOf,
  optional,
  type Reader,
  record,
  textForm,
  textOrEmpty,
} from '@/lib/read';

export type MarginMode = 'cross' | 'isolated';
/** Whether a new order adds to the position of its side or opens one of its own. */
export type PositionSplitMode = 'merged' | 'separate';

/** An open position, under the exchange's own names; amounts are decimal texts, null when not known. */
export interface FuturesPosition {
  /** When it was sent, by the phone's clock: its prices are as old. */
  readonly heardAt: number;
  readonly id: string;
  /** 0 where nobody knows. */
  readonly contractId: number;
  /** The contract without a separator: BTCUSDT. */
  readonly symbol: string;
  readonly marginCoin: string;
  /** "BUY" for a long position. */
  readonly orderSide: 'BUY' | 'SELL';
  readonly positionType: MarginMode | null;
  readonly mergeSplitMode: PositionSplitMode;
  readonly leverageLevel: number | null;
  /** In contracts. */
  readonly positionVolume: string | null;
  readonly canCloseVolume: string | null;
  readonly openAvgPrice: string | null;
  /** The mark price when it was sent. */
  readonly indexPrice: string | null;
  /** Where the position is liquidated; "0" for never. */
  readonly reducePrice: string | null;
  /** The margin that is in the position. */
  readonly openAmount: string | null;
  readonly keepRate: string | null;
  readonly maxFeeRate: string | null;
  readonly unRealizedAmount: string | null;
  readonly returnRate: string | null;
  readonly closeProfit: string | null;
  /** What was paid is negative. */
  readonly tradeFee: string | null;
  readonly capitalFee: string | null;
  readonly profitRealizedAmount: string | null;
  /** 1 to 5: how soon the position is reduced when others can't pay. */
  readonly adlLevel: number | null;
  /** The nearest target above the price, and the nearest below it. */
  readonly triggerMinPrice: string | null;
  readonly triggerMaxPrice: string | null;
}

/** One with all that a request about it has to name. */
export interface WholePosition extends FuturesPosition {
  readonly positionType: MarginMode;
  readonly leverageLevel: number;
  readonly positionVolume: string;
}

export const isWholePosition = (position: FuturesPosition): position is WholePosition =>
  position.contractId !== 0 &&
  position.positionType !== null &&
  position.leverageLevel !== null &&
  position.positionVolume !== null;

/** Of these codes 1 is the first mode, whatever else comes the other one. */
export const readMarginMode: Reader<MarginMode> = (value) =>
  Number(value) === 1 ? 'cross' : 'isolated';
/** As requests name it. */
export const codeOfMargin = (mode: MarginMode) => (mode === 'cross' ? 1 : 2);
export const readSplitMode: Reader<PositionSplitMode> = (value) =>
  Number(value) === 1 ? 'merged' : 'separate';

/** Orders and records have another rule: only 2 is separate. */
export const readOrderSplitMode: Reader<PositionSplitMode> = (value) =>
  Number(value) === 2 ? 'separate' : 'merged';

const readFields = record({
  id: textForm,
  contractId: integerOrNull,
  contractOtherName: textOrEmpty,
  symbol: textOrEmpty,
  orderSide: oneOf('BUY', 'SELL'),
  positionType: optional(readMarginMode),
  mergeSplitMode: readSplitMode,
  leverageLevel: integerOrNull,
  positionVolume: decimalOrNull,
  canCloseVolume: decimalOrZero,
  openAvgPrice: decimalOrNull,
  indexPrice: decimalOrNull,
  reducePrice: decimalOrZero,
  openAmount: decimalOrNull,
  keepRate: decimalOrNull,
  maxFeeRate: decimalOrNull,
  unRealizedAmount: decimalOrZero,
  returnRate: decimalOrNull,
  closeProfit: decimalOrZero,
  tradeFee: decimalOrZero,
  capitalFee: decimalOrZero,
  profitRealizedAmount: decimalOrZero,
  adlLevel: integerOrZero,
  triggerMinPrice: decimalOrNull,
  triggerMaxPrice: decimalOrNull,
});

/** For records that don't say it; 0 where the contract isn't known either. */
export const contractIdOf = (symbol: string): number =>
  findSymbol('future', symbol)?.record.id ?? 0;

export const symbolOf = (contractId: number): string =>
  [...knownSymbols('future').values()].find(({ record }) => record.id === contractId)?.symbol ?? '';

export const readFuturesPosition: Reader<FuturesPosition> = (value) => {
  const { contractOtherName, symbol: pair, contractId, ...position } = readFields(value);
  const symbol = contractOtherName || pair.replaceAll('-', '');
  return {
    ...position,
    heardAt: Date.now(),
    contractId: contractId || contractIdOf(symbol),
    symbol,
    marginCoin: pair.split('-').at(-1) ?? '',
  };
};

export const sideOf = ({ orderSide }: Pick<FuturesPosition, 'orderSide'>): Side =>
  orderSide === 'BUY' ? 'long' : 'short';

/** As the formulas see it. Without its contract nobody knows how much it holds. */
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
