import { useIsOpenForTrading, useSymbol } from '@/data/markets';
import { useLastPrice } from '../advisedContract';
import { useActionState } from '../cards/usedActions';
import type { AdvisedPlan } from './PlanItem';
import { whyHeldBack } from './planRequest';

interface Planned {
  readonly plan: AdvisedPlan;
  readonly symbol: string;
  /** Under which it is marked once it is ordered. */
  readonly actionKey: string;
  readonly writtenAt: number | null;
}

/** Why a plan can't be ordered by the prices and the clock of now, or null. */
export function usePlanProblem({ plan, symbol, actionKey, writtenAt }: Planned): string | null {
  return whyHeldBack({
    plan,
    contract: useSymbol('future', symbol),
    isTrading: useIsOpenForTrading('future', symbol),
    lastPrice: useLastPrice(symbol),
    state: useActionState(actionKey, writtenAt),
  });
}
