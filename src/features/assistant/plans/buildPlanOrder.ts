import { type Contract, maxContractLeverage } from '@/data/futures/account';
import { type FuturesOrderRequest, OrderTypeCode } from '@/data/futures/orders';
import { calculateAdvisedOrder, isOrderable } from '@/lib/assistant';
import { tryParseDecimal } from '@/lib/decimal';
import type { NullableDecimal } from '@/lib/futures';
import { l10nTranslate } from '@/texts';
import { findOrderTargetProblem } from '@/views/futures';
import { type ActionState, UNAVAILABLE_TEXTS } from '../cards/usedActions';
import { toAdvisedContract } from '../toAdvisedContract';
import type { AdvisedPlan } from './PlanItem';

/** Returns the order of a plan, or the key of a text that says why the plan can't be ordered. */
export function buildPlanOrder(
  plan: AdvisedPlan,
  contract: Contract,
): FuturesOrderRequest | { readonly problemKey: string } {
  const order = calculateAdvisedOrder(plan, toAdvisedContract(contract));
  const { side, price, leverage, contracts, takeProfit, stopLoss } = order;
  if (plan.isGarbled || !leverage) return { problemKey: 'ai_planGarbled' };
  if (!side) return { problemKey: 'ai_planWithoutSide' };
  if (!price) return { problemKey: 'ai_planWithoutPrice' };
  if (!isOrderable(contracts)) return { problemKey: 'ai_aiTradingPlanInvalidSuggestedPosition' };
  return {
    contractId: contract.record.id,
    marginMode: plan.modes.marginMode,
    leverage,
    open: true,
    buy: side === 'long',
    type: OrderTypeCode.goodTillCancelled,
    price: price.toString(),
    volume: contracts.toString(),
    // The exchange expects both codes in orders for the assistant's plans.
    orderUnit: 2,
    orderUnitType: 2,
    marginSource: 'PRINCIPAL_ONLY',
    takeProfit: takeProfit?.toString() ?? null,
    stopLoss: stopLoss?.toString() ?? null,
    // Limits take profit and stop loss to the contracts of this order, so that those of an open
    // position stay.
    targetVolume: contracts.toNumber(),
  };
}

/** Plan with everything that decides whether it can be ordered now. */
export interface PlanSituation {
  readonly plan: AdvisedPlan;
  /** Undefined if the app doesn't know the contract. */
  readonly contract: Contract | undefined;
  readonly isTrading: boolean;
  readonly lastPrice: NullableDecimal;
  readonly state: ActionState;
}

/** Returns why a plan can't be ordered at the moment, or null. */
export function findPlanProblem(situation: PlanSituation): string | null {
  const { plan, contract, isTrading, lastPrice, state } = situation;
  if (state !== 'open') return l10nTranslate(UNAVAILABLE_TEXTS[state]);
  if (!contract) return l10nTranslate('ai_aiTradingPlanSymbolUnavailable');
  if (!isTrading) return l10nTranslate('ai_contractNotOpen');
  const request = buildPlanOrder(plan, contract);
  if ('problemKey' in request) return l10nTranslate(request.problemKey);
  if (request.leverage > maxContractLeverage(contract))
    return l10nTranslate('ai_planLeverageTooHigh');
  if (!request.takeProfit && !request.stopLoss) return null;
  if (!lastPrice) return l10nTranslate('trade_noPriceYet');
  const { buy: buys, price } = request;
  const side = buys ? 'long' : 'short';
  return findOrderTargetProblem(request, { buys, side, price: tryParseDecimal(price) }, lastPrice);
}
