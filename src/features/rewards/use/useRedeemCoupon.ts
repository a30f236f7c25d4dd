import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { balanceQueries, futuresAccountOf, useReloadBalances } from '@/data/assets/accounts';
import { activeBonusQuery, feeCouponQuery } from '@/data/futures/orders';
import { SLOW_CHECK_LIMIT_MS } from '@/data/sending';
import { toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { checkActivation } from '@/lib/rewards';
import { withTimeout } from '@/lib/withTimeout';
import { checkFuturesAccountOpen, dispatchDeepLink } from '@/navigation';
import { failureMessageOf, RequestError } from '@/net/http';
import { detectBackgrounding } from '@/platform/appLifecycle';
import { currentSession, isCurrentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndShowOutcome } from '@/views/sending';
import { type Coupon, couponStatus } from '../Coupon';
import { activateCoupon, claimCouponAction } from '../couponActions';
import { couponQueryFilters, fetchActiveCoupon } from '../queries';
import { confirmActivation } from './confirmActivation';
import { type FundsInUse, fundsInUse, losesMore } from './fundsInUse';

/** Loads the current data on which the activation of a coupon depends. */
async function situationNow(client: QueryClient) {
  const [assets, bonus, active] = await Promise.all([
    client.fetchQuery({ ...balanceQueries.futures, staleTime: 0 }),
    client.fetchQuery({ ...activeBonusQuery, staleTime: 0 }),
    fetchActiveCoupon(),
  ]);
  const account = futuresAccountOf(assets.accountList, 'USDT');
  return {
    inUse: fundsInUse(active, bonus),
    principal: tryParseDecimal(account?.principal || account?.availableAmount),
    frozen: toDecimalOrZero(bonus?.frozenAmount),
  };
}

/**
 * Delay before the second reload: the exchange may credit the coupon shortly after its response.
 */
const BOOKED_MS = 500;

/**
 * Returns `use()`, which claims a coupon, activates it, or opens futures trading if it is already
 * active.
 */
export function useRedeemCoupon() {
  const client = useQueryClient();
  const reloadBalances = useReloadBalances();
  const [busyId, setBusyId] = useState<string | null>(null);

  const reload = () => {
    for (const { queryKey } of [couponQueryFilters, activeBonusQuery, feeCouponQuery]) {
      void client.invalidateQueries({ queryKey });
    }
    void reloadBalances('futures', 'total');
  };

  /**
   * Asks the user to confirm the activation, and asks again if they would lose more by then.
   * Returns whether they agree.
   */
  async function isAgreed(coupon: Coupon): Promise<boolean> {
    const session = currentSession();
    for (let asked: FundsInUse | null | undefined; ; ) {
      let reason = l10nTranslate('common_networkError');
      const absence = detectBackgrounding();
      const situation = await blockPageWhile(
        withTimeout(situationNow(client), SLOW_CHECK_LIMIT_MS).catch((error) => {
          if (error instanceof RequestError) reason = failureMessageOf(error, reason);
          return null;
        }),
      ).finally(absence.end);
      if (!isCurrentSession(session)) return false;
      // Without these data, the app can't tell the user what they would lose.
      if (!situation) {
        showToast(reason);
        return false;
      }
      const { inUse } = situation;
      const isAsAsked = asked !== undefined && !losesMore(inUse, asked);
      if (isAsAsked && !absence.wasAway()) return true;
      const check = checkActivation(
        { type: coupon.type, value: toDecimalOrZero(coupon.couponValue) },
        { ...situation, active: inUse?.type ?? null },
      );
      if (!(await confirmActivation(coupon, check, inUse)) || !isCurrentSession(session))
        return false;
      asked = inUse;
    }
  }

  async function activate(coupon: Coupon) {
    if (!(await isAgreed(coupon))) return;
    const placed = l10nTranslate('growth_statusActivated');
    await sendAndShowOutcome(activateCoupon(coupon), { placed });
    reload();
    setTimeout(reload, BOOKED_MS);
  }

  async function draw(coupon: Coupon) {
    const placed = l10nTranslate('growth_claimSuccess');
    await sendAndShowOutcome(claimCouponAction(coupon), { placed });
    reload();
  }

  async function use(coupon: Coupon) {
    if (!checkFuturesAccountOpen()) return;
    const status = couponStatus(coupon);
    if (status === 'init') await activate(coupon);
    else if (status === 'pendingReceive') await draw(coupon);
    else dispatchDeepLink('main/futures');
  }
  return {
    busyId,
    use(coupon: Coupon) {
      if (busyId === coupon.id) return;
      // The request for another coupon is still pending, or its outcome is being checked.
      if (busyId !== null) return showToast(l10nTranslate('sending_busy'), 'info');
      setBusyId(coupon.id);
      void use(coupon).finally(() => setBusyId(null));
    },
  };
}
