/*
 * Takes a coupon to its next step and keeps other coupons waiting meanwhile. The returned `use`
 * checks the futures account, then activates, claims or opens trading according to the coupon's
 * status. Activation first loops through loading the current funds and asking the user, until the
 * answer fits the latest data. After a change is sent, the coupon, bonus and balance queries are
 * reloaded.
 */
import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { balanceQueries, futuresAccountOf, useReloadBalances } from '@/data/assets/accounts';
import { activeBonusQuery, feeCouponQuery } from '@/data/futures/orders';
import { DECIDING_MS } from '@/data/sending';
import { toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { checkActivation } from '@/lib/rewards';
import { withinTime } from '@/lib/withinTime';
import { checkFuturesAccountOpen, dispatchDeepLink } from '@/navigation';
import { RequestError, reasonOf } from '@/net/http';
import { watchAbsence } from '@/platform/appLifecycle';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndTell } from '@/views/sending';
import { type Coupon, couponStatus } from '../Coupon';
import { activateCoupon, drawCoupon } from '../couponChanges';
import { couponLists, fetchActiveCoupon } from '../queries';
import { askToActivate } from './askToActivate';
import { type FundsInUse, fundsInUse, losesMore } from './fundsInUse';

/** What decides about a coupon, as it is now. */
async function situationNow(client: QueryClient) {
  // `staleTime: 0` makes the query client fetch again instead of answering from its cache. If one
  // of the three requests fails, the whole load fails, and `isAgreed` turns that into a message.
  const [assets, bonus, active] = await Promise.all([
    client.fetchQuery({ ...balanceQueries.futures, staleTime: 0 }),
    client.fetchQuery({ ...activeBonusQuery, staleTime: 0 }),
    fetchActiveCoupon(),
  ]);
  const account = futuresAccountOf(assets.accountList, 'USDT');
  // `||` lets an empty principal fall back to the available amount, while the text "0" is truthy
  // and stays.
  return {
    inUse: fundsInUse(active, bonus),
    principal: tryParseDecimal(account?.principal || account?.availableAmount),
    frozen: toDecimalOrZero(bonus?.frozenAmount),
  };
}

/** The exchange may book it a moment after its answer. */
const BOOKED_MS = 500;

/** The way on from each coupon: it is claimed, begins, or leads to the trade that it pays for. */
export function useCoupons() {
  const client = useQueryClient();
  const reloadBalances = useReloadBalances();
  // The ID of the coupon being handled, or null when idle. It acts as the lock for `use` and is
  // also returned to the component.
  const [busyId, setBusyId] = useState<string | null>(null);

  const reload = () => {
    for (const { queryKey } of [couponLists, activeBonusQuery, feeCouponQuery]) {
      void client.invalidateQueries({ queryKey });
    }
    void reloadBalances('futures', 'total');
  };

  /** Whether the user agrees to what it costs, also if that has changed while he was asked. */
  async function isAgreed(coupon: Coupon): Promise<boolean> {
    const session = currentSession();
    // `asked` is undefined before the first question and null if the user agreed when there was
    // nothing to lose. The difference matters: null can pass the check below, undefined can't, so
    // the user is asked at least once.
    for (let asked: FundsInUse | null | undefined; ; ) {
      let reason = l10nTranslate('common_networkError');
      const absence = watchAbsence();
      const situation = await whileLoading(
        withinTime(situationNow(client), DECIDING_MS).catch((error) => {
          if (error instanceof RequestError) reason = reasonOf(error, reason);
          return null;
        }),
      ).finally(absence.end);
      // Checked before anything is shown, so that a result loaded for an earlier session leads to
      // neither a message nor a question.
      if (!isCurrent(session)) return false;
      // Without it nobody could say what would be lost.
      if (!situation) {
        showToast(reason);
        return false;
      }
      const { inUse } = situation;
      // Data are loaded again after each agreement. If the user agreed to lose 12 and 11.9 is
      // left, activation goes ahead; at 12.1 the loop asks again with the new amount.
      const isAsAsked = asked !== undefined && !losesMore(inUse, asked);
      // Time away from the app during the load also leads to a new question, even if the amounts
      // are unchanged.
      if (isAsAsked && !absence.wasAway()) return true;
      const check = checkActivation(
        { type: coupon.type, value: toDecimalOrZero(coupon.couponValue) },
        { ...situation, active: inUse?.type ?? null },
      );
      // The session is compared again because the question can stay open for any length of time. A
      // refusal ends the loop without a message.
      if (!(await askToActivate(coupon, check, inUse)) || !isCurrent(session)) return false;
      asked = inUse;
    }
  }

  async function activate(coupon: Coupon) {
    if (!(await isAgreed(coupon))) return;
    const placed = l10nTranslate('growth_statusActivated');
    await sendAndTell(activateCoupon(coupon), { placed });
    reload();
    // The first reload may come too early to include the booking, so a second one follows.
    setTimeout(reload, BOOKED_MS);
  }

  async function draw(coupon: Coupon) {
    const placed = l10nTranslate('growth_claimSuccess');
    await sendAndTell(drawCoupon(coupon), { placed });
    reload();
  }

  // The account check comes first, so without an open futures account nothing is sent or opened. A
  // status other than the two handled here leads to trading.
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
      // A second tap on the same coupon is ignored silently; a tap on a different one gets a
      // message.
      if (busyId === coupon.id) return;
      // The last one may still be looked for.
      if (busyId !== null) return showToast(l10nTranslate('sending_busy'), 'info');
      setBusyId(coupon.id);
      // `finally` frees the lock after success, refusal and failure alike. Without it, a failed
      // request would block all coupons.
      void use(coupon).finally(() => setBusyId(null));
    },
  };
}
