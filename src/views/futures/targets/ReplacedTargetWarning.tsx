import type { Contract } from '@/data/futures/account';
import type { TargetKind } from '@/data/futures/orders';
import { tryParseDecimal } from '@/lib/decimal';
import { useText } from '@/texts';
import { contractFormatters } from '../labels/contractFormatters';
import { type OpeningOrder, useIncreasedPosition } from './increasedPosition';

interface ReplacedTargetWarningProps {
  readonly order: OpeningOrder;
  readonly kind: TargetKind;
  readonly contract: Contract;
}

/**
 * Warns which target of a position will be replaced by an order's target for the whole position.
 */
export function ReplacedTargetWarning({ order, kind, contract }: ReplacedTargetWarningProps) {
  const t = useText();
  const { replaced } = useIncreasedPosition(order, kind);
  if (!replaced) return null;
  const price = contractFormatters(contract).price(tryParseDecimal(replaced.triggerPrice));
  const isLong = order.side === 'BUY';
  return (
    <p className="text-12 text-warning">
      {t('trade_targetReplaced', { side: isLong ? 'long' : 'short', kind, price })}
    </p>
  );
}
