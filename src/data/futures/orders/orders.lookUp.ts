import {
  type MarginMode,
  positionList,
  type ShownSize,
  separatePositionSize,
  separatePositionText,
  sizeText,
  symbolOfContract,
  toShownSize,
} from '@/data/futures/account';
import { newOrderStateOf, newOrderStateText } from '@/data/live';
import { defineLookUp, isCreatedWithin, joinTitleAndText, titleWith } from '@/data/sending';
import { isSameAmount, toDecimalOrZero } from '@/lib/decimal';
import type { TriggerDirection } from '@/lib/futures';
import { l10nTranslate } from '@/texts';
import { type FuturesOrder, type FuturesOrderBase, OrderTypeCode } from './FuturesOrder';
import type { FuturesOrderRequest } from './FuturesOrderRequest';
import { type FuturesTriggerOrder, isPlanned, isTriggerOrder } from './FuturesTriggerOrder';
import { fetchEndedOrders, fetchEndedTriggerOrders } from './futuresOrderHistoryQuery';
import { mayEndImmediately } from './futuresOrderWatcher';
import type { OrderChange } from './OrderChange';
import { orderList, triggerOrderList } from './openOrders';
import { openOrderHistoryPage, openPageWithOrders } from './orderPages';
import { hasMissedTrigger } from './plannedTrigger';
import { attachedTargetsText, orderTitleParts } from './titles';

interface PlacedOrder {
  readonly contractId: number;
  readonly symbol: string;
  readonly marginMode: MarginMode;
  readonly opens: boolean;
  readonly buys: boolean;
  /** Null for a market order. */
  readonly price: string | null;
  readonly volume: string;
  /**
   * Trigger price of a planned order, and the direction in which the price must move to reach it.
   */
  readonly triggerPrice: string | null;
  readonly waitsFor: TriggerDirection | null;
  /**
   * Separate position that a market order closes, and its volume before the order, in contracts.
   */
  readonly closed: { readonly id: string; readonly volume: string } | null;
  /** Earlier app versions stored only the size. */
  readonly shown?: (ShownSize & TitleDetails) | undefined;
}

interface TitleDetails {
  /** Undefined if the order can't have a take profit or stop loss. */
  readonly targets?: Readonly<Record<'takeProfit' | 'stopLoss', string | null>> | undefined;
  /** Size that the take profit and stop loss cover, if that is only a part of the order. */
  readonly covered?: ShownSize | undefined;
  /** Size of the separate position that the order adds to or closes. */
  readonly position?: ShownSize | undefined;
}

function placedTitle({ symbol, opens, buys, price, triggerPrice, shown }: PlacedOrder): string {
  if (!shown) return l10nTranslate('sending_futuresOrder', { symbol }).trim();
  const [orderText, triggerText] = orderTitleParts({ buys, price, triggerPrice, size: shown });
  const { targets, covered, position } = shown;
  const attached = targets && attachedTargetsText(targets);
  // A buy order opens a long position, or closes a short one.
  const closingKey = buys ? 'trade_closeShort' : 'trade_closeLong';
  return titleWith(
    orderText,
    l10nTranslate(opens ? 'assets_futures' : closingKey),
    symbol,
    triggerText,
    attached && covered ? joinTitleAndText(sizeText(covered), attached) : attached,
    separatePositionText(position),
  );
}

const matchesRequest = (order: FuturesOrderBase & { readonly type: number }, placed: PlacedOrder) =>
  order.contractId === placed.contractId &&
  order.positionType === placed.marginMode &&
  (order.open === 'OPEN') === placed.opens &&
  (order.side === 'BUY') === placed.buys &&
  isSameAmount(order.type === OrderTypeCode.market ? null : order.price, placed.price) &&
  isSameAmount(order.volume, placed.volume);

/**
 * Returns whether the closed position has shrunk by `closedVolume`. Orders in the history don't
 * name their position, so a matching order may have closed another position of the same contract.
 */
async function hasShrunk({ closed }: PlacedOrder, closedVolume: string | null): Promise<boolean> {
  if (!closed) return true;
  const position = (await positionList.loadOrThrow()).find(({ id }) => id === closed.id);
  const maxRemaining = toDecimalOrZero(closed.volume).minus(toDecimalOrZero(closedVolume));
  return toDecimalOrZero(position?.positionVolume).lte(maxRemaining);
}

/** An order that was open for longer than this wasn't cancelled by the exchange. */
const IMMEDIATELY_MS = 2000;

/**
 * Returns whether the order was open for a while. Then the user may have cancelled it before this
 * check.
 */
const wasOpenForAWhile = ({ ctime, mtime }: FuturesOrder) =>
  ctime !== null && mtime !== null && mtime - ctime > IMMEDIATELY_MS;

const missedTriggerResult = () => ({ deviationText: newOrderStateText('triggerMissed') ?? '' });

const placedOrderLookUp = defineLookUp('futuresOrder', {
  title: placedTitle,
  openRecords: openPageWithPlacedOrder,
  successText: () => l10nTranslate('trade_createOrderSuccess'),
  isOrder: true,
  canOutcomeChange: true,
  async find(placed, time) {
    const orders = await (placed.triggerPrice === null
      ? fetchOrders(placed.contractId)
      : fetchPlannedOrders(placed.contractId, placed.triggerPrice));
    const matchingOrders = orders
      .filter((order) => isCreatedWithin(time, order.ctime) && matchesRequest(order, placed))
      .sort((one, other) => (other.ctime ?? 0) - (one.ctime ?? 0));
    const found = matchingOrders.map(({ id }) => id);
    const [newest] = matchingOrders;
    if (!newest) return found;
    const mayHaveEnded = !isTriggerOrder(newest) && mayEndImmediately(newest.type);
    const endedImmediately = mayHaveEnded && !wasOpenForAWhile(newest) ? newest : null;
    const state = endedImmediately ? newOrderStateOf(endedImmediately) : 'placed';
    if (!state) throw new Error('An order is still being cancelled');
    const deviationText = newOrderStateText(state);
    if (
      !(await hasShrunk(
        placed,
        deviationText && endedImmediately ? endedImmediately.dealVolume : placed.volume,
      ))
    )
      return [];
    if (deviationText) return { deviationText, found };
    return (await hasMissedTrigger(newest.id, placed))
      ? { ...missedTriggerResult(), found }
      : found;
  },
});

/** Fetches the open orders and those that have ended. */
const fetchOrders = async (contractId: number) =>
  (await Promise.all([orderList.loadOrThrow(), fetchEndedOrders(contractId)])).flat();

async function fetchPlannedOrders(contractId: number, triggerPrice: string) {
  const lists = await Promise.all([
    triggerOrderList.loadOrThrow(),
    fetchEndedTriggerOrders(contractId),
  ]);
  return lists
    .flat()
    .filter((order) => isPlanned(order) && isSameAmount(order.triggerPrice, triggerPrice));
}

function openPageWithPlacedOrder({ price, triggerPrice }: PlacedOrder, found: readonly string[]) {
  if (triggerPrice !== null) return openPageWithOrders('plan', found);
  return price === null
    ? openOrderHistoryPage('limitMarket')
    : openPageWithOrders('limitMarket', found);
}

/** Returns the take profit and stop loss of an order. Undefined if it can't have any. */
const targetsOf = ({ takeProfit, stopLoss }: FuturesOrderRequest) =>
  takeProfit === undefined && stopLoss === undefined
    ? undefined
    : { takeProfit: takeProfit || null, stopLoss: stopLoss || null };

/** Returns null if there is no take profit or stop loss, or if they cover the whole order. */
function volumeCoveredByTargets({
  takeProfit,
  stopLoss,
  targetVolume,
  contracts,
  volume,
}: FuturesOrderRequest) {
  const isPart = targetVolume && !isSameAmount(String(targetVolume), contracts ?? volume);
  return (takeProfit || stopLoss) && isPart ? String(targetVolume) : null;
}

export const futuresOrderLookUp = (request: FuturesOrderRequest) => {
  const { contractId, marginMode, open, buy, volume, positionId } = request;
  const { triggerPrice = null, waitsFor = null, contracts } = request;
  const price = toDecimalOrZero(request.price).isZero() ? null : request.price;
  const position = positionList.get()?.find(({ id }) => id === positionId);
  const isClosing = !open && price === null && triggerPrice === null;
  const symbol = symbolOfContract(contractId);
  const isValue = open && price === null && !contracts;
  const size = toShownSize(symbol, contracts ?? volume, isValue);
  return placedOrderLookUp({
    contractId,
    symbol,
    marginMode,
    opens: open,
    buys: buy,
    price,
    volume,
    triggerPrice,
    waitsFor,
    closed:
      isClosing && position ? { id: position.id, volume: position.positionVolume ?? '0' } : null,
    shown: size && {
      ...size,
      targets: targetsOf(request),
      covered: toShownSize(symbol, volumeCoveredByTargets(request)),
      position: position && separatePositionSize(position),
    },
  });
};

const matchesChange = (
  order: FuturesOrder | FuturesTriggerOrder | undefined,
  change: OrderChange,
) =>
  order !== undefined &&
  isSameAmount(order.price, change.price) &&
  isSameAmount(order.volume, change.volume) &&
  (!isTriggerOrder(order) || isSameAmount(order.triggerPrice, change.triggerPrice));

interface ChangedOrder {
  readonly id: string;
  readonly contractId: number;
  readonly symbol: string;
  readonly isPlanned: boolean;
  readonly change: OrderChange;
  readonly shown?: { readonly buys: boolean; readonly size: ShownSize } | undefined;
}

export const changedFuturesOrderLookUp = defineLookUp('changedFuturesOrder', {
  title: ({ symbol, change, shown }: ChangedOrder) =>
    titleWith(
      l10nTranslate('sending_orderChange', { symbol }),
      ...(shown ? orderTitleParts({ ...change, ...shown }) : []),
    ),
  openRecords: ({ id, isPlanned }) => openPageWithOrders(isPlanned ? 'plan' : 'limitMarket', [id]),
  canOutcomeChange: true,
  async find({ id, contractId, isPlanned, change }) {
    const orders = await (isPlanned ? triggerOrderList : orderList).loadOrThrow();
    const openOrder = orders.find((order) => order.id === id);
    if (openOrder) {
      const isChanged = matchesChange(openOrder, change);
      return isChanged && (await hasMissedTrigger(id, { contractId, ...change }))
        ? missedTriggerResult()
        : isChanged;
    }
    // The new price may have filled the order immediately.
    const endedOrders = await (isPlanned ? fetchEndedTriggerOrders : fetchEndedOrders)(contractId);
    return matchesChange(
      endedOrders.find((order) => order.id === id),
      change,
    );
  },
});
