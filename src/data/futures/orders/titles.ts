import { type ShownSize, sizeOf, sizeText } from '@/data/futures/account';
import { orderText } from '@/data/live';
import { titleWith } from '@/data/sending';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatSum } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { type FuturesOrder, OrderCode } from './FuturesOrder';
import {
  type FuturesTriggerOrder,
  isTarget,
  isTriggerOrder,
  TriggerKind,
} from './FuturesTriggerOrder';
import type { ListedKind } from './orderPages';

interface NamedOrder {
  readonly buys: boolean;
  /** Null at market. */
  readonly price: string | null;
  readonly triggerPrice: string | null;
  readonly size: ShownSize;
}

/** What an order does, and the price that it waits for. */
export const orderWords = ({ buys, price, triggerPrice, size }: NamedOrder) =>
  [
    orderText({ buys, price, sum: sizeText(size), coin: size.tradedCoin }),
    triggerPrice && `${l10nTranslate('trade_triggerPrice')} ${formatSum(triggerPrice)}`,
  ] as const;

export interface NamedTarget {
  readonly triggerType: number;
  /** Null for a stop that follows the price. */
  readonly triggerPrice: string | null;
  /** By how much the price has to come back for that: a distance, or a share. */
  readonly callback?: string | null;
  readonly isShare?: boolean;
}

const TARGET_WORDS: Readonly<Record<number, string>> = {
  [TriggerKind.takeProfit]: 'trade_takeProfit',
  [TriggerKind.stopLoss]: 'trade_stopLoss',
  [TriggerKind.trailing]: 'trade_tpslTrailTpsl',
};

/** "Stop loss 78,000". */
export function targetText({ triggerType, triggerPrice, callback, isShare }: NamedTarget): string {
  const word = l10nTranslate(TARGET_WORDS[triggerType] ?? 'trade_tpsl');
  const isTrailing = triggerType === TriggerKind.trailing;
  if (triggerPrice && !isTrailing) return `${word} ${formatSum(triggerPrice)}`;
  if (!callback || isShare === undefined) return word;
  const distance = toDecimalOrZero(callback).times(isShare ? 100 : 1);
  return `${word} ${formatSum(distance.toFixed())}${isShare ? '%' : ''}`;
}

/** What an order takes along: "Take profit 82,000, Stop loss 78,000", or "no TP/SL". */
export function attachedText(prices: Readonly<Record<'takeProfit' | 'stopLoss', string | null>>) {
  const texts = (['takeProfit', 'stopLoss'] as const).flatMap((kind) =>
    prices[kind]
      ? [targetText({ triggerType: TriggerKind[kind], triggerPrice: prices[kind] })]
      : [],
  );
  return texts.join(l10nTranslate('assets_listSeparator')) || l10nTranslate('trade_noTpsl');
}

/** "Remove TP/SL BTCUSDT (Take profit 82,000)". */
export const removalTitle = (symbol: string, targets: readonly NamedTarget[]) =>
  titleWith(l10nTranslate('sending_targetRemoval', { symbol }), ...targets.map(targetText));

/** An order that waits, as far as a title names it. */
export interface ShownOrder {
  readonly symbol: string;
  /** In which list it stands; an earlier version hasn't written it down. */
  readonly listed?: ListedKind;
  readonly target?: NamedTarget;
  readonly order?: NamedOrder;
}

export function shownOrder(order: FuturesOrder | FuturesTriggerOrder): ShownOrder {
  const { symbol, side, open, volume } = order;
  const planned = isTriggerOrder(order) ? order : null;
  if (planned && isTarget(planned)) {
    const { triggerType, triggerPrice, trailCallbackRatio: callback, trailCallbackType } = planned;
    const isShare = trailCallbackType === 'ratio';
    return { symbol, listed: 'tpSl', target: { triggerType, triggerPrice, callback, isShare } };
  }
  const price = toDecimalOrZero(order.price).isZero() ? null : order.price;
  // A plan without a price that isn't called one at market names its contracts.
  const size = sizeOf(symbol, volume, open === 'OPEN' && order.type === OrderCode.market);
  const listed = planned ? 'plan' : 'limitMarket';
  if (!side || !size) return { symbol, listed };
  const triggerPrice = planned?.triggerPrice ?? null;
  return { symbol, listed, order: { buys: side === 'BUY', price, triggerPrice, size } };
}

export const cancellationTitle = ({ symbol, target, order }: ShownOrder) =>
  target
    ? removalTitle(symbol, [target])
    : titleWith(
        l10nTranslate('sending_cancelledOrder', { symbol }),
        ...(order ? orderWords(order) : []),
      );
