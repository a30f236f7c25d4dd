import {
  contractIdOf,
  type FuturesPosition,
  type MarginAccount,
  readMarginMode,
} from '@/data/futures/account';
import { COPIED_RATES } from '@/lib/copying';
import { tryParseDecimal } from '@/lib/decimal';
import { sumOf, whenKnown } from '@/lib/futures';
import {
  decimalOrNull,
  decimalOrZero,
  decimalText,
  integerOrNull,
  oneOf,
  optional,
  orElse,
  type Reader,
  record,
  textForm,
  textOrEmpty,
} from '@/lib/read';
import { withinTime } from '@/lib/withinTime';
import { askAll, askIfAny } from '../recordPages';
import type { CopySettings } from './CopySettings';

/** Copies trade in USDT only. */
const COIN = 'USDT';

const readOpen = record({
  positionId: textForm,
  contractId: integerOrNull,
  symbol: textOrEmpty,
  /** "BUY" for a long position. */
  side: oneOf('BUY', 'SELL'),
  positionType: optional(readMarginMode),
  leverage: integerOrNull,
  volume: decimalOrNull,
  openAvgPrice: decimalOrNull,
  positionMargin: decimalOrNull,
  /** The mark price when it was sent. */
  tagPrice: decimalOrNull,
  unrealizedPnl: decimalOrNull,
  unrealizedRoi: decimalOrNull,
  /** 0 for never. */
  reducePrice: decimalOrZero,
  keepRate: orElse(decimalText, COPIED_RATES.keepRate.toString()),
  maxFeeRate: orElse(decimalText, COPIED_RATES.maxFeeRate.toString()),
});

/** A copied position is one of futures, in an account of its own. */
const readCopyPosition: Reader<FuturesPosition> = (value) => {
  const position = readOpen(value);
  const symbol = position.symbol.replaceAll('-', '');
  return {
    heardAt: Date.now(),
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

const positionsOf = (leaderUid: string) =>
  ({
    path: '/follow/follower/contract/current/position',
    method: 'GET',
    params: { leaderUid },
    size: 100,
    read: readCopyPosition,
  }) as const;

/** All positions that copying a lead trader has opened, as they are now. */
export const askCopyPositions = (leaderUid: string, signal?: AbortSignal) =>
  askAll(positionsOf(leaderUid), signal);

/** Longer than this nobody waits between a tap and what it does. */
export const SOON_MS = 1500;

/** Whether ending a copy sells nothing. Where nobody knows of any positions, there may be some. */
export const holdsNothing = (leaderUid: string): Promise<boolean> =>
  withinTime(askIfAny(positionsOf(leaderUid)), SOON_MS).then(
    (isAny) => !isAny,
    () => false,
  );

/** What the positions of a copy stand on: its own money alone. */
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
    balance: whenKnown({ balance, isolated }, (known) => known.balance.minus(known.isolated)),
    positions,
  };
}
