import {
  contractIdOf,
  type FuturesPosition,
  type MarginAccount,
  readMarginMode,
} from '@/data/futures/account';
import { DEFAULT_COPY_RATES } from '@/lib/copying';
import { tryParseDecimal } from '@/lib/decimal';
import { sumOf, whenKnown } from '@/lib/futures';
import {
  decimalOrNull,
  decimalText,
  decimalZeroIfMissing,
  integerOrNull,
  oneOf,
  optional,
  orElse,
  type Reader,
  record,
  scalarText,
  textOrEmpty,
} from '@/lib/read';
import { withTimeout } from '@/lib/withTimeout';
import { fetchAllRecords, fetchHasRecords } from '../recordPages';
import type { CopySettings } from './CopySettings';

/** All copies use this margin coin. */
const COIN = 'USDT';

const readOpen = record({
  positionId: scalarText,
  contractId: integerOrNull,
  symbol: textOrEmpty,
  /** "BUY" for a long position. */
  side: oneOf('BUY', 'SELL'),
  positionType: optional(readMarginMode),
  leverage: integerOrNull,
  volume: decimalOrNull,
  openAvgPrice: decimalOrNull,
  positionMargin: decimalOrNull,
  /** Mark price at the time of the response. */
  tagPrice: decimalOrNull,
  unrealizedPnl: decimalOrNull,
  unrealizedRoi: decimalOrNull,
  /** Liquidation price; 0 if the position can't be liquidated. */
  reducePrice: decimalZeroIfMissing,
  /** Maintenance margin rate. */
  keepRate: orElse(decimalText, DEFAULT_COPY_RATES.keepRate.toString()),
  maxFeeRate: orElse(decimalText, DEFAULT_COPY_RATES.maxFeeRate.toString()),
});

/**
 * Converts a copied position to the format of the user's other futures positions. It belongs to a
 * separate account.
 */
const readCopyPosition: Reader<FuturesPosition> = (value) => {
  const position = readOpen(value);
  const symbol = position.symbol.replaceAll('-', '');
  return {
    receivedAt: Date.now(),
    id: position.positionId,
    contractId: position.contractId || contractIdOf(symbol),
    symbol,
    marginCoin: COIN,
    orderSide: position.side,
    positionType: position.positionType,
    mergeSplitMode: 'merged',
    leverageLevel: position.leverage,
    positionVolume: position.volume,
    canCloseVolume: position.volume,
    openAvgPrice: position.openAvgPrice,
    indexPrice: position.tagPrice,
    reducePrice: position.reducePrice,
    openAmount: position.positionMargin,
    keepRate: position.keepRate,
    maxFeeRate: position.maxFeeRate,
    unRealizedAmount: position.unrealizedPnl,
    returnRate: position.unrealizedRoi,
    closeProfit: null,
    tradeFee: null,
    capitalFee: null,
    profitRealizedAmount: null,
    adlLevel: null,
    triggerMinPrice: null,
    triggerMaxPrice: null,
  };
};

const positionsSource = (leaderUid: string) =>
  ({
    path: '/follow/follower/contract/current/position',
    method: 'GET',
    params: { leaderUid },
    size: 100,
    read: readCopyPosition,
  }) as const;

/** Returns all open positions from copying a lead trader. */
export const fetchCopyPositions = (leaderUid: string, signal?: AbortSignal) =>
  fetchAllRecords(positionsSource(leaderUid), signal);

/** Maximum time in milliseconds to delay the effect of a tap. */
export const MAX_TAP_DELAY_MS = 1500;

/**
 * Returns whether a copy has no open positions, so that ending it sells nothing. Returns false if
 * this can't be found out in time.
 */
export const hasNoOpenPositions = (leaderUid: string): Promise<boolean> =>
  withTimeout(fetchHasRecords(positionsSource(leaderUid)), MAX_TAP_DELAY_MS).then(
    (hasPositions) => !hasPositions,
    () => false,
  );

/** Returns the money that backs the positions of a copy: only that of the copy itself. */
export function marginAccountOf(
  settings: CopySettings | null,
  positions: readonly FuturesPosition[],
): MarginAccount {
  const balance = tryParseDecimal(settings?.subAccountBalance);
  const isolated = sumOf(
    positions.filter(({ positionType }) => positionType !== 'cross'),
    ({ openAmount }) => tryParseDecimal(openAmount),
  );
  return {
    balance: whenKnown({ balance, isolated }, (amounts) => amounts.balance.minus(amounts.isolated)),
    positions,
  };
}
