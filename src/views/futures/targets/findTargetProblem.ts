import type { Target } from '@/data/futures/orders';
import { tryParseDecimal } from '@/lib/decimal';
import type { NullableDecimal, Side } from '@/lib/futures';
import { TARGET_LABELS } from '../labels/positionLabels';

type Translate = (key: string, variables?: Record<string, string>) => string;

/**
 * Returns the reason why these targets can't be set, or null. A long position takes profit above
 * the mark price and stops the loss below it; a short one the other way round. Otherwise the target
 * would be triggered immediately. For an order that isn't filled yet, pass its own price instead of
 * the mark price.
 */
export function findTargetProblem(
  targets: readonly Pick<Target, 'kind' | 'triggerPrice' | 'price'>[],
  side: Side,
  price: NullableDecimal,
  t: Translate,
  referenceLabel: 'trade_tpslMark' | 'trade_tpslOrder' | 'trade_tpslLatest' = 'trade_tpslMark',
): string | null {
  if (!price) return t('trade_noPriceYet');
  for (const { kind, triggerPrice, price: closingPrice } of targets) {
    const isTakeProfit = kind === 'takeProfit';
    const isAbove = isTakeProfit === (side === 'long');
    const isOnWrongSide = (text: string) => {
      const value = tryParseDecimal(text);
      return !value || (isAbove ? value.lte(price) : value.gte(price));
    };
    const problemText = (priceLabel: string) =>
      t('trade_sPriceSSPrice', {
        target: t(TARGET_LABELS[kind]),
        price: t(priceLabel),
        relation: t(isAbove ? 'trade_tpslHigher' : 'trade_tpslLower'),
        reference: t(referenceLabel),
      });
    if (isOnWrongSide(triggerPrice)) return problemText('trade_tpslTrigger');
    if (closingPrice === null) continue;
    if (!closingPrice) return t(isTakeProfit ? 'trade_toastStopProfit' : 'trade_toastStopLoss');
    if (isOnWrongSide(closingPrice)) return problemText('trade_tpslOrder');
  }
  return null;
}
