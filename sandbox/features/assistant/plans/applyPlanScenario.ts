import type { Exchange } from '../../../Exchange';
import type { Scenario } from '../../../scenarios/Scenario';
import type { PlanItem } from './advisePlans';

type Plan = NonNullable<PlanItem['trade_plan']>;

/**
 * Each fault makes it impossible to order the plan, except for the last one: a stop loss is
 * optional.
 */
const FAULTS: readonly ((plan: Plan) => Partial<Record<keyof Plan, unknown>>)[] = [
  () => ({ direction: 'up' }),
  // The plan for an unknown contract, see `UNKNOWN_CONTRACT_INDEX`.
  () => ({}),
  () => ({ entry_price: 0 }),
  () => ({ suggested_position_value: 0.001 }),
  ({ stop_loss, take_profit_1 }) => ({ stop_loss: take_profit_1, take_profit_1: stop_loss }),
  ({ leverageLevel }) => ({ leverageLevel: `${leverageLevel}x` }),
  () => ({ stop_loss: 0 }),
];
const UNKNOWN_CONTRACT_INDEX = 1;

/** Returns the plans as the current scenario changes them. */
export function applyPlanScenario(
  { scenario }: Exchange,
  items: readonly PlanItem[],
): readonly object[] {
  const validItem = items.find((item) => item.trade_plan);
  const plan = validItem?.trade_plan;
  if (!plan) return items;
  if (scenario === 'plans with faults') {
    return FAULTS.map((faultOf, index) => ({
      ...validItem,
      is_recommended: true,
      symbol: index === UNKNOWN_CONTRACT_INDEX ? 'GONEUSDT' : validItem.symbol,
      trade_plan: { ...plan, ...faultOf(plan) },
    }));
  }
  if (scenario === 'plan with other modes') {
    const modes = { marginModel: 1, mergeSplitFlag: 2, positionModel: 1 };
    return [{ ...validItem, trade_plan: { ...plan, ...modes } }];
  }
  return items;
}

export const planScenarios: readonly Scenario[] = [
  {
    name: 'plans with faults',
    about:
      'Each of the assistant’s next trading plans has a different error, such as an unknown contract or no price, and can’t be ordered. Only the last one can: it has no stop loss.',
    begin() {},
  },
  {
    name: 'plan with other modes',
    about: 'The assistant’s next trading plan requires separate positions and one-way mode.',
    begin() {},
  },
];
