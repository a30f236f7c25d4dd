import { type ShownSize, separateText, sizeText } from '@/data/futures/account';
import { isMadeIn, lookUp, titleWith } from '@/data/sending';
import type { DateRange } from '@/lib/dates';
import { tryParseDecimal } from '@/lib/decimal';
import { formatSum } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { type FuturesTriggerOrder, TriggerKind } from './FuturesTriggerOrder';
import { orderList, triggerOrderList } from './openOrders';
import { openWaiting } from './orderPages';
import { type NamedTarget, removalTitle, targetText } from './titles';

/** What isn't there equals nothing. */
const areGivenAndEqual = (one: string | null, other: string | null) => {
  const [value, wanted] = [tryParseDecimal(one), tryParseDecimal(other)];
  return value !== null && wanted !== null && value.eq(wanted);
};

type Basis = FuturesTriggerOrder['tagPriceTrigger'];

interface WantedTarget {
  readonly triggerType: number;
  /** Null for a stop that follows the price. */
  readonly triggerPrice: string | null;
  readonly basis: Basis | null;
  readonly callback: string | null;
  /** Null at market. */
  readonly price?: string | null;
  /** One for the whole position takes the place of the last, others stand side by side. */
  readonly isForPart: boolean;
  readonly volume: string;
  readonly shown?: {
    /** Whether `callback` is a share of the price. */
    readonly isShare?: boolean;
    /** Of the part. */
    readonly size?: ShownSize | undefined;
  };
}

interface PositionTargets {
  readonly symbol: string;
  readonly positionId: string;
  /** Of the position: its targets are on the other one. */
  readonly side: string;
  readonly targets: readonly WantedTarget[];
  /** Which one of several it is. */
  readonly shown?: { readonly position?: ShownSize | undefined };
}

const isLike = (order: FuturesTriggerOrder, wanted: WantedTarget) =>
  order.triggerType === wanted.triggerType &&
  (wanted.triggerType === TriggerKind.trailing
    ? areGivenAndEqual(order.trailCallbackRatio, wanted.callback)
    : areGivenAndEqual(order.triggerPrice, wanted.triggerPrice) &&
      order.tagPriceTrigger === wanted.basis &&
      order.isBatch === wanted.isForPart) &&
  (!wanted.isForPart || areGivenAndEqual(order.volume, wanted.volume));

/** Each makes a record of its own: one that was there before the tap says nothing. */
async function recordsOf({ positionId, side }: PositionTargets, time: DateRange) {
  const ofPosition = (await triggerOrderList.loadOrThrow())
    .filter((order) => order.positionId === positionId && order.side !== side)
    .filter(({ ctime }) => isMadeIn(time, ctime));
  return (wanted: WantedTarget) =>
    ofPosition.filter((order) => isLike(order, wanted)).map(({ id }) => id);
}

/** "Take profit 82,000, Stop loss 78,000 BTCUSDT" */
const settingTitle = (symbol: string, targets: readonly NamedTarget[]) =>
  targets.length > 0
    ? `${targets.map(targetText).join(l10nTranslate('assets_listSeparator'))} ${symbol}`
    : l10nTranslate('sending_targets', { symbol });

type Terms = Partial<Pick<WantedTarget, 'price' | 'basis'>>;

/** Where they differ from what is usual, at market once the last price is there: "Order price 77,900". */
const termsOf = (targets: readonly Terms[]) =>
  new Set(
    targets.flatMap(({ price, basis }) => [
      price ? `${l10nTranslate('trade_orderPrice')} ${formatSum(price)}` : null,
      basis === 'mark' ? l10nTranslate('trade_markPrice') : null,
    ]),
  );

export const findTargets = lookUp('positionTargets', {
  title: ({ symbol, targets, shown: position }: PositionTargets) =>
    titleWith(
      settingTitle(
        symbol,
        targets.map(({ shown, ...target }) => ({ ...target, ...shown })),
      ),
      ...new Set(targets.map(({ shown }) => sizeText(shown?.size))),
      separateText(position?.position),
      ...termsOf(targets),
    ),
  openRecords: () => openWaiting('tpSl'),
  async find(wanted, time) {
    const { targets } = wanted;
    const found = targets.map(await recordsOf(wanted, time));
    if (targets.length === 0 || found.some((ids) => ids.length === 0)) return false;
    if (targets.some(({ isForPart }) => !isForPart)) return true;
    // Those for a part stand side by side: each try leaves one of each.
    return found.reduce((fewest, ids) => (ids.length < fewest.length ? ids : fewest));
  },
});

interface AttachedTarget {
  readonly price: string;
  readonly basis: Basis;
}

interface AttachedTargets {
  readonly symbol: string;
  readonly orderId: string;
  /** What it shall have; null for none. Only what is named is looked at. */
  readonly takeProfit?: AttachedTarget | null;
  readonly stopLoss?: AttachedTarget | null;
}

const basisOf = (code: number | null): Basis => (code === 1 ? 'mark' : 'latest');

function holds(
  price: string | null | undefined,
  basisCode: number | null | undefined,
  wanted: AttachedTarget | null | undefined,
): boolean {
  if (wanted === undefined) return true;
  if (wanted === null) return !price;
  return (
    areGivenAndEqual(price ?? null, wanted.price) && basisOf(basisCode ?? null) === wanted.basis
  );
}

function attachedTitle({ symbol, takeProfit, stopLoss }: AttachedTargets): string {
  const named = [
    { triggerType: TriggerKind.takeProfit, target: takeProfit },
    { triggerType: TriggerKind.stopLoss, target: stopLoss },
  ].filter(({ target }) => target !== undefined);
  const targets = named.map(({ triggerType, target }) => ({
    triggerType,
    triggerPrice: target?.price ?? null,
  }));
  // They end at market: their price is the one that they wait for.
  const terms = named.map(({ target }) => (target ? { basis: target.basis } : {}));
  return named.some(({ target }) => target)
    ? titleWith(settingTitle(symbol, targets), ...termsOf(terms))
    : removalTitle(symbol, targets);
}

export const findAttached = lookUp('orderTargets', {
  title: attachedTitle,
  openRecords: () => openWaiting('limitMarket'),
  async find({ orderId, takeProfit, stopLoss }) {
    const order = (await orderList.loadOrThrow()).find((one) => one.id === orderId);
    if (!order) throw new Error('order unknown');
    const now = order.otoOrder;
    return (
      holds(now?.takerProfitTrigger, now?.takerProfitTagPriceTrigger, takeProfit) &&
      holds(now?.stopLossTrigger, now?.stopLossTagPriceTrigger, stopLoss)
    );
  },
});
