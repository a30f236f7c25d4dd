import { useState } from 'react';
import type { EarnProduct, EarnProductType } from '@/data/earn';
import { toDecimalOrZero } from '@/lib/decimal';
import { calculateEarnings } from '@/lib/earn';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { bestOf } from '../products/bestOf';

/** The period that is chosen at first: three years, or two terms in a row. */
const USUAL_PERIOD: Readonly<Record<EarnProductType, number>> = { FLEXIBLE: 2, FIXED: 1 };

const FIRST_COIN = 'USDT';

/** An amount, a product, and what the one would earn in the other. */
export function useCalculator(products: readonly EarnProduct[]) {
  const [amount, setAmount] = useState('1000');
  const [chosenType, setType] = useState<EarnProductType | null>(null);
  const [productId, setProductId] = useState('');
  const [reinvests, setReinvests] = useState(true);
  const [subscribesIdle, setSubscribesIdle] = useState(true);
  const [chosenPeriod, setPeriod] = useState<number | null>(null);

  const isAnyFlexible = products.some(({ productType }) => productType === 'FLEXIBLE');
  const type = chosenType ?? (isAnyFlexible ? 'FLEXIBLE' : 'FIXED');
  const period = chosenPeriod ?? USUAL_PERIOD[type];
  const offered = products.filter(({ productType }) => productType === type);
  const product =
    offered.find(({ id }) => id === productId) ??
    offered.find(({ coin }) => coin.toUpperCase() === FIRST_COIN) ??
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
    setAmount,
    type,
    chooseType(next: EarnProductType) {
      if (next === type) return;
      setType(next);
      setProductId(bestOf(products.filter((one) => one.productType === next))?.id ?? '');
      setReinvests(true);
      setPeriod(null);
    },
    offered,
    product,
    chooseProduct: setProductId,
    coins: [...new Set(offered.map(({ coin }) => coin))],
    chooseCoin: (coin: string) =>
      setProductId(bestOf(offered.filter((one) => one.coin === coin))?.id ?? productId),
    reinvests,
    switchReinvesting(isOn: boolean) {
      setReinvests(isOn);
      setPeriod(isOn ? 1 : 0);
    },
    subscribesIdle,
    setSubscribesIdle,
    periods,
    period,
    choosePeriod(index: number) {
      // A single term is all that can be told without the next one.
      if (type === 'FIXED' && !reinvests && index > 0)
        showToast(l10nTranslate('assets_autoReinvestRequiredTip'), 'info');
      else setPeriod(index);
    },
  };
}

export type Calculator = ReturnType<typeof useCalculator>;
