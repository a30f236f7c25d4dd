import {
  type ContractAndSide,
  checkClosed,
  closingTitle,
  contractIdOf,
  type FuturesPosition,
  openPositionsPage,
  positionList,
  type ShownPosition,
  toShownPosition,
  toShownSize,
} from '@/data/futures/account';
import { ENDED_EARLY_STATUSES, pollUntilRecorded } from '@/data/live';
import { defineLookUp, isCreatedWithin, titleWith } from '@/data/sending';
import type { DateRange } from '@/lib/dates';
import { isSameAmount } from '@/lib/decimal';
import { l10nTranslate } from '@/texts';
import { type FuturesOrder, OrderTypeCode } from './FuturesOrder';
import { fetchEndedOrders } from './futuresOrderHistoryQuery';

interface ClosedPositions {
  /** Positions that were open when the request was sent, as far as the app knew. */
  readonly ids: readonly string[];
  /** Contract and side of the closed position, unless it is a separate one or all were closed. */
  readonly place?: ContractAndSide;
  /**
   * The closed position, or a list if all were closed. Earlier app versions didn't store the list.
   */
  readonly shown?: ShownPosition | readonly ShownPosition[];
}

/** Returns whether the exchange has liquidated the position since the app last received it. */
async function isLiquidated(position: ShownPosition, isOnlyPosition: boolean, time: DateRange) {
  const { symbol, isLong, size, receivedAt, contractId = contractIdOf(symbol) } = position;
  const tappedAt = time.start.getTime();
  const sinceReceived = { ...time, start: new Date(Math.min(tappedAt, receivedAt ?? tappedAt)) };
  // There may be other separate positions of this contract. Only their size tells them apart.
  const matchesSize = ({ volume }: FuturesOrder) =>
    isOnlyPosition ||
    isSameAmount(toShownSize(symbol, volume)?.amount ?? null, size?.amount ?? null);
  const hasEndedIn = (range: DateRange) => (order: FuturesOrder) =>
    isCreatedWithin(range, order.mtime ?? order.ctime);
  if (!contractId) return false;
  // When a position ends, its open closing orders are cancelled. They may appear in the history
  // before the order that ended the position.
  const mayHaveClosedIt = ({ type, status }: FuturesOrder) =>
    type === OrderTypeCode.liquidation || !ENDED_EARLY_STATUSES.includes(status);
  const findClosingOrders = async () =>
    (await fetchEndedOrders(contractId))
      .filter(({ open, side }) => open !== 'OPEN' && side === (isLong ? 'SELL' : 'BUY'))
      .filter((order) => mayHaveClosedIt(order) && hasEndedIn(sinceReceived)(order));
  const closingOrders = (
    await pollUntilRecorded(findClosingOrders, (found) => found.length > 0)
  ).filter(matchesSize);
  // Prefer orders from after the tap. An earlier one may belong to another position of the same
  // size.
  const afterTap = closingOrders.filter(hasEndedIn(time));
  const likelyOrders = afterTap.length > 0 ? afterTap : closingOrders;
  return likelyOrders.some(({ type }) => type === OrderTypeCode.liquidation);
}

const closedPositionsLookUp = defineLookUp('closedPositions', {
  title: ({ shown }: ClosedPositions) => closingTitle(shown && 'symbol' in shown ? { shown } : {}),
  openRecords: openPositionsPage,
  async find({ ids, place, shown = [] }, time) {
    const result = checkClosed(await positionList.loadOrThrow(), ids, place);
    if (result !== true) return result;
    const positions = [shown].flat();
    const areLiquidated = await Promise.all(
      positions.map((position) => isLiquidated(position, place !== undefined, time)),
    );
    const liquidatedSymbols = positions
      .filter((_, index) => areLiquidated[index])
      .map(({ symbol }) => symbol);
    const names = ids.length > 1 ? new Set(liquidatedSymbols) : [];
    return (
      liquidatedSymbols.length === 0 || {
        deviationText: titleWith(l10nTranslate('trade_positionLiquidated'), ...names),
      }
    );
  },
});

export function closedPositionLookUp(position: FuturesPosition) {
  const { id, symbol, orderSide, mergeSplitMode } = position;
  const place = mergeSplitMode === 'merged' && { place: { symbol, orderSide } };
  return closedPositionsLookUp({ ids: [id], ...place, shown: toShownPosition(position) });
}

export const allPositionsClosedLookUp = (displayedPositions: readonly FuturesPosition[]) =>
  closedPositionsLookUp({
    ids: displayedPositions.map(({ id }) => id),
    shown: displayedPositions.map(toShownPosition),
  });
