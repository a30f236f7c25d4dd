import type { EarnProduct, EarnProductType } from '@/data/earn';
import { toDecimalOrZero } from '@/lib/decimal';
import { calculateEarnings } from '@/lib/earn';
import { createUserDraft } from '@/session';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { findBestProduct } from '../products/findBestProduct';

/** Index of the preselected period: three years for flexible products, two terms for fixed ones. */
const DEFAULT_PERIOD: Readonly<Record<EarnProductType, number>> = { FLEXIBLE: 2, FIXED: 1 };

const DEFAULT_COIN = 'USDT';

interface CalculatorEntries {
  readonly amount: string;
  /** `type` and `period` are null until the user chooses them. */
  readonly type: EarnProductType | null;
  readonly period: number | null;
  readonly productId: string;
  readonly reinvests: boolean;
  readonly subscribesIdle: boolean;
}

/** Keeps the entries while the user visits another page, such as a product. */
const { useDraft, changeDraft } = createUserDraft<CalculatorEntries>({
  amount: '1000',
  type: null,
  period: null,
  productId: '',
  reinvests: true,
  subscribesIdle: true,
});

/** State of the earnings calculator: the user's choices, and the earnings for each period. */
export function useCalculator(products: readonly EarnProduct[]) {
  const { amount, productId, reinvests, subscribesIdle, ...entries } = useDraft();
  const change = (changes: Partial<CalculatorEntries>) => changeDraft(() => changes);

  const isAnyFlexible = products.some(({ productType }) => productType === 'FLEXIBLE');
  const type = entries.type ?? (isAnyFlexible ? 'FLEXIBLE' : 'FIXED');
  const period = entries.period ?? DEFAULT_PERIOD[type];
  const offered = products.filter(({ productType }) => productType === type);
  const product =
    offered.find(({ id }) => id === productId) ??
    offered.find(({ coin }) => coin.toUpperCase() === DEFAULT_COIN) ??
    offered[0];
  const periods =
    product && product.annualRate !== null
      ? calculateEarnings({
          amount: toDecimalOrZero(amount),
          annualRate: toDecimalOrZero(product.annualRate),
          lockPeriod: type === 'FIXED' ? (product.lockPeriod ?? 0) : null,
        })
      : [];

  return {
    amount,
    setAmount: (typed: string) => change({ amount: typed }),
    type,
    chooseType(next: EarnProductType) {
      if (next === type) return;
      const best = findBestProduct(products.filter((product) => product.productType === next));
      change({ type: next, productId: best?.id ?? '', reinvests: true, period: null });
    },
    offered,
    product,
    chooseProduct: (id: string) => change({ productId: id }),
    coins: [...new Set(offered.map(({ coin }) => coin))],
    chooseCoin: (coin: string) =>
      change({
        productId:
          findBestProduct(offered.filter((product) => product.coin === coin))?.id ?? productId,
      }),
    reinvests,
    switchReinvesting: (isOn: boolean) => change({ reinvests: isOn, period: isOn ? 1 : 0 }),
    subscribesIdle,
    setSubscribesIdle: (isOn: boolean) => change({ subscribesIdle: isOn }),
    periods,
    period,
    choosePeriod(index: number) {
      // Without auto-reinvest, a fixed product earns for a single term only.
      if (type === 'FIXED' && !reinvests && index > 0)
        showToast(l10nTranslate('assets_autoReinvestRequiredTip'), 'info');
      else change({ period: index });
    },
  };
}

export type Calculator = ReturnType<typeof useCalculator>;
