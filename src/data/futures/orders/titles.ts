import { type ShownSize, sizeText, toShownSize } from '@/data/futures/account';
import { orderText } from '@/data/live';
import { titleWith } from '@/data/sending';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatCoinAmount } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { type FuturesOrder, OrderTypeCode } from './FuturesOrder';
import {
  type FuturesTriggerOrder,
  isTarget,
  isTriggerOrder,
  TriggerKind,
} from './FuturesTriggerOrder';
import type { OrderListKind } from './orderPages';

interface NamedOrder {
  readonly buys: boolean;
  /** Null for a market order. */
  readonly price: string | null;
  readonly triggerPrice: string | null;
  readonly size: ShownSize;
}

/** Returns two texts: for the order itself, and for its trigger price. */
export const orderTitleParts = ({ buys, price, triggerPrice, size }: NamedOrder) =>
  [
    orderText({ buys, price, sum: sizeText(size), coin: size.tradedCoin }),
    triggerPrice && `${l10nTranslate('trade_triggerPrice')} ${formatCoinAmount(triggerPrice)}`,
  ] as const;

export interface NamedTarget {
  readonly triggerType: number;
  /** Null for a trailing stop. */
  readonly triggerPrice: string | null;
  /**
   * How far the price must come back to trigger a trailing stop: a price difference, or a fraction
   * of the price if `isShare` is true.
   */
  readonly callback?: string | null;
  readonly isShare?: boolean;
}

const TARGET_TEXT_KEYS: Readonly<Record<number, string>> = {
  [TriggerKind.takeProfit]: 'trade_takeProfit',
  [TriggerKind.stopLoss]: 'trade_stopLoss',
  [TriggerKind.trailing]: 'trade_tpslTrailTpsl',
};

/** Formats "Stop loss 78,000". */
export function targetText({ triggerType, triggerPrice, callback, isShare }: NamedTarget): string {
  const kindText = l10nTranslate(TARGET_TEXT_KEYS[triggerType] ?? 'trade_tpsl');
  const isTrailing = triggerType === TriggerKind.trailing;
  if (triggerPrice && !isTrailing) return `${kindText} ${formatCoinAmount(triggerPrice)}`;
  if (!callback || isShare === undefined) return kindText;
  const distance = toDecimalOrZero(callback).times(isShare ? 100 : 1);
  return `${kindText} ${formatCoinAmount(distance.toFixed())}${isShare ? '%' : ''}`;
}

/**
 * Formats the targets that are set together with an order: "Take profit 82,000, Stop loss 78,000",
 * or "no TP/SL".
 */
export function attachedTargetsText(
  prices: Readonly<Record<'takeProfit' | 'stopLoss', string | null>>,
) {
  const texts = (['takeProfit', 'stopLoss'] as const).flatMap((kind) =>
    prices[kind]
      ? [targetText({ triggerType: TriggerKind[kind], triggerPrice: prices[kind] })]
      : [],
  );
  return texts.join(l10nTranslate('assets_listSeparator')) || l10nTranslate('trade_noTpsl');
}

/** Formats "Remove TP/SL BTCUSDT (Take profit 82,000)". */
export const targetRemovalTitle = (symbol: string, targets: readonly NamedTarget[]) =>
  titleWith(l10nTranslate('sending_targetRemoval', { symbol }), ...targets.map(targetText));

/** Data of an open order that its title contains. */
export interface ShownOrder {
  readonly symbol: string;
  /** List that contains the order. Undefined if an earlier app version stored the attempt. */
  readonly listed?: OrderListKind;
  readonly target?: NamedTarget;
  readonly order?: NamedOrder;
}

export function toShownOrder(order: FuturesOrder | FuturesTriggerOrder): ShownOrder {
  const { symbol, side, open, volume } = order;
  const triggerOrder = isTriggerOrder(order) ? order : null;
  if (triggerOrder && isTarget(triggerOrder)) {
    const {
      triggerType,
      triggerPrice,
      trailCallbackRatio: callback,
      trailCallbackType,
    } = triggerOrder;
    const isShare = trailCallbackType === 'ratio';
    return { symbol, listed: 'tpSl', target: { triggerType, triggerPrice, callback, isShare } };
  }
  const price = toDecimalOrZero(order.price).isZero() ? null : order.price;
  // A planned order can lack a price without being marked as a market order. Its volume then is in
  // contracts, too.
  const size = toShownSize(symbol, volume, open === 'OPEN' && order.type === OrderTypeCode.market);
  const listed = triggerOrder ? 'plan' : 'limitMarket';
  if (!side || !size) return { symbol, listed };
  const triggerPrice = triggerOrder?.triggerPrice ?? null;
  return { symbol, listed, order: { buys: side === 'BUY', price, triggerPrice, size } };
}

export const cancellationTitle = ({ symbol, target, order }: ShownOrder) =>
  target
    ? targetRemovalTitle(symbol, [target])
    : titleWith(
        l10nTranslate('sending_cancelledOrder', { symbol }),
        ...(order ? orderTitleParts(order) : []),
      );
