import {
  type MarginMode,
  positionList,
  type ShownSize,
  separateSize,
  separateText,
  sizeOf,
  sizeText,
  symbolOf,
} from '@/data/futures/account';
import { endingText, fateOf } from '@/data/live';
import { isMadeIn, lookUp, nameOutcome, titleWith } from '@/data/sending';
import { isSameAmount, toDecimalOrZero } from '@/lib/decimal';
import type { Way } from '@/lib/futures';
import { l10nTranslate } from '@/texts';
import { type FuturesOrder, type FuturesOrderBase, OrderCode } from './FuturesOrder';
import type { FuturesOrderRequest } from './FuturesOrderRequest';
import { type FuturesTriggerOrder, isPlanned, isTriggerOrder } from './FuturesTriggerOrder';
import { mayEndAtOnce } from './news';
import type { OrderChange } from './OrderChange';
import { orderList, triggerOrderList } from './openOrders';
import { fetchEndedOrders, fetchEndedTriggers } from './orderHistory';
import { openEnded, openListed } from './orderPages';
import { hasTurned } from './plannedWay';
import { attachedText, orderWords } from './titles';

interface Placed {
  readonly contractId: number;
  readonly symbol: string;
  readonly marginMode: MarginMode;
  readonly opens: boolean;
  readonly buys: boolean;
  /** Null at market. */
  readonly price: string | null;
  readonly volume: string;
  /** What a planned order waits for. */
  readonly triggerPrice: string | null;
  readonly waitsFor: Way | null;
  /** Where one of several positions is closed at market: its id, and the contracts it had before. */
  readonly closed: { readonly id: string; readonly volume: string } | null;
  /** An earlier version has written down its size only. */
  readonly shown?: (ShownSize & Beside) | undefined;
}

interface Beside {
  /** Missing where the order couldn't have any. */
  readonly targets?: Readonly<Record<'takeProfit' | 'stopLoss', string | null>> | undefined;
  /** What they cover, if that isn't all. */
  readonly covered?: ShownSize | undefined;
  /** The one of several that it adds to, or is taken from. */
  readonly position?: ShownSize | undefined;
}

function placedTitle({ symbol, opens, buys, price, triggerPrice, shown }: Placed): string {
  if (!shown) return l10nTranslate('sending_futuresOrder', { symbol }).trim();
  const [words, trigger] = orderWords({ buys, price, triggerPrice, size: shown });
  const { targets, covered, position } = shown;
  const attached = targets && attachedText(targets);
  // Who buys may open a long position, or close a short one.
  const closing = buys ? 'trade_closeShort' : 'trade_closeLong';
  return titleWith(
    words,
    l10nTranslate(opens ? 'assets_futures' : closing),
    symbol,
    trigger,
    attached && covered ? nameOutcome(sizeText(covered), attached) : attached,
    separateText(position),
  );
}

const isLike = (order: FuturesOrderBase & { readonly type: number }, placed: Placed) =>
  order.contractId === placed.contractId &&
  order.positionType === placed.marginMode &&
  (order.open === 'OPEN') === placed.opens &&
  (order.side === 'BUY') === placed.buys &&
  isSameAmount(order.type === OrderCode.market ? null : order.price, placed.price) &&
  isSameAmount(order.volume, placed.volume);

/** Order records name no position: another one of the same contract may have been closed. */
async function hasShrunk({ closed }: Placed, by: string | null): Promise<boolean> {
  if (!closed) return true;
  const position = (await positionList.loadOrThrow()).find(({ id }) => id === closed.id);
  const left = toDecimalOrZero(closed.volume).minus(toDecimalOrZero(by));
  return toDecimalOrZero(position?.positionVolume).lte(left);
}

/** What the exchange ends by itself has ended by then. */
const AT_ONCE_MS = 2000;

/** Then the user may have cancelled it himself, before it was looked up. */
const hasWaited = ({ ctime, mtime }: FuturesOrder) =>
  ctime !== null && mtime !== null && mtime - ctime > AT_ONCE_MS;

const turned = () => ({ instead: endingText('turned') ?? '' });

const findPlaced = lookUp('futuresOrder', {
  title: placedTitle,
  openRecords: openPlaced,
  placed: () => l10nTranslate('trade_createOrderSuccess'),
  isOrder: true,
  mayEndOtherwise: true,
  async find(placed, time) {
    const orders = await (placed.triggerPrice === null
      ? ordersOf(placed.contractId)
      : plansOf(placed.contractId, placed.triggerPrice));
    const alike = orders
      .filter((order) => isMadeIn(time, order.ctime) && isLike(order, placed))
      .sort((one, other) => (other.ctime ?? 0) - (one.ctime ?? 0));
    const found = alike.map(({ id }) => id);
    const [last] = alike;
    if (!last) return found;
    const mayBeOver = !isTriggerOrder(last) && mayEndAtOnce(last.type);
    const atOnce = mayBeOver && !hasWaited(last) ? last : null;
    const fate = atOnce ? fateOf(atOnce) : 'placed';
    if (!fate) throw new Error('an order is still being cancelled');
    const instead = endingText(fate);
    if (!(await hasShrunk(placed, instead && atOnce ? atOnce.dealVolume : placed.volume)))
      return [];
    if (instead) return { instead, found };
    return (await hasTurned(last.id, placed)) ? { ...turned(), found } : found;
  },
});

/** Those that wait and those that have ended. */
const ordersOf = async (contractId: number) =>
  (await Promise.all([orderList.loadOrThrow(), fetchEndedOrders(contractId)])).flat();

async function plansOf(contractId: number, triggerPrice: string) {
  const lists = await Promise.all([triggerOrderList.loadOrThrow(), fetchEndedTriggers(contractId)]);
  return lists
    .flat()
    .filter((order) => isPlanned(order) && isSameAmount(order.triggerPrice, triggerPrice));
}

function openPlaced({ price, triggerPrice }: Placed, found: readonly string[]) {
  if (triggerPrice !== null) return openListed('plan', found);
  return price === null ? openEnded('limitMarket') : openListed('limitMarket', found);
}

/** What an order takes along; undefined where it can't have anything. */
const targetsOf = ({ takeProfit, stopLoss }: FuturesOrderRequest) =>
  takeProfit === undefined && stopLoss === undefined
    ? undefined
    : { takeProfit: takeProfit || null, stopLoss: stopLoss || null };

function coveredBy({ takeProfit, stopLoss, targetVolume, contracts, volume }: FuturesOrderRequest) {
  const isPart = targetVolume && !isSameAmount(String(targetVolume), contracts ?? volume);
  return (takeProfit || stopLoss) && isPart ? String(targetVolume) : null;
}

export const findOrder = (request: FuturesOrderRequest) => {
  const { contractId, marginMode, open, buy, volume, positionId } = request;
  const { triggerPrice = null, waitsFor = null, contracts } = request;
  const price = toDecimalOrZero(request.price).isZero() ? null : request.price;
  const position = positionList.get()?.find(({ id }) => id === positionId);
  const isClosing = !open && price === null && triggerPrice === null;
  const symbol = symbolOf(contractId);
  const isValue = open && price === null && !contracts;
  const size = sizeOf(symbol, contracts ?? volume, isValue);
  return findPlaced({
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
      covered: sizeOf(symbol, coveredBy(request)),
      position: position && separateSize(position),
    },
  });
};

const hasCome = (order: FuturesOrder | FuturesTriggerOrder | undefined, change: OrderChange) =>
  order !== undefined &&
  isSameAmount(order.price, change.price) &&
  isSameAmount(order.volume, change.volume) &&
  (!isTriggerOrder(order) || isSameAmount(order.triggerPrice, change.triggerPrice));

interface Changed {
  readonly id: string;
  readonly contractId: number;
  readonly symbol: string;
  readonly isPlanned: boolean;
  readonly change: OrderChange;
  readonly shown?: { readonly buys: boolean; readonly size: ShownSize } | undefined;
}

export const findChanged = lookUp('changedFuturesOrder', {
  title: ({ symbol, change, shown }: Changed) =>
    titleWith(
      l10nTranslate('sending_orderChange', { symbol }),
      ...(shown ? orderWords({ ...change, ...shown }) : []),
    ),
  openRecords: ({ id, isPlanned }) => openListed(isPlanned ? 'plan' : 'limitMarket', [id]),
  mayEndOtherwise: true,
  async find({ id, contractId, isPlanned, change }) {
    const orders = await (isPlanned ? triggerOrderList : orderList).loadOrThrow();
    const open = orders.find((one) => one.id === id);
    if (open) {
      const isThere = hasCome(open, change);
      return isThere && (await hasTurned(id, { contractId, ...change })) ? turned() : isThere;
    }
    // The new price may have filled it at once.
    const ended = await (isPlanned ? fetchEndedTriggers : fetchEndedOrders)(contractId);
    return hasCome(
      ended.find((one) => one.id === id),
      change,
    );
  },
});
