import { useText } from '@/texts';
import { ReplacedTargetWarning, useMayIncreasePosition } from '@/views/futures';
import type { TargetForm } from './FuturesOrderForm';
import type { OrderConditions } from './orderPlan';

interface ReplacedTargetsProps {
  readonly targets: TargetForm;
  readonly conditions: OrderConditions;
  /** Sides of the orders that would set these targets. */
  readonly sides: readonly ('BUY' | 'SELL')[];
}

/**
 * Warns which existing targets would be replaced. Only targets for the entire position replace
 * others.
 */
export function ReplacedTargetsWarning({ targets, conditions, sides }: ReplacedTargetsProps) {
  const t = useText();
  const { contract, config, funds } = conditions;
  const { symbol } = contract;
  // A bonus opens separate positions. An order may still add to an existing position that a bonus
  // has paid for.
  const mergeSplitMode = funds ? 'separate' : config.mergeSplitFlag;
  const openings = sides.map((side) => ({ symbol, side, mergeSplitMode }));
  const mayIncreasePosition = useMayIncreasePosition(...openings);
  const kinds = (['takeProfit', 'stopLoss'] as const).filter((kind) => targets[kind]);
  if (targets.isPart || kinds.length === 0) return null;
  if (funds) {
    return (
      mayIncreasePosition && <p className="text-12 text-warning">{t('trade_mayCloseAddedTo')}</p>
    );
  }
  return openings.flatMap((opening) =>
    kinds.map((kind) => (
      <ReplacedTargetWarning
        key={`${opening.side} ${kind}`}
        order={opening}
        kind={kind}
        contract={contract}
      />
    )),
  );
}
