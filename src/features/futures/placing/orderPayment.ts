import type { QueryClient } from '@tanstack/react-query';
import {
  activeBonusQuery,
  type BonusFunds,
  type FuturesOrderRequest,
  isBonusExpired,
  type OrderCost,
  paymentWithBonus,
} from '@/data/futures/orders';
import { passesCheckOrNotify } from '@/data/sending';
import { fetchLatest, loadErrorText } from '@/net/http';
import { l10nTranslate } from '@/texts';
import {
  isOnlyClosing,
  type OrderConditions,
  type OrderPlan,
  openingFeeRate,
} from '../form/orderPlan';
import type { PlannedForm } from '../form/useFuturesOrderForm';
import type { PreparedOrder } from './prepareOrder';

/**
 * Returns null if a figure is unknown, and for orders that only close a position, as those cost no
 * margin.
 */
export function costOf(plan: OrderPlan, conditions: OrderConditions): OrderCost | null {
  const { margin, leverage } = plan;
  if (!margin || isOnlyClosing(plan)) return null;
  return { margin, fee: margin.times(leverage).times(openingFeeRate(conditions)), leverage };
}

/**
 * Returns the text key of the reason why the order can't be paid as the user has chosen, or null.
 */
export function paymentProblem({
  cost,
  funds,
  isBonusUsed,
}: {
  readonly cost: OrderCost;
  readonly funds: BonusFunds | null;
  readonly isBonusUsed: boolean;
}): 'growth_tradingBonusUnavailable' | 'trade_mostToOpen' | null {
  if (!funds) return null;
  const payment = isBonusUsed ? paymentWithBonus(funds, cost) : { own: cost.margin };
  if (!payment) return 'growth_tradingBonusUnavailable';
  return funds.own && payment.own.gt(funds.own) ? 'trade_mostToOpen' : null;
}

/**
 * Returns whether the user must confirm who pays, because the bonus can't pay for the order or
 * isn't loaded.
 */
export function needsPayerChoice(
  { conditions, bonusStatus }: PlannedForm,
  { plan }: PreparedOrder,
): boolean {
  if (plan.opens && !isOnlyClosing(plan) && bonusStatus !== 'loaded') return true;
  const cost = plan.opens && conditions ? costOf(plan, conditions) : null;
  const funds = conditions?.funds ?? null;
  return cost !== null && paymentProblem({ cost, funds, isBonusUsed: true }) !== null;
}

/**
 * Returns options for `sendFuturesOrder`. If the bonus has expired, they add a check before
 * sending: only the exchange knows whether the bonus still pays.
 */
export function expiredBonusCheck(client: QueryClient, { marginSource }: FuturesOrderRequest) {
  const bonus = client.getQueryData(activeBonusQuery.queryKey);
  const isUsed = marginSource === 'TRADING_BONUS' || marginSource === 'TRIAL_AND_PRINCIPAL';
  if (!isUsed || !bonus || !isBonusExpired(bonus)) return {};
  return {
    checkBeforeSending: () => passesCheckOrNotify(findProblem(client)),
    hasSlowCheck: true,
  };
}

async function findProblem(client: QueryClient): Promise<string | null> {
  try {
    const bonus = await fetchLatest(client, activeBonusQuery);
    return bonus ? null : l10nTranslate('trade_bonusEnded');
  } catch (error) {
    // Drops the cached bonus, so that the next tap asks whether the user's own money should pay.
    void client.resetQueries(activeBonusQuery);
    return loadErrorText(error);
  }
}
