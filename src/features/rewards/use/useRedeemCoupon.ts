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
import { activateCouponAction, claimCouponAction } from '../couponActions';
import { couponQueryFilters, fetchActiveCoupon } from '../queries';
import { confirmActivation } from './confirmActivation';
import { type FundsInUse, fundsInUse, losesMore } from './fundsInUse';

/** Loads the current data on which the activation of a coupon depends. */
async function loadActivationData(client: QueryClient) {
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
const SECOND_RELOAD_DELAY_MS = 500;

/**
 * Returns `redeem()`, which claims a coupon, activates it, or opens futures trading if it is
 * already active.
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
   * Asks the user to confirm the activation. Asks again if they would lose more by then, or if the
   * app was in the background while the data were loading. Returns whether they agree.
   */
  async function confirmWithCurrentData(coupon: Coupon): Promise<boolean> {
    const session = currentSession();
    /**
     * Funds that the user has agreed to lose. Null if there were none, undefined before the first
     * question.
     */
    let confirmed: FundsInUse | null | undefined;
    while (true) {
      let reason = l10nTranslate('common_networkError');
      const backgrounding = detectBackgrounding();
      const activationData = await blockPageWhile(
        withTimeout(loadActivationData(client), SLOW_CHECK_LIMIT_MS).catch((error) => {
          if (error instanceof RequestError) reason = failureMessageOf(error, reason);
          return null;
        }),
      ).finally(backgrounding.end);
      if (!isCurrentSession(session)) return false;
      // Without these data, the app can't tell the user what they would lose.
      if (!activationData) {
        showToast(reason);
        return false;
      }
      const { inUse } = activationData;
      const hasConfirmedLoss = confirmed !== undefined && !losesMore(inUse, confirmed);
      if (hasConfirmedLoss && !backgrounding.wasAway()) return true;
      const check = checkActivation(
        { type: coupon.type, value: toDecimalOrZero(coupon.couponValue) },
        { ...activationData, active: inUse?.type ?? null },
      );
      if (!(await confirmActivation(coupon, check, inUse)) || !isCurrentSession(session))
        return false;
      confirmed = inUse;
    }
  }

  async function activate(coupon: Coupon) {
    if (!(await confirmWithCurrentData(coupon))) return;
    const placed = l10nTranslate('growth_statusActivated');
    await sendAndShowOutcome(activateCouponAction(coupon), { placed });
    reload();
    setTimeout(reload, SECOND_RELOAD_DELAY_MS);
  }

  async function claim(coupon: Coupon) {
    const placed = l10nTranslate('growth_claimSuccess');
    await sendAndShowOutcome(claimCouponAction(coupon), { placed });
    reload();
  }

  async function claimActivateOrTrade(coupon: Coupon) {
    if (!checkFuturesAccountOpen()) return;
    const status = couponStatus(coupon);
    if (status === 'init') await activate(coupon);
    else if (status === 'pendingReceive') await claim(coupon);
    else dispatchDeepLink('main/futures');
  }
  return {
    busyId,
    redeem(coupon: Coupon) {
      if (busyId === coupon.id) return;
      // The request for another coupon is still pending, or its outcome is being checked.
      if (busyId !== null) return showToast(l10nTranslate('sending_busy'), 'info');
      setBusyId(coupon.id);
      void claimActivateOrTrade(coupon).finally(() => setBusyId(null));
    },
  };
}
