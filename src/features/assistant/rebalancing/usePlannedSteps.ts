import { useFuturesPositions } from '@/data/futures/account';
import { useFuturesTriggerOrders } from '@/data/futures/orders';
import { useLastPrices, useSymbolTable } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import type { Figure } from '@/lib/futures';
import { type Checked, findHeld, type Held, type Outgoing, prepareStep } from './outgoing';
import type { AdvisedPosition, RebalancingPlan, Step } from './RebalancingPlan';
import type { SentStep } from './request';

/** A step with what it sends by the prices and positions of now, or why it can't go out. */
export interface PlannedStep {
  readonly step: Step;
  readonly advised: AdvisedPosition;
  readonly held: Held | null;
  readonly outgoing: Outgoing | null;
  readonly problem: string | null;
  /** What it would bring about holds already: that it can't go out is no failure. */
  readonly isSo: boolean;
  readonly lastPrice: Figure;
  /** All that goes out for the same position. */
  readonly others: readonly Outgoing[];
}

export function usePlannedSteps({ positions }: RebalancingPlan): readonly PlannedStep[] {
  const contracts = useSymbolTable('future', ({ bySymbol }) => bySymbol);
  const open = useFuturesPositions();
  const triggers = useFuturesTriggerOrders();
  const lastPrices = useLastPrices(positions.map(({ symbol }) => symbol));
  return positions.flatMap((advised, place) => {
    const found = findHeld(advised, contracts.get(advised.symbol), open);
    const lastPrice = tryParseDecimal(lastPrices[place]);
    const checked = advised.steps.map(
      (step): Checked<Outgoing> =>
        found.value ? prepareStep(found.value, step, { lastPrice, triggers }) : found,
    );
    const others = checked.flatMap(({ value }) => value ?? []);
    return advised.steps.map((step, index) => {
      const { value: outgoing = null, problem = null, ...rest } = checked[index] ?? {};
      const isSo = 'isSo' in rest;
      return { step, advised, held: found.value, lastPrice, others, outgoing, problem, isSo };
    });
  });
}

export const sentSteps = (steps: readonly PlannedStep[]): readonly SentStep[] =>
  steps.flatMap(({ held, outgoing }) => (held && outgoing ? { held, outgoing } : []));
