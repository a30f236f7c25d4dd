import { ReplacedTarget } from '@/views/futures';
import type { TargetForm } from './FuturesOrderForm';
import type { OrderSetting } from './orderPlan';

interface ReplacedTargetsProps {
  readonly targets: TargetForm;
  readonly setting: OrderSetting;
  readonly buys: boolean;
}

/** Targets for the whole position take the place of those that it has. */
export function ReplacedTargets({ targets, setting, buys }: ReplacedTargetsProps) {
  const { contract, config, funds } = setting;
  // What a bonus pays for is a position of its own.
  if (targets.isPart || funds) return null;
  const side = buys ? 'BUY' : 'SELL';
  const opening = { symbol: contract.symbol, side, mergeSplitMode: config.mergeSplitFlag } as const;
  return (['takeProfit', 'stopLoss'] as const).map(
    (kind) =>
      targets[kind] && (
        <ReplacedTarget key={kind} opening={opening} kind={kind} contract={contract} />
      ),
  );
}
