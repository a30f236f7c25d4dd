/*
 * Builds a sheet with the rules for one coupon. The coupon's type selects a list of translated
 * texts, and that list then decides both the title and the body: numbered rules if there are any,
 * otherwise a general title with a notice that there are none.
 */
import { l10nTranslate } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import type { Coupon } from '../Coupon';

/**
 * Keys count from 1, not 0: a count of 5 asks for the endings 1 to 5. The count must match the
 * number of texts that exist under that key.
 */
const numberedTexts = (count: number, keyOf: (line: number) => string) =>
  Array.from({ length: count }, (_, index) => l10nTranslate(keyOf(index + 1)));

function ruleTextsOf({ type, maxLeverage, symbolLimit }: Coupon): readonly string[] {
  switch (type) {
    case 'COUPON_TRIAL_FUNDS':
      return numberedTexts(10, (line) => `growth_rulesContent${line}`);
    case 'COUPON_DEDUCTION':
      return numberedTexts(5, (line) => `growth_deductionRulesContent${line}`);
    case 'COUPON_SUPER_TRIAL_FUNDS':
      return [l10nTranslate('growth_superTrialFundsRule')];
    case 'COUPON_TRADING_BONUS':
      // `||` is needed for the symbols because joining an empty list gives an empty string, which
      // `??` would keep. A leverage of 20 without symbols ends in "20x; --".
      return [
        l10nTranslate('growth_tradingBonusRule'),
        `${l10nTranslate('growth_tradingBonusMaxLeverage')}: ${maxLeverage ?? '--'}x; ${symbolLimit?.join(', ') || '--'}`,
      ];
    // The empty list makes the sheet fall back to its notice.
    default:
      return [];
  }
}

/** Explains what the coupon pays for, and when it ends. */
export function showCouponRules(coupon: Coupon) {
  const isDeduction = coupon.type === 'COUPON_DEDUCTION';
  const lines = ruleTextsOf(coupon);
  const title = isDeduction ? 'growth_deductionRulesTitle' : 'growth_rulesTitle';
  return openSheet<void>({
    title: l10nTranslate(lines.length > 0 ? title : 'growth_useRule'),
    content: () =>
      lines.length > 0 ? (
        <ol className="space-y-2 text-14 leading-[1.57]">
          {lines.map((line, index) => (
            <li key={line} className="flex gap-2">
              <span className="text-secondary tabular-nums">{index + 1}.</span>
              <span className="min-w-0">{line}</span>
            </li>
          ))}
        </ol>
      ) : (
        <p className="py-4 text-center text-14 text-secondary">{l10nTranslate('growth_noRules')}</p>
      ),
    footer: (close) => (
      <Button label={l10nTranslate('common_iKnow')} onClick={() => close(undefined)} />
    ),
  });
}
