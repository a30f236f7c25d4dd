import { useFuturesPositions } from '@/data/futures/account';
import { useFuturesTriggerOrders } from '@/data/futures/orders';
import { useLastPrices, useSymbolTable } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import type { NullableDecimal } from '@/lib/futures';
import {
  type Checked,
  type MatchedPosition,
  matchPosition,
  prepareStep,
  type StepValues,
} from './prepareStep';
import type { AdvisedPosition, AdvisedStep, RebalancingPlan } from './RebalancingPlan';
import type { SendableStep } from './request';

/**
 * Step with what it sends at the present prices and positions, or the reason why it can't be sent.
 */
export interface PlannedStep {
  readonly step: AdvisedStep;
  readonly advised: AdvisedPosition;
  readonly matched: MatchedPosition | null;
  readonly values: StepValues | null;
  readonly problem: string | null;
  /**
   * Whether the step isn't needed, as its target is already met. It then doesn't count as failed.
   */
  readonly isTargetMet: boolean;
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
      (step): Checked<StepValues> =>
        match.value ? prepareStep(match.value, step, { lastPrice, triggers }) : match,
    );
    const positionValues = checked.flatMap(({ value }) => value ?? []);
    return advised.steps.map((step, index) => {
      const { value: values = null, problem = null, ...rest } = checked[index] ?? {};
      const isTargetMet = 'isTargetMet' in rest;
      return {
        step,
        advised,
        matched: match.value,
        lastPrice,
        positionValues,
        values,
        problem,
        isTargetMet,
      };
    });
  });
}

export const sendableSteps = (steps: readonly PlannedStep[]): readonly SendableStep[] =>
  steps.flatMap(({ matched, values }) => (matched && values ? { matched, values } : []));
