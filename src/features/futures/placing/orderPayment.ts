import type { QueryClient } from '@tanstack/react-query';
import {
  activeBonusQuery,
  type FuturesOrderRequest,
  hasEnded,
  type OrderCost,
  type OrderFunds,
  paymentWithBonus,
} from '@/data/futures/orders';
import { isUnopposedOrTell } from '@/data/sending';
import { askLatest, failureText } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { type OrderPlan, type OrderSetting, onlyEnds, openingFeeRate } from '../form/orderPlan';
import type { PlannedForm } from '../form/useFuturesOrderForm';
import type { PreparedOrder } from './prepareOrder';

/** Null while something of it isn't known, and where nobody has to pay as it only ends a position. */
export function costOf(plan: OrderPlan, setting: OrderSetting): OrderCost | null {
  const { margin, leverage } = plan;
  if (!margin || onlyEnds(plan)) return null;
  return { margin, fee: margin.times(leverage).times(openingFeeRate(setting)), leverage };
}

/** What keeps an order from being paid as the user has chosen: the key of the sentence for it. */
export function paymentProblem(
  cost: OrderCost,
  funds: OrderFunds | null,
  isBonusUsed: boolean,
): 'growth_tradingBonusUnavailable' | 'trade_mostToOpen' | null {
  if (!funds) return null;
  const payment = isBonusUsed ? paymentWithBonus(funds, cost) : { own: cost.margin };
  if (!payment) return 'growth_tradingBonusUnavailable';
  return funds.own && payment.own.gt(funds.own) ? 'trade_mostToOpen' : null;
}

/** Whether the bonus can't carry an order, or isn't known: then the user is asked in any case. */
export function needsChoice({ setting, bonus }: PlannedForm, { plan }: PreparedOrder): boolean {
  if (plan.opens && !onlyEnds(plan) && bonus !== 'known') return true;
  const cost = plan.opens && setting ? costOf(plan, setting) : null;
  return cost !== null && paymentProblem(cost, setting?.funds ?? null, true) !== null;
}

/** Whether a bonus still pays once its time is over, only the exchange can tell: an order waits for that. */
export function lookAtBonus(client: QueryClient, { marginSource }: FuturesOrderRequest) {
  const bonus = client.getQueryData(activeBonusQuery.queryKey);
  const isUsed = marginSource === 'TRADING_BONUS' || marginSource === 'TRIAL_AND_PRINCIPAL';
  if (!isUsed || !bonus || !hasEnded(bonus)) return {};
  return { mayLeave: () => isUnopposedOrTell(findObjection(client)), decides: true };
}

async function findObjection(client: QueryClient): Promise<string | null> {
  try {
    const bonus = await askLatest(client, activeBonusQuery);
    return bonus ? null : l10nTranslate('trade_bonusEnded');
  } catch (error) {
    // Now nobody knows of a bonus: the next tap asks whether own money shall pay.
    void client.resetQueries(activeBonusQuery);
    return failureText(error);
  }
}
