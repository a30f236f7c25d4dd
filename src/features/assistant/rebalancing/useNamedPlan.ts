import { useSymbolTable } from '@/data/markets';
import type { AdvisedPosition, RebalancingPlan } from './RebalancingPlan';

/** A position that names no contract has that of its id, else that of its steps. */
export function useNamedPlan(plan: RebalancingPlan): RebalancingPlan {
  const contracts = useSymbolTable('future', ({ bySymbol }) => bySymbol);
  const nameOf = ({ contractId, steps }: AdvisedPosition) =>
    [...contracts.values()].find(({ record }) => record.id === contractId)?.symbol ??
    steps.find(({ symbol }) => symbol)?.symbol ??
    '';
  const positions = plan.positions.map((position) =>
    position.symbol ? position : { ...position, symbol: nameOf(position) },
  );
  return { ...plan, positions };
}
