import { keepPreviousData, useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useAccountFeatures } from '@/data/assets/accountFeatures';
import { useCoinBalance } from '@/data/assets/accounts';
import { type EarnProductDetail, earnQueries, type Subscription } from '@/data/earn';
import { tryParseDecimal } from '@/lib/decimal';
import {
  checkSubscription,
  dayInterest,
  mostSubscribable,
  type SubscriptionLimits,
} from '@/lib/earn';
import { failureText, isUnanswered, RequestError } from '@/net/http';
import { useIsSettled } from '@/ui-kit/hooks/useIsSettled';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { showToast } from '@/ui-kit/Toast/showToast';

/** Null as long as one of them isn't known: nothing can be subscribed by guesswork. */
function limitsOf(product: EarnProductDetail | undefined): SubscriptionLimits | null {
  const minPurchaseAmount = tryParseDecimal(product?.minPurchaseAmount);
  const maxPurchaseAmount = tryParseDecimal(product?.maxPurchaseAmount);
  const positionAmount = tryParseDecimal(product?.positionAmount);
  return minPurchaseAmount && maxPurchaseAmount && positionAmount
    ? { minPurchaseAmount, maxPurchaseAmount, positionAmount }
    : null;
}

/** What the user wants in place of what holds: once that has changed elsewhere, it counts. */
interface Switched {
  readonly productId: string;
  readonly isOn: boolean;
  readonly instead: boolean;
}

/** The product that is chosen, what is typed, and what follows from both. */
export function useSubscribeForm(opened: string) {
  const client = useQueryClient();
  const [wanted, setWanted] = useState({ productId: opened, amount: '', returns: 0 });
  const { productId, amount, returns } = wanted;
  const [switched, setSwitched] = useState<Switched | null>(null);
  const { needsEarnConsent } = useAccountFeatures();
  const detail = useQuery({
    ...earnQueries.product(productId),
    // What is shown meanwhile can't be bought.
    placeholderData: keepPreviousData,
  });
  const product = detail.data;
  const isThere = product?.productId === productId;
  const isOnSale = isThere && product.status === 'SUBSCRIBING';
  // One that comes back by itself could be bought by a tap that was meant for the other.
  const isRead = useIsSettled(`${productId} ${returns}`);

  const limits = limitsOf(product);
  const available = tryParseDecimal(useCoinBalance(product?.coin ?? '')?.normalBalance);
  const typed = tryParseDecimal(amount);
  const rate = tryParseDecimal(product?.annualRate);
  const problem = typed && limits && available ? checkSubscription(typed, limits, available) : null;
  const holds = product?.autoSubscribe ?? false;
  const isMeant = switched?.productId === productId && switched.instead === holds;
  const isAutomatic = isMeant ? switched.isOn : holds;

  /** Null while something is missing, unknown or wrong. */
  const order: Subscription | null =
    isOnSale && isRead && !needsEarnConsent && typed && limits && available && !problem
      ? { product, amount: typed, isAutomatic }
      : null;

  const setAmount = (text: string) => setWanted((now) => ({ ...now, amount: text }));
  /**
   * One that can't be had gives way to the one that is shown, with what was typed for that. A lost answer says nothing
   * of one that is known.
   */
  async function choose(id: string) {
    if (id === productId) return;
    const isHere = watchPlace();
    const before = { productId: product?.productId ?? productId, amount };
    setWanted((now) => ({ ...now, productId: id }));
    const query = earnQueries.product(id);
    try {
      await client.fetchQuery({ ...query, retry: false });
    } catch (error) {
      const isRefused = error instanceof RequestError && !isUnanswered(error);
      if (!isRefused && client.getQueryData(query.queryKey)) return;
      setWanted((now) => (now.productId === id ? { ...before, returns: now.returns + 1 } : now));
      if (isHere()) showToast(failureText(error));
    }
  }

  return {
    productId,
    choose,
    detail,
    product,
    isThere,
    isOnSale,
    limits,
    available,
    amount,
    setAmount,
    /** Undefined while nobody knows how much that is. */
    fillMost:
      limits && available ? () => setAmount(`${mostSubscribable(limits, available)}`) : undefined,
    problem,
    /** For a day; null while the rate isn't known. */
    estimate: rate && (typed ? dayInterest(typed, rate) : rate.times(0)),
    isAutomatic,
    setAutomatic: (isOn: boolean) => setSwitched({ productId, isOn, instead: holds }),
    order,
    clear() {
      setAmount('');
      setSwitched(null);
    },
  };
}

export type SubscribeForm = ReturnType<typeof useSubscribeForm>;
