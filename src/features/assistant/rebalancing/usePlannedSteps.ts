import { useFuturesPositions } from '@/data/futures/account';
import { useFuturesTriggerOrders } from '@/data/futures/orders';
import { useLastPrices, useSymbolTable } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import type { NullableDecimal } from '@/lib/futures';
import {
  type MatchedPosition,
  matchPosition,
  prepareStep,
  type StepValues,
  type ValueOrProblem,
} from './prepareStep';
import type { AdvisedPosition, AdvisedStep, RebalancingPlan } from './RebalancingPlan';
import type { SendableStep } from './rebalancingBody';

/**
 * Advised step with the values to send at the present prices and positions, or the reason why it
 * can't be sent.
 */
export interface PlannedStep {
  readonly step: AdvisedStep;
  readonly advised: AdvisedPosition;
  readonly matched: MatchedPosition | null;
  readonly values: StepValues | null;
  readonly problem: string | null;
  /**
   * Whether the position already meets the advice. The step then isn't sent, and doesn't count as
   * failed.
   */
  readonly isUnnecessary: boolean;
  readonly lastPrice: NullableDecimal;
  /** Everything that is sent for the same position. */
  readonly positionValues: readonly StepValues[];
}

export function usePlannedSteps({ positions }: RebalancingPlan): readonly PlannedStep[] {
  const contracts = useSymbolTable('future', ({ bySymbol }) => bySymbol);
  const openPositions = useFuturesPositions();
  const triggers = useFuturesTriggerOrders();
  const lastPrices = useLastPrices(positions.map(({ symbol }) => symbol));
  return positions.flatMap((advised, positionIndex) => {
    const match = matchPosition(advised, contracts.get(advised.symbol), openPositions);
    const lastPrice = tryParseDecimal(lastPrices[positionIndex]);
    const checked = advised.steps.map(
      (step): ValueOrProblem<StepValues> =>
        match.value ? prepareStep(match.value, step, { lastPrice, triggers }) : match,
    );
    const positionValues = checked.flatMap(({ value }) => value ?? []);
    return advised.steps.map((step, index) => {
      const { value: values = null, problem = null, ...rest } = checked[index] ?? {};
      const isUnnecessary = 'isUnnecessary' in rest;
      return {
        step,
        advised,
        matched: match.value,
        lastPrice,
        positionValues,
        values,
        problem,
        isUnnecessary,
      };
    });
  });
}

export const sendableSteps = (steps: readonly PlannedStep[]): readonly SendableStep[] =>
  steps.flatMap(({ matched, values }) => (matched && values ? { matched, values } : []));
