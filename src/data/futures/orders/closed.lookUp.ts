import {
  closingTitle,
  contractIdOf,
  type FuturesPosition,
  openPositions,
  type Place,
  positionList,
  type ShownPosition,
  seenClosed,
  shownPosition,
  sizeOf,
} from '@/data/futures/account';
import { ENDED_EARLY, untilWritten } from '@/data/live';
import { isMadeIn, lookUp, titleWith } from '@/data/sending';
import type { DateRange } from '@/lib/dates';
import { isSameAmount } from '@/lib/decimal';
import { l10nTranslate } from '@/texts';
import { type FuturesOrder, OrderCode } from './FuturesOrder';
import { fetchEndedOrders } from './orderHistory';

interface Closed {
  readonly ids: readonly string[];
  readonly place?: Place;
  /** The only one, or all of them; an earlier version hasn't written down several. */
  readonly shown?: ShownPosition | readonly ShownPosition[];
}

/** Whether the exchange has taken it over since the user last heard of it. */
async function isLiquidated(position: ShownPosition, isAlone: boolean, time: DateRange) {
  const { symbol, isLong, size, heardAt, contractId = contractIdOf(symbol) } = position;
  const tapped = time.start.getTime();
  const sinceHeard = { ...time, start: new Date(Math.min(tapped, heardAt ?? tapped)) };
  // Another one may lie beside it.
  const isItsOwn = ({ volume }: FuturesOrder) =>
    isAlone || isSameAmount(sizeOf(symbol, volume)?.amount ?? null, size?.amount ?? null);
  const hasEndedIn = (range: DateRange) => (order: FuturesOrder) =>
    isMadeIn(range, order.mtime ?? order.ctime);
  if (!contractId) return false;
  // What waits to close a position is canceled with its end, and may be written down first.
  const mayEndIt = ({ type, status }: FuturesOrder) =>
    type === OrderCode.liquidation || !ENDED_EARLY.includes(status);
  const findEnds = async () =>
    (await fetchEndedOrders(contractId))
      .filter(({ open, side }) => open !== 'OPEN' && side === (isLong ? 'SELL' : 'BUY'))
      .filter((order) => mayEndIt(order) && hasEndedIn(sinceHeard)(order));
  const ends = (await untilWritten(findEnds, (found) => found.length > 0)).filter(isItsOwn);
  // Before the tap it may have been another one of the same size.
  const sinceTap = ends.filter(hasEndedIn(time));
  const likely = sinceTap.length > 0 ? sinceTap : ends;
  return likely.some(({ type }) => type === OrderCode.liquidation);
}

/** `ids` are those that were open, as far as the user had been told. */
const findClosed = lookUp('closedPositions', {
  title: ({ shown }: Closed) => closingTitle(shown && 'symbol' in shown ? { shown } : {}),
  openRecords: openPositions,
  async find({ ids, place, shown = [] }, time) {
    const seen = seenClosed(await positionList.loadOrThrow(), ids, place);
    if (seen !== true) return seen;
    const positions = [shown].flat();
    const ends = await Promise.all(
      positions.map((position) => isLiquidated(position, place !== undefined, time)),
    );
    const taken = positions.filter((_, index) => ends[index]).map(({ symbol }) => symbol);
    const names = ids.length > 1 ? new Set(taken) : [];
    return (
      taken.length === 0 || {
        instead: titleWith(l10nTranslate('trade_positionLiquidated'), ...names),
      }
    );
  },
});

export function findOneClosed(position: FuturesPosition) {
  const { id, symbol, orderSide, mergeSplitMode } = position;
  const place = mergeSplitMode === 'merged' && { place: { symbol, orderSide } };
  return findClosed({ ids: [id], ...place, shown: shownPosition(position) });
}

/** Those that the user has been told of. */
export const findAllClosed = (known: readonly FuturesPosition[]) =>
  findClosed({ ids: known.map(({ id }) => id), shown: known.map(shownPosition) });
