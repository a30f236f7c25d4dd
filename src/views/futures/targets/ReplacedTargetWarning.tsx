import type { Contract } from '@/data/futures/account';
import type { TargetKind } from '@/data/futures/orders';
import { tryParseDecimal } from '@/lib/decimal';
import { useText } from '@/texts';
import { contractFormatters } from '../labels/contractFormatters';
import { type OpeningOrder, useJoinedPosition } from './joinedPosition';

interface ReplacedTargetProps {
  readonly opening: OpeningOrder;
  readonly kind: TargetKind;
  readonly contract: Contract;
}

/**
 * Warns which target of a position will be replaced by an order's target for the whole position.
 */
export function ReplacedTargetWarning({ opening, kind, contract }: ReplacedTargetProps) {
  const t = useText();
  const { replaced } = useJoinedPosition(opening, kind);
  if (!replaced) return null;
  const price = contractFormatters(contract).price(tryParseDecimal(replaced.triggerPrice));
  const isLong = opening.side === 'BUY';
  return (
    <p className="text-12 text-warning">
      {t('trade_targetReplaced', { side: isLong ? 'long' : 'short', kind, price })}
    </p>
  );
}
