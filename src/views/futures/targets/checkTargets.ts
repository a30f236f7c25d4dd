import type { Target } from '@/data/futuresOrders';
import { tryParseDecimal } from '@/lib/decimal';
import type { Figure, Side } from '@/lib/futures';

type Translate = (key: string, variables?: Record<string, string>) => string;

/**
 * Why these targets can't be set, or null. A long position takes its profit above the mark price
 * and stops its loss below it, a short one the other way round; what is there already would fire
 * at once.
 */
export function whyRefused(
  targets: readonly Pick<Target, 'kind' | 'triggerPrice' | 'price'>[],
  side: Side,
  markPrice: Figure,
  t: Translate,
): string | null {
  if (!markPrice) return t('trade_noPriceYet');
  for (const { kind, triggerPrice, price } of targets) {
    const isProfit = kind === 'takeProfit';
    const isAbove = isProfit === (side === 'long');
    const isWrong = (text: string) => {
      const value = tryParseDecimal(text);
      return !value || (isAbove ? value.lte(markPrice) : value.gte(markPrice));
    };
    const tell = (what: string) =>
      t('trade_sPriceSSPrice', {
        target: t(isProfit ? 'trade_takeProfit' : 'trade_stopLoss'),
        price: t(what),
        relation: t(isAbove ? 'trade_tpslHigher' : 'trade_tpslLower'),
        reference: t('trade_tpslMark'),
      });
    if (isWrong(triggerPrice)) return tell('trade_tpslTrigger');
    if (price === null) continue;
    if (!price) return t(isProfit ? 'trade_toastStopProfit' : 'trade_toastStopLoss');
    if (isWrong(price)) return tell('trade_tpslOrder');
  }
  return null;
}
