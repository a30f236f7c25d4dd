import type { Contract } from '@/data/futures/account';
import { useSymbolTable } from '@/data/markets';
import type { AdvisedPosition, RebalancingPlan } from './RebalancingPlan';

/** Adds missing symbols to the positions: that of the contract id, or else that of a step. */
export function addMissingSymbols(
  plan: RebalancingPlan,
  contracts: readonly Contract[],
): RebalancingPlan {
  const nameOf = ({ contractId, steps }: AdvisedPosition) =>
    contracts.find(({ record }) => record.id === contractId)?.symbol ??
    steps.find(({ symbol }) => symbol)?.symbol ??
    '';
  const positions = plan.positions.map((position) =>
    position.symbol ? position : { ...position, symbol: nameOf(position) },
  );
  return { ...plan, positions };
}

export const usePlanWithSymbols = (plan: RebalancingPlan): RebalancingPlan =>
  addMissingSymbols(plan, [...useSymbolTable('future', ({ bySymbol }) => bySymbol).values()]);
