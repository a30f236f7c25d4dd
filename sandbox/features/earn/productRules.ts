/*
 * Writes the rules of a product in English and Chinese, with one text for flexible products and
 * one for fixed ones that depends on the lock period and early redemption.
 */
import type { ServerText } from '../../http/inLanguage';
import { type EarnProduct, isFlexible } from './products';

/**
 * Lines are inserted without escaping, so they must be valid HTML already.
 */
const paragraphs = (...lines: readonly string[]) => lines.map((line) => `<p>${line}</p>`).join('');

/** Returns the rules of a product as HTML. */
export function productRules(product: EarnProduct): ServerText {
  if (isFlexible(product))
    return {
      en: paragraphs(
        'Interest begins at 00:00 UTC after you subscribe, and is paid at the end of each day into your position, where it earns too.',
        'Redeem any part at any time. It usually reaches your spot account within 2 minutes.',
      ),
      zh: paragraphs(
        '申购后于次日 00:00（UTC）开始计息，收益每日发放至持仓并自动复利。',
        '可随时赎回任意数量，资金通常在2分钟内到达现货账户。',
      ),
    };
  // The first variant matches how interest is paid: it is calculated from what is still in the
  // position when the term ends.
  const { lockPeriod, canRedeemEarly } = product;
  return {
    en: paragraphs(
      `The term begins at 00:00 UTC after you subscribe and lasts ${lockPeriod} days. Principal and interest are paid at its end.`,
      canRedeemEarly
        ? 'What you redeem earlier earns nothing in this term.'
        : 'It can’t be redeemed before the end of its first term.',
    ),
    zh: paragraphs(
      `申购后于次日 00:00（UTC）起息，期限 ${lockPeriod} 天，到期返还本金及收益。`,
      canRedeemEarly ? '提前赎回的部分不计本期收益。' : '首期到期前不支持提前赎回。',
    ),
  };
}
