import { keepPreviousData, useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useAccountFeatures } from '@/data/assets/accountFeatures';
import { useCoinBalance } from '@/data/assets/accounts';
import { type EarnProductDetail, type EarnSubscription, earnQueries } from '@/data/earn';
import { tryParseDecimal } from '@/lib/decimal';
import {
  checkSubscription,
  dayInterest,
  maxSubscription,
  type SubscriptionLimits,
} from '@/lib/earn';
import { isUndecided, loadErrorText, RequestError } from '@/net/http';
import { useHasStoppedChanging } from '@/ui-kit/hooks/useHasStoppedChanging';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { showToast } from '@/ui-kit/Toast/showToast';

/** Returns null if any of the limits is unknown: the amount can't be checked without them. */
function limitsOf(product: EarnProductDetail | undefined): SubscriptionLimits | null {
  const minPurchaseAmount = tryParseDecimal(product?.minPurchaseAmount);
  const maxPurchaseAmount = tryParseDecimal(product?.maxPurchaseAmount);
  const positionAmount = tryParseDecimal(product?.positionAmount);
  return minPurchaseAmount && maxPurchaseAmount && positionAmount
    ? { minPurchaseAmount, maxPurchaseAmount, positionAmount }
    : null;
}

/**
 * The user's choice for auto-subscribe or auto-reinvest. Ignored if the setting has meanwhile been
 * changed elsewhere, so that it differs from `replacedSetting`.
 */
interface AutoInvestChoice {
  readonly productId: string;
  readonly isOn: boolean;
  readonly replacedSetting: boolean;
}

/**
 * State of the subscribe form: the selected product, the typed amount, and what follows from both.
 */
export function useSubscribeForm(initialProductId: string) {
  const client = useQueryClient();
  const [entries, setEntries] = useState({
    productId: initialProductId,
    amount: '',
    // How often the form has returned to the previous product, see `selectProduct`.
    revertCount: 0,
  });
  const { productId, amount, revertCount } = entries;
  const [autoInvestChoice, setAutoInvestChoice] = useState<AutoInvestChoice | null>(null);
  const { needsEarnConsent } = useAccountFeatures();
  const detail = useQuery({
    ...earnQueries.product(productId),
    // Shows the previous product while the next one is loading. The user can't subscribe to it, see
    // `isLoaded`.
    placeholderData: keepPreviousData,
  });
  const product = detail.data;
  const isLoaded = product?.productId === productId;
  const isOnSale = isLoaded && product.status === 'SUBSCRIBING';
  // False for a moment after the product has changed. If the form returns to the previous product
  // automatically, a quick tap may still be meant for the other one.
  const isSettled = useHasStoppedChanging(`${productId} ${revertCount}`);

  const limits = limitsOf(product);
  const available = tryParseDecimal(useCoinBalance(product?.coin ?? '')?.normalBalance);
  const typed = tryParseDecimal(amount);
  const rate = tryParseDecimal(product?.annualRate);
  const problem = typed && limits && available ? checkSubscription(typed, limits, available) : null;
  const savedSetting = product?.autoSubscribe ?? false;
  const isChoiceValid =
    autoInvestChoice?.productId === productId && autoInvestChoice.replacedSetting === savedSetting;
  const isAutomatic = isChoiceValid ? autoInvestChoice.isOn : savedSetting;

  /** Subscription to send. Null until the form is complete and valid. */
  const subscription: EarnSubscription | null =
    isOnSale && isSettled && !needsEarnConsent && typed && limits && available && !problem
      ? { product, amount: typed, isAutomatic }
      : null;

  const setAmount = (text: string) => setEntries((current) => ({ ...current, amount: text }));
  /**
   * Selects another product. If it can't be loaded, returns to the displayed product and its typed
   * amount. A cached product stays selected, unless the exchange refuses it.
   */
  async function selectProduct(id: string) {
    if (id === productId) return;
    const isStillHere = createStillHereCheck();
    const before = { productId: product?.productId ?? productId, amount };
    setEntries((current) => ({ ...current, productId: id }));
    const query = earnQueries.product(id);
    try {
      await client.fetchQuery({ ...query, retry: false });
    } catch (error) {
      const isRefused = error instanceof RequestError && !isUndecided(error);
      if (!isRefused && client.getQueryData(query.queryKey)) return;
      setEntries((current) =>
        current.productId === id ? { ...before, revertCount: current.revertCount + 1 } : current,
      );
      if (isStillHere()) showToast(loadErrorText(error));
    }
  }

  return {
    productId,
    selectProduct,
    detail,
    product,
    isLoaded,
    isOnSale,
    limits,
    available,
    amount,
    setAmount,
    /** Fills in the highest possible amount. Undefined while that isn't known. */
    fillMax:
      limits && available ? () => setAmount(`${maxSubscription(limits, available)}`) : undefined,
    problem,
    /** Estimated earnings per day; null while the rate isn't known. */
    estimate: rate && (typed ? dayInterest(typed, rate) : rate.times(0)),
    isAutomatic,
    setAutomatic: (isOn: boolean) =>
      setAutoInvestChoice({ productId, isOn, replacedSetting: savedSetting }),
    subscription,
    clear() {
      setAmount('');
      setAutoInvestChoice(null);
    },
  };
}

export type SubscribeForm = ReturnType<typeof useSubscribeForm>;
