import type { EarnProduct, EarnProductType } from '@/data/earn';
import { toDecimalOrZero } from '@/lib/decimal';
import { calculateEarnings } from '@/lib/earn';
import { createUserDraft } from '@/session';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { findBestProduct } from '../products/findBestProduct';

/** Index of the preselected period: three years for flexible products, two terms for fixed ones. */
const DEFAULT_PERIOD_INDEX: Readonly<Record<EarnProductType, number>> = { FLEXIBLE: 2, FIXED: 1 };

const DEFAULT_COIN = 'USDT';

interface CalculatorEntries {
  readonly amount: string;
  /** `type` and `periodIndex` are null until the user chooses them. */
  readonly type: EarnProductType | null;
  readonly periodIndex: number | null;
  readonly productId: string;
  readonly reinvests: boolean;
  /** Doesn't affect the estimated earnings. */
  readonly autoSubscribes: boolean;
}

/** Keeps the entries while the user visits another page, such as a product. */
const { useDraft, changeDraft } = createUserDraft<CalculatorEntries>({
  amount: '1000',
  type: null,
  periodIndex: null,
  productId: '',
  reinvests: true,
  autoSubscribes: true,
});

/** State of the earnings calculator: the user's choices, and the earnings for each period. */
export function useCalculator(products: readonly EarnProduct[]) {
  const { amount, productId, reinvests, autoSubscribes, ...entries } = useDraft();
  const change = (changes: Partial<CalculatorEntries>) => changeDraft(() => changes);

  const isAnyFlexible = products.some(({ productType }) => productType === 'FLEXIBLE');
  const type = entries.type ?? (isAnyFlexible ? 'FLEXIBLE' : 'FIXED');
  const periodIndex = entries.periodIndex ?? DEFAULT_PERIOD_INDEX[type];
  const productsOfType = products.filter(({ productType }) => productType === type);
  const product =
    productsOfType.find(({ id }) => id === productId) ??
    productsOfType.find(({ coin }) => coin.toUpperCase() === DEFAULT_COIN) ??
    productsOfType[0];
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
      change({ type: next, productId: best?.id ?? '', reinvests: true, periodIndex: null });
    },
    productsOfType,
    product,
    chooseProduct: (id: string) => change({ productId: id }),
    coins: [...new Set(productsOfType.map(({ coin }) => coin))],
    chooseCoin: (coin: string) =>
      change({
        productId:
          findBestProduct(productsOfType.filter((product) => product.coin === coin))?.id ??
          productId,
      }),
    reinvests,
    switchReinvesting: (isOn: boolean) => change({ reinvests: isOn, periodIndex: isOn ? 1 : 0 }),
    autoSubscribes,
    setAutoSubscribes: (isOn: boolean) => change({ autoSubscribes: isOn }),
    periods,
    /** Index of the selected period in `periods`. */
    periodIndex,
    choosePeriod(index: number) {
      // Without auto-reinvest, a fixed product earns for a single term only.
      if (type === 'FIXED' && !reinvests && index > 0)
        showToast(l10nTranslate('assets_autoReinvestRequiredTip'), 'info');
      else change({ periodIndex: index });
    },
  };
}

export type Calculator = ReturnType<typeof useCalculator>;
