import { useIsOpenForTrading, useSymbol } from '@/data/markets';
import { useCardActionState } from '../cards/usedActions';
import { useLastPrice } from '../toAdvisedContract';
import { findPlanProblem } from './buildPlanOrder';
import type { AdvisedPlan } from './PlanItem';

interface PlanProblemOptions {
  readonly plan: AdvisedPlan;
  readonly symbol: string;
  /** Key under which the plan is marked as used when it is ordered. */
  readonly actionKey: string;
  readonly writtenAt: number | null;
}

/** Returns why a plan can't be ordered at the present prices and time, or null. */
export function usePlanProblem({
  plan,
  symbol,
  actionKey,
  writtenAt,
}: PlanProblemOptions): string | null {
  return findPlanProblem({
    plan,
    contract: useSymbol('future', symbol),
    isTrading: useIsOpenForTrading('future', symbol),
    lastPrice: useLastPrice(symbol),
    state: useCardActionState(actionKey, writtenAt),
  });
}
