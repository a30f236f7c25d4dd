import { type Contract, mostLeverageOf } from '@/data/futures/account';
import { type FuturesOrderRequest, OrderCode } from '@/data/futures/orders';
import { isOrderable, planOrder } from '@/lib/assistant';
import { tryParseDecimal } from '@/lib/decimal';
import type { Figure } from '@/lib/futures';
import { l10nTranslate } from '@/texts';
import { whyTargetsRefused } from '@/views/futures';
import { advisedContract } from '../advisedContract';
import { type ActionState, CLOSED_TEXTS } from '../cards/usedActions';
import type { AdvisedPlan } from './PlanItem';

/** The order of a plan, or the text's key that says what it lacks. */
export function planRequest(
  plan: AdvisedPlan,
  contract: Contract,
): FuturesOrderRequest | { readonly lack: string } {
  const order = planOrder(plan, advisedContract(contract));
  const { side, price, leverage, contracts, takeProfit, stopLoss } = order;
  if (plan.isGarbled || !leverage) return { lack: 'ai_planGarbled' };
  if (!side) return { lack: 'ai_planWithoutSide' };
  if (!price) return { lack: 'ai_planWithoutPrice' };
  if (!isOrderable(contracts)) return { lack: 'ai_aiTradingPlanInvalidSuggestedPosition' };
  return {
    contractId: contract.record.id,
    marginMode: plan.modes.marginMode,
    leverage,
    open: true,
    buy: side === 'long',
    type: OrderCode.goodTillCancelled,
    price: price.toString(),
    volume: contracts.toString(),
    orderUnit: 2,
    orderUnitType: 2,
    marginSource: 'PRINCIPAL_ONLY',
    takeProfit: takeProfit?.toString() ?? null,
    stopLoss: stopLoss?.toString() ?? null,
    // What the user has set for the position stays.
    targetVolume: contracts.toNumber(),
  };
}

/** A plan on its card, and what the market says to it. */
export interface PlanAtHand {
  readonly plan: AdvisedPlan;
  /** Undefined for one that the app doesn't know. */
  readonly contract: Contract | undefined;
  readonly isTrading: boolean;
  readonly lastPrice: Figure;
  readonly state: ActionState;
}

/** Why a plan can't be ordered at this moment, or null. */
export function whyHeldBack(atHand: PlanAtHand): string | null {
  const { plan, contract, isTrading, lastPrice, state } = atHand;
  if (state !== 'open') return l10nTranslate(CLOSED_TEXTS[state]);
  if (!contract) return l10nTranslate('ai_aiTradingPlanSymbolUnavailable');
  if (!isTrading) return l10nTranslate('ai_contractNotOpen');
  const request = planRequest(plan, contract);
  if ('lack' in request) return l10nTranslate(request.lack);
  if (request.leverage > mostLeverageOf(contract)) return l10nTranslate('ai_planLeverageTooHigh');
  if (!request.takeProfit && !request.stopLoss) return null;
  if (!lastPrice) return l10nTranslate('trade_noPriceYet');
  const { buy: buys, price } = request;
  const side = buys ? 'long' : 'short';
  return whyTargetsRefused(request, { buys, side, price: tryParseDecimal(price) }, lastPrice);
}
