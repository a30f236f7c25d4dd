import type { Contract } from '@/data/futures/account';
import { useSymbolTable } from '@/data/markets';
import type { AdvisedPosition, RebalancingPlan } from './RebalancingPlan';

/**
 * Adds missing symbols to the positions: the symbol of the position's contract, or else of one of
 * its steps.
 */
export function addMissingSymbols(
  plan: RebalancingPlan,
  contracts: readonly Contract[],
): RebalancingPlan {
  const symbolFor = ({ contractId, steps }: AdvisedPosition) =>
    contracts.find(({ record }) => record.id === contractId)?.symbol ??
    steps.find(({ symbol }) => symbol)?.symbol ??
    '';
  const positions = plan.positions.map((position) =>
    position.symbol ? position : { ...position, symbol: symbolFor(position) },
  );
  return { ...plan, positions };
}

export const usePlanWithSymbols = (plan: RebalancingPlan): RebalancingPlan =>
  addMissingSymbols(plan, [...useSymbolTable('future', ({ bySymbol }) => bySymbol).values()]);
