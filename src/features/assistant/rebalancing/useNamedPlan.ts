import type { Contract } from '@/data/futures/account';
import { useSymbolTable } from '@/data/markets';
import type { AdvisedPosition, RebalancingPlan } from './RebalancingPlan';

/** A position that names no contract has that of its id, else that of its steps. */
export function namedPlan(plan: RebalancingPlan, contracts: readonly Contract[]): RebalancingPlan {
  const nameOf = ({ contractId, steps }: AdvisedPosition) =>
    contracts.find(({ record }) => record.id === contractId)?.symbol ??
    steps.find(({ symbol }) => symbol)?.symbol ??
    '';
  const positions = plan.positions.map((position) =>
    position.symbol ? position : { ...position, symbol: nameOf(position) },
  );
  return { ...plan, positions };
}

export const useNamedPlan = (plan: RebalancingPlan): RebalancingPlan =>
  namedPlan(plan, [...useSymbolTable('future', ({ bySymbol }) => bySymbol).values()]);
