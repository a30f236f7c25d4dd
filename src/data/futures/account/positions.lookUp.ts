import { defineLookUp, type LookUpResult, titleWith } from '@/data/sending';
import { isSameAmount, toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { formatCoinAmount } from '@/lib/numbers';
import { dispatchDeepLink } from '@/navigation';
import { serverNowMs } from '@/net/http';
import { l10nTranslate } from '@/texts';
import type { FuturesPosition } from './FuturesPosition';
import { positionList } from './positions';
import { type ShownSize, separatePositionText, sizeText, toShownSize } from './shownSize';

export const openPositionsPage = () => dispatchDeepLink('main/futures');

/**
 * Contract and side of a merged position. Only one such position can exist at a time, so any that
 * exists after the closing is a new one.
 */
export type ContractAndSide = Pick<FuturesPosition, 'symbol' | 'orderSide'>;

/**
 * Returns whether the positions with these IDs are closed. `place` is the contract and side of the
 * closed position. If there is a new position there, returns a different message instead: otherwise
 * the user would think that they hold nothing there.
 */
export function checkClosed(
  openPositions: readonly FuturesPosition[],
  ids: readonly string[],
  place?: ContractAndSide,
): LookUpResult {
  if (openPositions.some(({ id }) => ids.includes(id))) return false;
  const hasNewPosition = openPositions.some(
    ({ symbol, orderSide, mergeSplitMode }) =>
      mergeSplitMode === 'merged' && symbol === place?.symbol && orderSide === place.orderSide,
  );
  return hasNewPosition ? { deviationText: l10nTranslate('trade_positionNotExists') } : true;
}

/**
 * Details of a position that is being closed, for the title and to find out later whether it was
 * liquidated.
 */
export interface ShownPosition {
  readonly symbol: string;
  readonly contractId?: number;
  readonly isLong: boolean;
  readonly size?: ShownSize | undefined;
  /**
   * Exchange time at which the position was last received. It may have been liquidated after that,
   * while the user was reading the confirmation dialog.
   */
  readonly receivedAt?: number;
}

export const toShownPosition = (position: FuturesPosition): ShownPosition => ({
  symbol: position.symbol,
  contractId: position.contractId,
  isLong: position.orderSide === 'BUY',
  size: toShownSize(position.symbol, position.positionVolume),
  receivedAt: position.receivedAt + serverNowMs() - Date.now(),
});

/** Formats "Close long BTCUSDT (0.4 BTC)". */
export function closingTitle({ shown }: { readonly shown?: ShownPosition | undefined }): string {
  if (!shown) return l10nTranslate('sending_closing');
  const { symbol, isLong, size } = shown;
  const actionText = l10nTranslate(isLong ? 'trade_closeLong' : 'trade_closeShort');
  return titleWith(`${actionText} ${symbol}`, sizeText(size));
}

interface MarginChange {
  readonly positionId: string;
  readonly symbol: string;
  /** Margin before the change, and the amount to add. A negative amount is removed. */
  readonly before: string;
  readonly amount: string;
  /**
   * Volume of the position at the time of the tap, in contracts. Undefined if an earlier app
   * version stored the attempt.
   */
  readonly volume?: string | null;
  /**
   * Margin coin, and the size of a separate position. Earlier app versions stored only the coin.
   */
  readonly shown?: string | { readonly coin: string; readonly position?: ShownSize | undefined };
}

/** Formats "Add margin BTCUSDT (100 USDT)". */
function marginTitle({ symbol, amount, shown }: MarginChange): string {
  const change = toDecimalOrZero(amount);
  const actionText = l10nTranslate(change.lt(0) ? 'trade_reduceMargin' : 'trade_addMargin');
  const { coin, position } = typeof shown === 'object' ? shown : { coin: shown };
  return titleWith(
    `${actionText} ${symbol}`,
    formatCoinAmount(change.abs(), coin),
    separatePositionText(position),
  );
}

/**
 * Range in which the margin may have changed, relative to the requested amount. The exchange may
 * move slightly less than requested, and funding fees change the margin too. A change outside this
 * range has another cause.
 */
const ACCEPTED_RATIO = { min: 0.5, max: 1.5 };

export const marginChangeLookUp = defineLookUp('positionMargin', {
  title: marginTitle,
  openRecords: openPositionsPage,
  async find({ positionId, before, amount, volume }) {
    const positions = await positionList.loadOrThrow();
    const position = positions.find(({ id }) => id === positionId);
    const margin = tryParseDecimal(position?.openAmount);
    const requestedAmount = toDecimalOrZero(amount);
    if (!position || margin === null || requestedAmount.isZero()) return false;
    // Adding to the position or closing a part of it also changes the margin, so the margin no
    // longer shows whether the action went through.
    if (volume !== undefined && !isSameAmount(position.positionVolume, volume)) {
      throw new Error('The position has changed in the meantime');
    }
    const ratio = margin.minus(before).dividedBy(requestedAmount);
    return ratio.gte(ACCEPTED_RATIO.min) && ratio.lte(ACCEPTED_RATIO.max);
  },
});
