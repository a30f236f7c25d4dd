import { lookUp, type Seen, titleWith } from '@/data/sending';
import { isSameAmount, toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { formatSum } from '@/lib/numbers';
import { dispatchDeepLink } from '@/navigation';
import { serverNowMs } from '@/net/http';
import { l10nTranslate } from '@/texts';
import type { FuturesPosition } from './FuturesPosition';
import { positionList } from './positions';
import { type ShownSize, separateText, sizeOf, sizeText } from './shownSize';

export const openPositions = () => dispatchDeepLink('main/futures');

/** Of a position beside which no other can lie: one that is there afterwards was opened anew. */
export type Place = Pick<FuturesPosition, 'symbol' | 'orderSide'>;

/** Whether these are closed; who still has a position in the same place isn't told that he is out. */
export function seenClosed(
  left: readonly FuturesPosition[],
  ids: readonly string[],
  place?: Place,
): Seen {
  if (left.some(({ id }) => ids.includes(id))) return false;
  const isOpenAnew = left.some(
    ({ symbol, orderSide, mergeSplitMode }) =>
      mergeSplitMode === 'merged' && symbol === place?.symbol && orderSide === place.orderSide,
  );
  return isOpenAnew ? { instead: l10nTranslate('trade_positionNotExists') } : true;
}

/** The only one that is closed, as its title names it. */
export interface ShownPosition {
  readonly symbol: string;
  readonly contractId?: number;
  readonly isLong: boolean;
  readonly size?: ShownSize | undefined;
  /** When it was last heard of, by the exchange's clock: it may have ended while its user read a question. */
  readonly heardAt?: number;
}

export const shownPosition = (position: FuturesPosition): ShownPosition => ({
  symbol: position.symbol,
  contractId: position.contractId,
  isLong: position.orderSide === 'BUY',
  size: sizeOf(position.symbol, position.positionVolume),
  heardAt: position.heardAt + serverNowMs() - Date.now(),
});

/** "Close long BTCUSDT (0.4 BTC)" */
export function closingTitle({ shown }: { readonly shown?: ShownPosition | undefined }): string {
  if (!shown) return l10nTranslate('sending_closing');
  const { symbol, isLong, size } = shown;
  const word = l10nTranslate(isLong ? 'trade_closeLong' : 'trade_closeShort');
  return titleWith(`${word} ${symbol}`, sizeText(size));
}

interface Moved {
  readonly positionId: string;
  readonly symbol: string;
  /** The margin before, and what was to be added; below 0 it was taken out. */
  readonly before: string;
  readonly amount: string;
  /** In contracts, at the tap; an earlier version hasn't written it down. */
  readonly volume?: string | null;
  /** The coin that it is in; an earlier version has written down nothing else. */
  readonly shown?: string | { readonly coin: string; readonly position?: ShownSize | undefined };
}

/** "Add margin BTCUSDT (100 USDT)" */
function marginTitle({ symbol, amount, shown }: Moved): string {
  const moved = toDecimalOrZero(amount);
  const word = l10nTranslate(moved.lt(0) ? 'trade_reduceMargin' : 'trade_addMargin');
  const { coin, position } = typeof shown === 'object' ? shown : { coin: shown };
  return titleWith(`${word} ${symbol}`, formatSum(moved.abs(), coin), separateText(position));
}

/**
 * The exchange may take slightly less than was asked for, and funding moves the margin too. Further away
 * something else has moved it.
 */
const NEARLY = { least: 0.5, most: 1.5 };

export const findMovedMargin = lookUp('positionMargin', {
  title: marginTitle,
  openRecords: openPositions,
  async find({ positionId, before, amount, volume }) {
    const positions = await positionList.loadOrThrow();
    const now = positions.find(({ id }) => id === positionId);
    const margin = tryParseDecimal(now?.openAmount);
    const wanted = toDecimalOrZero(amount);
    if (!now || margin === null || wanted.isZero()) return false;
    // A part that was closed, or added, has moved the margin, too.
    if (volume !== undefined && !isSameAmount(now.positionVolume, volume)) {
      throw new Error('the position has changed');
    }
    const part = margin.minus(before).dividedBy(wanted);
    return part.gte(NEARLY.least) && part.lte(NEARLY.most);
  },
});
