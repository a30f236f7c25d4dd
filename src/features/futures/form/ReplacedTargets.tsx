import { useText } from '@/texts';
import { ReplacedTarget, useMayJoinOne } from '@/views/futures';
import type { TargetForm } from './FuturesOrderForm';
import type { OrderSetting } from './orderPlan';

interface ReplacedTargetsProps {
  readonly targets: TargetForm;
  readonly setting: OrderSetting;
  /** Of the orders that would bring them. */
  readonly sides: readonly ('BUY' | 'SELL')[];
}

/** Targets for the whole position take the place of those that it has. */
export function ReplacedTargets({ targets, setting, sides }: ReplacedTargetsProps) {
  const t = useText();
  const { contract, config, funds } = setting;
  const { symbol } = contract;
  // What a bonus pays for lies beside the user's own positions, but may add to what it has paid for before.
  const mergeSplitMode = funds ? 'separate' : config.mergeSplitFlag;
  const openings = sides.map((side) => ({ symbol, side, mergeSplitMode }));
  const mayJoinOne = useMayJoinOne(...openings);
  const kinds = (['takeProfit', 'stopLoss'] as const).filter((kind) => targets[kind]);
  if (targets.isPart || kinds.length === 0) return null;
  if (funds) {
    return mayJoinOne && <p className="text-12 text-warning">{t('trade_mayCloseAddedTo')}</p>;
  }
  return openings.flatMap((opening) =>
    kinds.map((kind) => (
      <ReplacedTarget
        key={`${opening.side} ${kind}`}
        opening={opening}
        kind={kind}
        contract={contract}
      />
    )),
  );
}
